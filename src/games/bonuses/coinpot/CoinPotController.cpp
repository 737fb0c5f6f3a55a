/*
 * Sends coins from stopped reels into a pot and keeps their number. CheckReelForValidSymbol spawns
 * a coin for each symbol that qualifies, Fly carries it over the screen, and DropCoinInPot hands
 * it to the pile. A coin thus passes from coinsAnimating to the pile and, above the cap, on to
 * removedCoins, where it waits to be destroyed. The number is saved when a coin sets out, not when
 * it lands, and OnPowerHitGameLoaded builds the pile anew from it. The two small components at the
 * end shake the pot at a touch and drive it as a step of a sequence.
 */
#include "CoinPotController.h"

#include <numeric>

#include "base/TakeValue.h"
#include "games/bonuses/overlays/OverlaySymbol.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<CoinPotController> registeredCoinPotController;
static const Registered<CoinPotTouchController> registeredCoinPotTouchController;
static const Registered<DelayedCoinPotControl> registeredDelayedCoinPotControl;

void CoinPotController::Describe(Fields& fields) {
  fields(NAMED(defaultStartingCoins, coinPileTemplate, coinTemplate, coinListParent, coinFadeMaterial,
               coinFadeAnimation3D, coinPotDropPositions, removeCoinsOverCapAfter));
  fields(NAMED(maxCoinsWithPhysicsEnabled, minCoinsWithPhysicsEnabled, dynamicPhysicsRangeMin, dynamicPhysicsRangeMax,
               animationEntries, positionWeightModifier, potAnimations));
  fields(NAMED(useOverlays, validReelIndices, validSymbolNames, reelContainerNames, coinPotShakeAnimation,
               coinPotShakeAnimationClip));
}

// The reels

void CoinPotController::OnStarted() {
  // Containers that are there already are taken first; those that come later arrive through
  // OnObjectAdded.
  for (const std::string& name : reelContainerNames) {
    if (const auto object = StaticObjectManager::GetObject(name)) ObjectAdded(name, *object);
  }
  StaticObjectManager::OnObjectAdded.Add(this, &CoinPotController::ObjectAdded);
}

void CoinPotController::ObjectAdded(const std::string& name, SceneObject& object) {
  const Ref<ReelContainerBase> reels = object.Get<ReelContainerBase>();
  const bool isWatched = std::ranges::count(reelContainerNames, name) > 0;
  // The same container may be reported more than once. A second subscription would send two coins
  // for one symbol.
  if (!reels || !isWatched || std::ranges::count(reelContainers, reels) > 0) return;
  reelContainers.push_back(reels);
  reels->ReelStopped.Add({this, [this, reels](int reel) {
                            if (reels) CheckReelForValidSymbol(reel, reels->Reel(reel)->DisplayingSymbols());
                          }});
}

bool CoinPotController::Qualifies(const Symbol& symbol) const {
  if (std::ranges::count(validSymbolNames, symbol.symbolName) > 0) return true;
  // Overlays count only with useOverlays; a listed name is enough without them.
  const auto overlays = useOverlays ? symbol.GetSubSymbol<OverlaySymbol>() : nullptr;
  return overlays && overlays->HasOverlay();
}

void CoinPotController::CheckReelForValidSymbol(int reelIndex, const std::vector<Ref<Symbol>>& symbolsOnReel) {
  // validReelIndices holds the reels that count, from 0: with {2} only the third one sends coins.
  // Each symbol on it that qualifies sends a coin of its own.
  if (!Running() || std::ranges::count(validReelIndices, reelIndex) == 0) return;
  for (const Ref<Symbol>& symbol : symbolsOnReel) {
    if (symbol && Qualifies(*symbol)) SendCoinsToPot(symbol->Owner().WorldPosition());
  }
}

// A coin on its way

void CoinPotController::SendCoinsToPot(glm::vec3 startPosition) {
  // Coins in the air count as if they had landed, and so does the one about to start: with 40 in
  // the pile and 2 flying, 43 is saved. If the game ends during the flight, the coin is not lost.
  SaveCoinCount(Pile().CoinCount() + static_cast<int>(coinsAnimating.size()) + 1, false);
  SceneObject& coin = SpawnNewCoin(startPosition, true);
  StartRoutine(Fly(&coin, GetCoinTarget()));
}

