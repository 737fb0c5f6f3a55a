/*
 * Turns overlays on stopped reels into coins that fly to the pot and heap up there, and keeps
 * their number with the server. A coin is counted in coins as soon as it is sent, while
 * CoinCount() knows only those in the heap, so the two can differ during a flight. Fly carries a
 * coin along its way and ends either in a physical drop or in a coin added at rest. coinsAnimating
 * holds the stream open until its last flight is over, when EndStream lets go of the target.
 * StopAnimations settles what still moves when the panel is disabled.
 */
#include "SidePanelCoinPotControllerBase.h"

#include <numeric>

#include "base/TakeValue.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Canvas.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

using Integration::IGameLayer;
using Integration::CabinetInterface::CrossLayerAnimationTransform;

// Compared both with where the game goes next and with the feature it opens in. The two uses must
// agree: coins that AllReelsStoppedHandler holds back are those that GetPowerhitCoins adds again
// through CoinsOfBonus.
static constexpr const char* bonusName = "PickThreeBonus";

void SidePanelCoinPotControllerBase::Describe(Fields& fields) {
  fields(NAMED(jackpotAvailableCondition, defaultStartingCoins, coinPileTemplate, coinTemplate, coinListParent,
               coinPotParent, coinPotRenderer, dropLocations));
  fields(NAMED(panelGameLayer, potImage, coinPotCamera, coinPotShakeAnimation, coinPotShakeAnimationClip,
               animationEntries, miniIconPanelEntries, miniIconZOffset, coinArcDistances));
  fields(NAMED(extraCoinHideTime, coinDropSounds, coinMoveSound, sidePanelType, playCoinDropOnMiniIcon));
  fields(NAMED(celebrationIntroFlow, celebrationLoopFlow, celebrationOutroFlow, celebrationResetFlow, potIntroAnim,
               potOutroAnim));
}

void SidePanelCoinPotControllerBase::OnStarted() {
  RegisterReelContainers(ReelContainers());
  if (miniIconPanelEntries.empty()) miniIconPanelEntries = animationEntries;
  GameLoadUtility::RunAfterGameLoaded({this, &SidePanelCoinPotControllerBase::SetUpPanel});
}

// The reels

Ref<Camera> SidePanelCoinPotControllerBase::FirstActive(const std::vector<Ref<Camera>>& cameras) {
  // An empty list falls back to the main camera, but a list in which none is running gives null.
  // Fly then skips the flight and puts the coin to rest at once.
  if (cameras.empty()) return Camera::Main();
  const auto found = std::ranges::find_if(cameras, [](const auto& each) { return each && each->Running(); });
  return found == cameras.end() ? nullptr : *found;
}

void SidePanelCoinPotControllerBase::RegisterReelContainers(const std::vector<Ref<IReelContainer>>& reelContainers) {
  for (const Ref<IReelContainer>& reels : reelContainers) {
    // A second registration would add the handlers twice, and one overlay would then send two
    // coins.
    if (!reels || std::ranges::count(registeredReelContainers, reels) > 0) continue;
    registeredReelContainers.push_back(reels);
    // The delays start afresh, so that the coins of a new spin don't queue behind those of the
    // last.
    reels->FirstReelStarted.Add({this, [this] { coinDelayTime = 0; }});
    reels->ReelStopped.Add({this, [this, reels](int reel) {
                              if (reels) ReelStoppedHandler(*reels, reel);
                            }});
    reels->AllReelsStopped.Add(this, &SidePanelCoinPotControllerBase::AllReelsStoppedHandler);
  }
}

std::vector<Ref<Overlay>> SidePanelCoinPotControllerBase::OverlaysOn(const IReelContainer& reels, int reelIndex) const {
  std::vector<Ref<Overlay>> found;
  const Ref<IReel> reel = reels.Reel(reelIndex);
  if (!reel) return found;
  for (const Ref<Symbol>& symbol : reel->DisplayingSymbols()) {
    const auto overlays = symbol ? symbol->GetSubSymbol<OverlaySymbol>() : nullptr;
    const Ref<Overlay> overlay = overlays ? TryGetOverlay(*overlays) : nullptr;
    if (overlay) found.push_back(overlay);
  }
  return found;
}

