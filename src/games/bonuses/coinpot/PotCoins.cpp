/*
 * Holds the behaviour of a single coin, the choice of the place where it lands, and the pile that
 * owns the order of the coins. A coin is movable from the moment it is enabled and comes to rest
 * by itself after physicsDuration; Drop gives it a solid body and a random spin. The pile keeps
 * its coins from oldest to newest, and whatever takes some away or wakes some relies on that
 * order.
 */
#include "PotCoins.h"

namespace Games::Shared {

static const Registered<BonusSmartCoin> registeredBonusSmartCoin;
static const Registered<CoinPotCoinList> registeredCoinPotCoinList;

// One coin

void BonusSmartCoin::Describe(Fields& fields) {
  fields(NAMED(coinDropSound, coinSmartSound, coinDropSounds, smartSoundDelayDuration, physicsDuration, gravityScale));
  fields(NAMED(randomVelocityMinX, randomVelocityMaxX, randomVelocityMinY, randomVelocityMaxY, randomVelocityMinZ,
               randomVelocityMaxZ));
}

// The result lets Drop turn to another sound when this one isn't loaded.
static bool PlayIfLoaded(const Ref<AudioHolder>& sound) {
  const bool isLoaded = sound && sound->IsClipLoaded();
  if (isLoaded) sound->PlayOneShot();
  return isLoaded;
}

void BonusSmartCoin::Spawn(bool playSound) {
  if (playSound) StartRoutine(PlaySpawnSound());
}

Routine BonusSmartCoin::PlaySpawnSound() {
  co_await Seconds(smartSoundDelayDuration);
  PlayIfLoaded(coinSmartSound);
}

void BonusSmartCoin::Drop(bool playSound, int coinCount) {
  if (playSound) {
    // Expects the sounds in rising order of minCoinCount and searches from the back. With 1, 20
    // and 50, the 25th coin plays that of 20 or, if it isn't loaded, that of 1. coinDropSound is
    // played in addition.
    for (auto each = coinDropSounds.rbegin(); each != coinDropSounds.rend(); ++each) {
      if (each->minCoinCount <= coinCount && PlayIfLoaded(each->dropSound)) break;
    }
    PlayIfLoaded(coinDropSound);
  }
  Body* const body = Get<Body>();
  if (!body) return;
  body->isSolid = true;
  body->isHeld = false;
  Random& random = Random::Shared();
  // In spite of the names of the limits, these values set the spin and not the speed.
  body->spin = {random.Range(randomVelocityMinX, randomVelocityMaxX),
                random.Range(randomVelocityMinY, randomVelocityMaxY),
                random.Range(randomVelocityMinZ, randomVelocityMaxZ)};
}

void BonusSmartCoin::EnablePhysics(bool enable) {
  // Such a coin can still be put to rest, but once at rest it is never woken, not even by
  // OnEnabled.
  if (disablePhysicsPermanently && !physicsEnabled) return;
  physicsEnabled = enable;
  if (Body* const body = Get<Body>()) body->isHeld = !enable;
}

void BonusSmartCoin::OnEnabled() {
  EnablePhysics(true);
  StartRoutine(ComeToRest());
}

Routine BonusSmartCoin::ComeToRest() {
  // The time runs from the enabling, so for a coin that flies to the pot the flight is part of it.
  co_await Seconds(physicsDuration);
  EnablePhysics(false);
}

void BonusSmartCoin::FixedUpdate() {
  Body* const body = physicsEnabled ? Get<Body>() : nullptr;
  if (body) body->Push(body->gravity * gravityScale);
}

void BonusSmartCoin::OnDisabled() {
  if (coinDropSound) coinDropSound->Stop(true);
  if (coinSmartSound) coinSmartSound->Stop(true);
}

// All of them

Ref<SceneObject> CoinPotDropPositions::Next(std::vector<CoinPotDropPositions>& tiers, int coinCount,
                                            int weightModifier) {
  if (tiers.empty()) return {};
  // Expects rising thresholds and takes the first above the count: with 10 and 50, a count of 9
  // gives the first tier and 10 the second. From 50 on the last tier serves.
  auto tier =
      std::ranges::find_if(tiers, [&](const CoinPotDropPositions& each) { return each.coinThreshold > coinCount; });
  if (tier == tiers.end()) --tier;
  std::vector<int>& odds = tier->odds;
  size_t chosen = odds.size() > 1 ? Random::Shared().Weighted(odds) : 0;
  if (chosen >= odds.size()) chosen = 0;
  if (odds.size() > 1) {
    // Makes the same place less likely next time while the sum stays the same. From {10, 10, 10}
    // with a modifier of 4 and place 1 chosen comes {12, 6, 12}. The minimum keeps the odds from
    // falling below 0.
    int taken = std::min(odds[chosen], weightModifier);
    odds[chosen] -= taken;
    for (size_t other = 0; taken > 0; other = (other + 1) % odds.size()) {
      if (other == chosen) continue;
      ++odds[other];
      --taken;
    }
  }
  // There may be fewer positions than odds. The caller has to deal with an empty result.
  return chosen < tier->positions.size() ? tier->positions[chosen] : nullptr;
}

void CoinPotCoinList::AddCoin(BonusSmartCoin& newCoin) {
  coinsInPot.push_back(&newCoin);
  newCoin.Owner().name = "3DCoin - " + std::to_string(CoinCount());
}

void CoinPotCoinList::RemoveCoin() {
  if (!coinsInPot.empty()) DestroyExtraCoins(RemoveExtraCoins(CoinCount() - 1));
}

int CoinPotCoinList::RemoveActivePhysicsCoins() {
  std::vector<Ref<BonusSmartCoin>> falling;
  for (const auto& coin : coinsInPot) {
    const Body* const body = coin ? coin->Get<Body>() : nullptr;
    if (body && !body->isHeld) falling.push_back(coin);
  }
  // Done after the search, since erasing within it would upset the loop over coinsInPot.
  for (const auto& coin : falling) std::erase(coinsInPot, coin);
  DestroyExtraCoins(falling);
  return static_cast<int>(falling.size());
}

void CoinPotCoinList::RemoveAll() { DestroyExtraCoins(std::exchange(coinsInPot, {})); }

void CoinPotCoinList::SetCoinCount(int numCoins, int coinLayer) {
  // Each coin has a place of its own, so there can't be more coins than places. With 20 places, 5
  // coins and 30 wanted, places 5 to 19 are filled; the first 5 coins stay as they are.
  const int count = std::clamp(numCoins, 0, static_cast<int>(coinPositions.size()));
  DestroyExtraCoins(RemoveExtraCoins(count));
  while (CoinCount() < count) {
    const SceneObject& place = *coinPositions[coinsInPot.size()];
    SceneObject& coin = coinTemplate->Copy(*coinListParent);
    // A negative layer leaves the copy on that of the template.
    if (coinLayer >= 0) coin.SetLayer(coinLayer);
    coin.SetWorldPosition(place.WorldPosition());
    coin.SetWorldRotation(place.WorldRotation());
    coin.localScale = place.localScale;
    coin.SetActive(true);
    AddCoin(coin.Ensure<BonusSmartCoin>());
  }
}

std::vector<Ref<BonusSmartCoin>> CoinPotCoinList::RemoveExtraCoins(int numCoins) {
  // numCoins is how many stay. Of 5 coins with 3 to stay, the fifth and the fourth are returned,
  // in this order. They are only taken off the list: destroying them is up to the caller.
  if (numCoins < 0 || numCoins >= CoinCount()) return {};
  std::vector<Ref<BonusSmartCoin>> extra(coinsInPot.rbegin(), coinsInPot.rend() - numCoins);
  coinsInPot.resize(static_cast<size_t>(numCoins));
  return extra;
}

void CoinPotCoinList::DestroyExtraCoins(const std::vector<Ref<BonusSmartCoin>>& coins) {
  for (const auto& coin : coins) {
    if (coin) coin->Owner().Destroy();
  }
}

void CoinPotCoinList::EnablePhysics(bool enable, int startIndex) {
  // A start below 0 means all coins. CoinPotController counts on this when it allows more active
  // coins than there are: 10 - 30 gives -20.
  for (int i = std::max(0, startIndex); i < CoinCount(); ++i) {
    if (coinsInPot[i]) coinsInPot[i]->EnablePhysics(enable);
  }
}

void CoinPotCoinList::PermanentlyDisablePhysicsOnAllCoins() {
  for (const auto& coin : coinsInPot) {
    if (coin) coin->disablePhysicsPermanently = true;
  }
}

void CoinPotCoinList::RemoveAllPhysicsComponents() {
  for (const auto& coin : coinsInPot) {
    // Only the body goes; the coin remains in the pile and in its count. EnablePhysics then merely
    // sets its flag, and RemoveActivePhysicsCoins passes it over.
    if (Body* const body = coin ? coin->Get<Body>() : nullptr) body->Destroy();
  }
}

void CoinPotCoinList::SwapAllMaterialsAndFade(const Ref<Sprite>& material, const std::string& coinFadeAnimation3D) {
  for (const auto& coin : coinsInPot) {
    if (!coin) continue;
    if (const auto picture = coin->Owner().GetBelow<SpriteRenderer>()) picture->sprite = material;
    const auto clips = coin->Get<ClipPlayer>();
    if (clips && !coinFadeAnimation3D.empty()) clips->Play(coinFadeAnimation3D);
  }
}

void CoinPotCoinList::OnEnabled() {
  for (const auto& coin : coinsInPot) {
    const auto particles = coin ? coin->Owner().GetBelow<ParticleSystem>() : nullptr;
    // Clears particles that are already out as well, so that none from before show when the pile
    // is enabled again.
    if (particles) particles->Stop(true, ParticleSystem::StopMode::EmittingAndClear);
  }
}

}  // namespace Games::Shared