SceneObject& CoinPotController::SpawnNewCoin(glm::vec3 startPosition, bool playSpawnSound) {
  SceneObject& coin = coinTemplate->Copy(Owner());
  coin.SetWorldPosition(startPosition);
  // Starts at nothing and grows on the way, as Fly blends from the present scale to that of each
  // entry.
  coin.localScale = glm::vec3(0);
  coin.SetActive(true);
  // Comes after SetActive, since BonusSmartCoin::OnEnabled lets go of the body. Held and not
  // solid, the coin follows Fly alone and knocks against nothing until Drop undoes both.
  if (Body* const body = coin.Get<Body>()) {
    body->isSolid = false;
    body->isHeld = true;
  }
  if (const auto smartCoin = coin.Get<BonusSmartCoin>()) smartCoin->Spawn(playSpawnSound);
  return coin;
}

// In a straight line over the screen, while its depth, size and turn go from one entry to the next.
Routine CoinPotController::Fly(Ref<SceneObject> coin, glm::vec3 target) {
  coinsAnimating.push_back({coin, target});
  const float total = std::accumulate(animationEntries.begin(), animationEntries.end(), 0.0f,
                                      [](float sum, const AnimationEntry& each) { return sum + each.duration; });
  glm::vec3 start = coin->WorldPosition();
  if (!animationEntries.empty()) start.z = animationEntries.front().position.z;
  float passed = 0;
  // Goes through a copy, so that a change to animationEntries during a wait can't upset the loop.
  // An entry without duration is passed over, which also keeps the division by it from ever being
  // one by zero.
  for (const AnimationEntry& entry : std::vector<AnimationEntry>(animationEntries)) {
    const glm::vec3 scale = coin->localScale;
    const float turn = coin->LocalAngles().y, depth = start.z;
    for (float elapsed = 0; elapsed < entry.duration;) {
      co_await NextFrame();
      if (!coin) co_return;
      elapsed += Clock::FrameTime();
      passed += Clock::FrameTime();
      // share is the progress within the entry, way that of the whole flight. With entries of 0.2
      // and 0.8 seconds, 0.6 seconds after the start, way is 0.6 and share 0.5. Of an entry's
      // position only z is used, and of its rotation only y.
      const float share = std::min(1.0f, elapsed / entry.duration), way = std::min(1.0f, passed / total);
      start.z = std::lerp(depth, entry.position.z, share);
      coin->SetWorldPosition({glm::mix(glm::vec2(start), glm::vec2(target), way), start.z});
      coin->localScale = glm::mix(scale, entry.scale, share);
      coin->SetLocalAngles({0, std::lerp(turn, entry.rotation.y, share), 0});
    }
  }
  coin->SetWorldPosition(target);
  // Leaves this list as it joins the pile: SendCoinsToPot adds up both, and StopAnimations would
  // drop a coin still listed here a second time.
  std::erase_if(coinsAnimating, [&](const FlyingCoin& each) { return each.coin == coin; });
  DropCoinInPot(*coin, true);
}

glm::vec3 CoinPotController::GetCoinTarget() {
  // Next shifts the odds of the places with each call, so ask once for each coin. The tier depends
  // on the coins in the pile now, without those in the air.
  const auto place = CoinPotDropPositions::Next(coinPotDropPositions, Pile().CoinCount(), positionWeightModifier);
  return place ? place->WorldPosition() : Owner().WorldPosition();
}

void CoinPotController::DropCoinInPot(SceneObject& coin, bool playSound) {
  coin.SetParent(*Pile().coinListParent, SceneObject::Keep::WorldPlacement);
  const auto smartCoin = coin.Get<BonusSmartCoin>();
  if (!smartCoin) return;
  // The coin isn't in the pile yet, hence the 1: the sound is chosen by the number that includes
  // it.
  smartCoin->Drop(playSound, Pile().CoinCount() + 1);
  Pile().AddCoin(*smartCoin);
  // StopAnimations also leads here from OnDisabled, so a routine is started only while the pot
  // runs. Without any drop positions the cap is 0, and every coin is above it.
  if (Running() && Pile().CoinCount() > Cap()) StartRoutine(RemoveCoinsOverCap());
  const bool shakes = coinPotShakeAnimation && coinPotShakeAnimationClip && !coinPotShakeAnimation->IsPlaying();
  if (shakes) coinPotShakeAnimation->Play(coinPotShakeAnimationClip->name);
}