void SidePanelCoinPotControllerBase::ReelStoppedHandler(const IReelContainer& reels, int reelIndex) {
  if (!jackpotAvailableCondition.Passes()) return;
  for (const Ref<Overlay>& overlay : OverlaysOn(reels, reelIndex)) {
    if (overlay) SendCoinsToPot(overlay->Owner().WorldPosition(), reelIndex);
  }
}

// The app may be closed before the next spin takes their number along. Those of a spin that leads to the bonus are
// found on its reels again.
void SidePanelCoinPotControllerBase::AllReelsStoppedHandler() {
  // Cleared even when nothing is sent, so that a later spin without coins causes no request.
  const bool isUnsaved = std::exchange(hasUnsavedCoins, false);
  const auto location = GameController::Instance() ? GameController::Instance()->featureNameForwarder : nullptr;
  if (isUnsaved && location && location->NextLocation() != bonusName) SendPersistentDataRequest(coins, false);
}

// A coin on its way

void SidePanelCoinPotControllerBase::SendCoinsToPot(glm::vec3 startPosition, int reelIndex) {
  hasUnsavedCoins = true;
  // Counted before the flight, so that the number holds even if the flight is cut short. In a full
  // pot it stays put: with a Cap() of 30 and 30 coins, min(31, 30) is 30, yet the coin still
  // flies.
  SaveCoinCount(coins + 1);
  const float delay = coinDelayTime;
  coinDelayTime += 0.2f;
  StartRoutine(Fly(startPosition, reelIndex, delay));
}

SidePanelCoinPotControllerBase::Goal SidePanelCoinPotControllerBase::FindGoal() {
  const auto casino = Integration::ICasinoManager::Instance();
  // Once found, the target is kept until EndStream, so that the casino isn't asked again for the
  // later coins of a stream.
  if (!currentAnimationTarget && casino) currentAnimationTarget = casino->ShowProgressiveIcon(sidePanelType);
  if (!currentAnimationTarget) return {};
  Canvas* const canvas = Canvas::Above(*currentAnimationTarget);
  if (!sidePanelCamera && canvas) sidePanelCamera = canvas->ViewCamera();
  const auto panel = CrossLayerAnimationTransform::Find(PanelId());
  // The pot is the goal only if the casino points at this pot's own panel and the pot has already
  // moved in.
  const bool isPot = panel && &panel->Owner() == currentAnimationTarget.Get() && IsInPanel();
  if (!isPot) return {currentAnimationTarget, false, miniIconZOffset};
  // Choosing a place changes its odds, so a flight asks only once. Without dropLocations the place
  // is empty, and Fly adds the coin at rest.
  return {dropLocations ? dropLocations->GetCoinTarget(CoinCount()) : nullptr, true};
}

SceneObject& SidePanelCoinPotControllerBase::SpawnCoin(const Goal& goal) const {
  Canvas* const canvas = Canvas::Above(*goal.place);
  // Fly has made sure of the place and the template. On its way to the button the coin hangs
  // beneath the root of the button's canvas, otherwise beside the template.
  SceneObject& coin = coinTemplate->Copy(goal.isPot || !canvas ? *coinTemplate->Parent() : canvas->Root()->Owner());
  coin.localScale = glm::vec3(0);
  coin.SetActive(true);
  if (Body* const body = coin.Get<Body>()) {
    // Fly sets the position itself at each step, so the body must not collide or move on its own
    // meanwhile.
    body->isSolid = false;
    body->isHeld = true;
  }
  if (const auto look = coin.Get<Match3Coin>()) {
    look->PlayActiveAnimation();
    look->Spawn(true);
  }
  if (coinMoveSound) coinMoveSound->PlayOneShot();
  return coin;
}