Routine CoinPotController::RemoveCoinsOverCap() {
  // They leave the count at once but stay in sight until the wait is over. removedCoins keeps hold
  // of them, so that DestroyRemovedCoins can still clear them away when the routine is stopped
  // before its end.
  const std::vector<Ref<BonusSmartCoin>> extra = Pile().RemoveExtraCoins(Cap());
  removedCoins.insert(removedCoins.end(), extra.begin(), extra.end());
  co_await Seconds(removeCoinsOverCapAfter);
  for (const auto& coin : extra) std::erase(removedCoins, coin);
  CoinPotCoinList::DestroyExtraCoins(extra);
}

void CoinPotController::StopAnimations() {
  // Must come first: a Fly that went on would drop its coin again after the loop below has done
  // so. It also ends the waits of RemoveCoinsOverCap, whose coins are therefore destroyed here.
  StopRoutines();
  DestroyRemovedCoins();
  EnablePhysics(false, 0);
  for (const FlyingCoin& each : std::exchange(coinsAnimating, {})) {
    if (!each.coin) continue;
    each.coin->SetWorldPosition(each.target);
    // The coin may have been stopped half grown, so it gets the size it would have had at the end.
    if (!animationEntries.empty()) each.coin->localScale = animationEntries.back().scale;
    DropCoinInPot(*each.coin, true);
  }
}

// The heap

CoinPotCoinList& CoinPotController::Pile() {
  // The pile is made when first needed. Methods that use coinList directly do without one rather
  // than create it.
  if (!coinList) {
    SceneObject& pile = coinPileTemplate->Copy(coinListParent ? *coinListParent : Owner());
    pile.SetActive(true);
    coinList = pile.Get<CoinPotCoinList>();
    if (!coinList->coinListParent) coinList->coinListParent = &pile;
  }
  return *coinList;
}

void CoinPotController::DestroyRemovedCoins() { CoinPotCoinList::DestroyExtraCoins(std::exchange(removedCoins, {})); }

int CoinPotController::CalculateNumActiveCoins() const {
  const int count = coinList ? coinList->CoinCount() : 0;
  // With the default values, fewer than 30 coins give 30, which covers all of them. At 65 the
  // share is 35 / 70 = 0.5, and 17.5 is cut to 17; from 100 on it stays at 5.
  if (count < dynamicPhysicsRangeMin) return dynamicPhysicsRangeMin;
  const float range = static_cast<float>(dynamicPhysicsRangeMax - dynamicPhysicsRangeMin);
  const float share = std::min(1.0f, static_cast<float>(count - dynamicPhysicsRangeMin) / range);
  return static_cast<int>(
      std::lerp(static_cast<float>(maxCoinsWithPhysicsEnabled), static_cast<float>(minCoinsWithPhysicsEnabled), share));
}

void CoinPotController::EnablePhysics(bool enable, int startIndex) {
  if (!coinList) return;
  // A start of -1 means the newest coins only: with 65 in the pile and 17 active, those from index
  // 48 on.
  coinList->EnablePhysics(enable, startIndex == -1 ? coinList->CoinCount() - CalculateNumActiveCoins() : startIndex);
}

void CoinPotController::FadeCoinsInPot() {
  if (coinList && coinFadeMaterial) coinList->SwapAllMaterialsAndFade(coinFadeMaterial, coinFadeAnimation3D);
}

void CoinPotController::ClearCoinsInPot() {
  // The saved number isn't known yet, so the wish is only noted; OnPowerHitGameLoaded carries it
  // out.
  if (!GameLoadUtility::GameLoaded()) {
    powerhitEmpty = true;
    return;
  }
  Pile().RemoveAll();
  DestroyRemovedCoins();
  SaveCoinCount(0, true);
  SendPersistentDataRequest(0, true);
}

void CoinPotController::OnDisabled() {
  EnablePhysics(false, 0);
  StopAnimations();
}

void CoinPotController::OnDestroyed() {
  StopRoutines();
  // The pile may hang under coinListParent instead of the pot, so its coins are removed expressly.
  // Coins in the air are destroyed, not dropped as in StopAnimations.
  if (coinList) coinList->RemoveAll();
  for (const FlyingCoin& each : std::exchange(coinsAnimating, {})) {
    if (each.coin) each.coin->Destroy();
  }
}

// What the server keeps

std::vector<INetworkData> CoinPotController::PersistentItems(int numCoins) const {
  return {Integration::IntData("CoinsInPot", numCoins)};
}