// It bends a little, and grows, shrinks and turns from one entry to the next.
Routine SidePanelCoinPotControllerBase::Fly(glm::vec3 startPosition, int reelIndex, float delay) {
  const Ref<Camera> camera = ActiveCamera();
  const Goal goal = camera ? FindGoal() : Goal();
  std::vector<AnimationEntry> entries = goal.isPot ? animationEntries : miniIconPanelEntries;
  // A coin that can't fly still joins the heap. It never entered coinsAnimating, so it has to end
  // the stream here if no other coin is on its way.
  if (!goal.place || !coinTemplate || entries.empty()) {
    AddRestingCoins(1);
    if (coinsAnimating.empty()) EndStream();
    co_return;
  }
  // They are as large as those that lie in the pot.
  const float size = !goal.isPot && IsInPanel() ? coinListParent->localScale.x : 1;
  // The entries are a copy, so the scaling doesn't pile up from coin to coin.
  for (AnimationEntry& entry : entries) entry.scale *= size;
  const Ref<SceneObject> coin = &SpawnCoin(goal);
  const int number = ++sentCoins;
  // The number identifies the flight to the end, even when the coin itself is gone or its
  // reference has been emptied.
  coinsAnimating.push_back({number, coin});
  glm::vec3 start = InPanel(startPosition, camera);
  start.z = goal.Position().z;
  coin->SetWorldPosition(start);
  // The delay stretches the last entry instead of holding the coin back. With entries of 0.5 and
  // 0.5 seconds and a delay of 0.4, the coin sets out at once, takes 1.4 seconds and is slower all
  // the way.
  entries.back().duration += delay;
  const float total = std::accumulate(entries.begin(), entries.end(), 0.0f,
                                      [](float sum, const AnimationEntry& each) { return sum + each.duration; });
  const int lastReel = static_cast<int>(coinArcDistances.size()) - 1;
  // Reels beyond the end of the list use its last value; with a single value all reels bend alike.
  const float bend = lastReel < 0 ? 0.5f : coinArcDistances[std::clamp(reelIndex, 0, lastReel)];
  // The control point lies on the straight line at that share of the way, raised by a fiftieth of
  // the start's distance from the origin: 10 units for a distance of 500.
  const glm::vec3 control = glm::mix(start, goal.Position(), bend) + glm::vec3(0, glm::length(start) / 50, 0);

  glm::vec3 velocity{0};
  float passed = 0;
  for (const AnimationEntry& entry : entries) {
    // An entry begins with the size and turn the coin has by then, so there is no jump between
    // entries. One with a duration of 0 is skipped, and its scale never shows.
    const glm::vec3 scale = coin ? coin->localScale : entry.scale;
    const float turn = coin ? coin->LocalAngles().y : 0;
    for (float elapsed = 0; coin && goal.place && elapsed < entry.duration;) {
      co_await FixedStep();
      if (!coin || !goal.place) break;  // the panel is gone
      elapsed += Body::step;
      passed += Body::step;
      // Size and turn follow the share of this entry, the place follows the whole flight. Both are
      // capped at 1 because the last step may overshoot.
      const float share = std::min(1.0f, elapsed / entry.duration), way = std::min(1.0f, passed / total);
      // A quadratic curve: halfway along, the place is a quarter start, half control and a quarter
      // goal.
      const glm::vec3 place = glm::mix(glm::mix(start, control, way), glm::mix(control, goal.Position(), way), way);
      // The speed of the last step is handed to the drop, so that the coin falls on without a
      // break.
      velocity = (place - coin->WorldPosition()) / Body::step;
      coin->SetWorldPosition(place);
      coin->localScale = glm::mix(scale, entry.scale, share);
      coin->SetLocalAngles({0, std::lerp(turn, entry.rotation.y, share), 0});
    }
  }
  const auto flying = std::ranges::find(coinsAnimating, number, &FlyingCoin::number);
  // StopAnimations skips emptied entries, so a coin that was added to the heap before its flash
  // isn't counted twice.
  if (flying != coinsAnimating.end()) flying->coin = {};  // it has landed, and is only waited for
  if (coin && goal.isPot && goal.place && goal.place->ActiveInScene()) {
    DropCoinInPot(*coin, velocity);
  } else {
    if (coin) coin->Destroy();
    AddRestingCoins(1);
    // The flash is awaited before the entry is erased, so the stream doesn't end while the button
    // still shows it.
    co_await FlashIcon(goal.place);
  }
  std::erase_if(coinsAnimating, [&](const FlyingCoin& each) { return each.number == number; });
  if (coinsAnimating.empty()) EndStream();
}

// The small button has taken a coin.
Routine SidePanelCoinPotControllerBase::FlashIcon(Ref<SceneObject> icon) {
  const Ref<Animator> animator = icon ? icon->Get<Animator>() : nullptr;
  if (!animator || !animator->HasState("Active")) co_return;
  if (playCoinDropOnMiniIcon) PlayDropSound();
  animator->Play("Active");
  co_await Seconds(animator->CurrentState().length);
}

void SidePanelCoinPotControllerBase::EndStream() {
  currentAnimationTarget = {};
  CallSidePanelAnimationFinished();
}

void SidePanelCoinPotControllerBase::CallSidePanelAnimationFinished() {
  if (const auto games = IGameLayer::Instance()) games->FireSidePanelAnimationFinished();
}

void SidePanelCoinPotControllerBase::PlayDropSound() const {
  if (coinDropSounds.empty()) return;
  const Ref<AudioHolder>& sound = coinDropSounds[Random::Shared().Range(0, static_cast<int>(coinDropSounds.size()))];
  if (sound) sound->PlayOneShot();
}

void SidePanelCoinPotControllerBase::DropCoinInPot(SceneObject& coin, glm::vec3 velocity) {
  EnablePotCamera(true);
  // Keeps its place in the world, so that it doesn't jump as it changes parents.
  if (const auto pile = Pile()) coin.SetParent(*pile->coinListParent, SceneObject::Keep::WorldPlacement);
  const auto falling = coin.Get<Match3Coin>();
  if (!falling) return coin.Destroy();
  falling->Drop(velocity);
  PlayDropSound();
  const bool hasRoom = CoinCount() < Cap() - 1;
  if (hasRoom) Pile()->AddCoin(*falling);
  StartRoutine(hasRoom ? AwaitRest(&coin) : DropThrough(&coin));
  // A shake under way is left to finish and not started over by the next coin.
  const bool shakes = coinPotShakeAnimation && coinPotShakeAnimationClip && !coinPotShakeAnimation->IsPlaying();
  if (shakes) coinPotShakeAnimation->Play(coinPotShakeAnimationClip->name);
}

// Nothing moves in the pot once the last coin lies still.
Routine SidePanelCoinPotControllerBase::AwaitRest(Ref<SceneObject> coin) {
  // Shared with DropThrough, so that only the latest drop puts the camera to sleep. If coin 4
  // comes to rest after coin 5 was dropped, 4 differs from 5 and the camera stays on.
  const int number = ++droppedCoins;
  const auto isAtRest = [&] {
    const Body* const body = coin ? coin->Get<Body>() : nullptr;
    // A coin that was destroyed or has lost its body counts as resting; otherwise the wait would
    // never end.
    return !body || body->isHeld;
  };
  co_await Until([&] { return isAtRest(); });
  if (number == droppedCoins) EnablePotCamera(false);
}

Routine SidePanelCoinPotControllerBase::DropThrough(Ref<SceneObject> coin) {
  const int number = ++droppedCoins;
  // Listed so that StopAnimations can destroy it when this routine is stopped before its end.
  extraCoins.push_back(coin);
  if (Body* const body = coin->Get<Body>()) body->isSolid = false;
  co_await Seconds(extraCoinHideTime);
  std::erase(extraCoins, coin);
  if (coin) coin->Destroy();
  if (number == droppedCoins) EnablePotCamera(false);
}

// All lie where they belong, at once.
void SidePanelCoinPotControllerBase::StopAnimations() {
  // The routines must stop first, as they would otherwise go on moving and counting the coins
  // settled below. With 2 coins falling in the heap and 3 flights, one of which has already
  // reached the button, 2 + 2 = 4 coins are added at rest. Extra coins are destroyed without being
  // counted, since they fell into a full pot.
  StopRoutines();
  int landed = coinList ? coinList->RemoveActivePhysicsCoins() : 0;
  for (const auto& coin : std::exchange(extraCoins, {})) {
    if (coin) coin->Destroy();
  }
  const std::vector<FlyingCoin> flying = std::exchange(coinsAnimating, {});
  for (const FlyingCoin& each : flying) {
    if (!each.coin) continue;
    each.coin->Destroy();
    ++landed;
  }
  AddRestingCoins(landed);
  EnablePotCamera(false);
  // The stopped routines can no longer end the stream themselves.
  if (!flying.empty()) EndStream();
}