void CoinPotController::SaveCoinCount(int numCoins, bool resetId) {
  powerhitCoinCount = numCoins;
  GameController::Instance()->RequestManager().SetPersistentPowerhitData(PersistentDataKey(), resetId,
                                                                         PersistentItems(numCoins));
}

void CoinPotController::SendPersistentDataRequest(int numCoins, bool resetId) {
  GameController::Instance()->RequestManager().SendPersistentPowerHitRequest(PersistentDataKey(), resetId,
                                                                             PersistentItems(numCoins));
}

void CoinPotController::OnPowerHitGameLoaded(const std::string&, const INetworkData&,
                                             const INetworkData& persistentData) {
  // A player for whom nothing is saved starts with defaultStartingCoins; a saved 0 remains 0.
  const int saved =
      Integration::ValueOr(persistentData["GameData"][PersistentDataKey()]["CoinsInPot"], defaultStartingCoins);
  const int count = powerhitEmpty ? 0 : saved;
  if (count != 0) {
    Pile().SetCoinCount(count, -1);
    // Both calls are needed. The first stops the coins, and the second keeps a later
    // EnablePhysics(true) from waking them, so they stay where SetCoinCount has laid them.
    Pile().EnablePhysics(false, 0);
    Pile().PermanentlyDisablePhysicsOnAllCoins();
    SaveCoinCount(count, false);
    return;
  }
  Pile().RemoveAll();
  DestroyRemovedCoins();
  SaveCoinCount(0, true);
  // Sent at once only if the pot would otherwise come back filled, be it from a saved number or
  // from the default.
  if (powerhitEmpty && saved > 0) SendPersistentDataRequest(0, true);
}

// The jackpot

void CoinPotController::StartJackpotIntro() {
  StopAnimations();
  // Needed again after StopAnimations: the coins that it has just dropped were let go by Drop.
  EnablePhysics(false, 0);
  if (coinList) coinList->RemoveAllPhysicsComponents();
  if (!potAnimations) return;
  potAnimations->StopAllClips();
  potAnimations->PlayClip(AnimationClips::Intro);
}

void CoinPotController::StartJackpotLoop() {
  if (!potAnimations) return;
  potAnimations->StopAllClips();
  potAnimations->PlayClip(AnimationClips::Loop);
}

void CoinPotController::StartJackpotOutro(const Event<>& callback) {
  // Without animations the callback comes right away, so that whoever waits for the end isn't left
  // hanging.
  if (!potAnimations) return callback();
  potAnimations->StopAllClips();
  potAnimations->PlayClip(AnimationClips::Outro, callback);
}

void CoinPotController::SlamJackpotAnimations() {
  if (!potAnimations) return;
  potAnimations->StopAllClips();
  potAnimations->PlayClip(AnimationClips::Reset);
}

// What else moves it

void CoinPotTouchController::OnColliderDown() {
  if (!coinPotShakeAnimation || !coinPotShakeAnimationClip || coinPotShakeAnimation->IsPlaying()) return;
  coinPotShakeAnimation->Play(coinPotShakeAnimationClip->name);
  if (audioClipToPlay) audioClipToPlay->Play();
}

void DelayedCoinPotControl::PerformDelayAction(const DelayCallback& delayFinished) {
  PerformAction();
  delayFinished(*this);
}

void DelayedCoinPotControl::InterruptReset(bool) {
  if (performInInterrupt) PerformAction();
}

void DelayedCoinPotControl::PerformAction() const {
  // Looked up anew each time and not stored. If there is no pot, nothing happens, and
  // PerformDelayAction still reports its end.
  const Ref<CoinPotController> pot =
      coinPotController ? coinPotController : StaticObjectManager::GetObject<CoinPotController>();
  if (!pot) return;
  switch (action) {
    case CointPotAction::WinIntro:
      return pot->StartJackpotIntro();
    case CointPotAction::WinLoop:
      return pot->StartJackpotLoop();
    case CointPotAction::WInOutro:
      return pot->StartJackpotOutro({});
    case CointPotAction::SlamWinAnimations:
      return pot->SlamJackpotAnimations();
    case CointPotAction::SlamCoinAnimations:
      return pot->StopAnimations();
    case CointPotAction::Clear:
      return pot->ClearCoinsInPot();
    case CointPotAction::Fade:
      return pot->FadeCoinsInPot();
  }
}

}  // namespace Games::Shared