// The heap

Ref<Match3CoinPotList> SidePanelCoinPotControllerBase::Pile() {
  // The heap is made on first need. It stays empty without a template or parent, so callers check
  // the result.
  if (!coinList && coinPileTemplate && coinPotParent) {
    SceneObject& pile = coinPileTemplate->Copy(*coinPotParent);
    pile.SetActive(true);
    coinList = pile.Get<Match3CoinPotList>();
    if (coinList && !coinList->coinListParent) coinList->coinListParent = &pile;
  }
  return coinList;
}

void SidePanelCoinPotControllerBase::AddRestingCoins(int count) {
  if (const auto pile = Pile()) pile->AddRestingCoins(count, Cap());
}

// A pot that is full enough gives a difference of 0 or less, which adds nothing. The saved number
// doesn't change, as these coins are only for show.
void SidePanelCoinPotControllerBase::AddCelebrationCoins() { AddRestingCoins(MinCelebrationCoins() - CoinCount()); }

void SidePanelCoinPotControllerBase::DisableCoinPhysics() {
  if (coinList) coinList->PermanentlyDisablePhysicsOnAllCoins();
}

void SidePanelCoinPotControllerBase::FadeOutCoins(bool slam) {
  if (!coinList) return;
  if (!slam) {
    // The heap is cleared only after the fade, or at once if there is nothing to fade. A slam
    // clears it right away, but not when it is already empty, so that the server isn't told twice.
    coinList->FadeOutCoins({this, &SidePanelCoinPotControllerBase::ClearCoinsInPot});
  } else if (coinList->SlamFadeOut()) {
    ClearCoinsInPot();
  }
}

void SidePanelCoinPotControllerBase::ClearCoinsInPot() {
  if (coinList) coinList->RemoveAll();
  SaveCoinCount(0);
  SendPersistentDataRequest(0, true);
}

void SidePanelCoinPotControllerBase::OnDisabled() {
  if (coinList) coinList->EnablePhysics(false, 0);
  StopAnimations();
  if (const auto game = GameController::Instance()) {
    game->RequestManager().RemovePersistentPowerhitData(PersistentDataKey());
  }
}

void SidePanelCoinPotControllerBase::OnDestroyed() {
  if (panelGameLayer) panelGameLayer->Destroy();  // it has left the game's scene
}

// What the server keeps

void SidePanelCoinPotControllerBase::SaveCoinCount(int numCoins) {
  // Without dropLocations Cap() is 0, and so is whatever is saved.
  coins = std::min(numCoins, Cap());
  GameController::Instance()->RequestManager().SetPersistentPowerhitData(
      PersistentDataKey(), coins == 0, {Integration::IntData(PersistentDataPath(), coins)});
}

void SidePanelCoinPotControllerBase::SendPersistentDataRequest(int numCoins, bool resetId) {
  GameController::Instance()->RequestManager().SendPersistentPowerHitRequest(
      PersistentDataKey(), resetId, {Integration::IntData(PersistentDataPath(), numCoins)});
}

int SidePanelCoinPotControllerBase::GetPowerhitCoins(const std::string& featureName,
                                                     const INetworkData& persistentData) {
  // A player without a saved number starts with defaultStartingCoins.
  const int saved =
      Integration::ValueOr(persistentData["GameData"][PersistentDataKey()][PersistentDataPath()], defaultStartingCoins);
  // Coins of the spin that led to the bonus are added here: 18 saved and 3 on the reels make 21.
  if (featureName == bonusName) return saved + CoinsOfBonus();
  if (saved > 0) SaveCoinCount(saved);
  return saved;
}

void SidePanelCoinPotControllerBase::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData&,
                                                          const INetworkData& persistentData) {
  const int count = GetPowerhitCoins(featureName, persistentData);
  // AddRestingCoins adds to what is there, so the old heap has to go first.
  if (const auto pile = Pile()) pile->RemoveAll();
  if (count == 0) return SaveCoinCount(0);
  // Set here as well, because GetPowerhitCoins saves nothing when the game opens in the bonus, and
  // the next coin counts on from this number.
  coins = std::min(count, Cap());
  AddRestingCoins(coins);
}

}  // namespace Games::Shared
