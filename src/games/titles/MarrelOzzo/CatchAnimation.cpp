/*
 * Plays the delay that suits the pick now coming up, and finishes when that delay does. A trophy
 * has its own delay; other picks are measured in bets against the thresholds, and the smaller fish
 * may be swapped for a finger bite. The bet arrives separately through the forwarder and is kept
 * between performances.
 */
#include "CatchAnimation.h"

#include "engine/math/Random.h"

namespace Games::MarrelOzzo {

static const Registered<MarrelOzzoAnimationController> registeredMarrelOzzoAnimationController;

const WinThreshold* Reached(const std::vector<WinThreshold>& thresholds, float win) {
  const WinThreshold* best = nullptr;
  for (const WinThreshold& each : thresholds) {
    // The list needs no order: with thresholds 20, 1 and 5, a win of 7 gives 5. Of equal
    // thresholds the first stays.
    if (win >= each.threshold && (!best || each.threshold > best->threshold)) best = &each;
  }
  return best;
}

void MarrelOzzoAnimationController::Describe(Fields& fields) {
  fields(NAMED(betForwarder, bobberHelper, bonusDelay, smallFingerBiteDelay, mediumFingerBiteDelay,
               fishAnimationThresholds));
}

void MarrelOzzoAnimationController::OnCreated() {
  if (betForwarder) betForwarder->ForwardBetInfo.Add(this, &MarrelOzzoAnimationController::BetReceived);
}

void MarrelOzzoAnimationController::Perform() {
  Rest();
  lastDelay = GetFishDelay();
  // The call goes through a copy because FishIsUp empties lastDelay, which could happen before the
  // call returns.
  DelayObject(lastDelay)->PerformDelayAction({this, &MarrelOzzoAnimationController::FishIsUp});
}

void MarrelOzzoAnimationController::FishIsUp(IDelayElement&) {
  lastDelay = {};
  Finish();
}

DelayObject MarrelOzzoAnimationController::GetFishDelay() {
  const auto* pick = bobberHelper ? bobberHelper->Presenting() : nullptr;
  if (!pick) return {};
  if (pick->HasTrophy) return bonusDelay;
  // Before anybody knows the bet, each fish is a great one.
  const float bets = betMultiplier > 0  ? static_cast<float>(pick->amount) / static_cast<float>(betMultiplier)
                     : pick->amount > 0 ? std::numeric_limits<float>::infinity()
                                        : -1.0f;
  // An amount of 250 at 50 credits per line is 5 bets. Without a bet, infinity reaches the
  // greatest threshold, and -1 reaches none that is zero or more.
  const auto* fish = Reached(fishAnimationThresholds, bets);
  return fish ? CheckSwapWithFingerBite(*fish) : DelayObject();
}

DelayObject MarrelOzzoAnimationController::CheckSwapWithFingerBite(const WinThreshold& fish) {
  const bool mayBite = fish.name == "Small" || fish.name == "Average";
  // The flag is read before it is overwritten, so a bite rules out the next one and then clears
  // itself. Trophies do not come through here and leave it as it stood.
  lastDelayBite = !lastDelayBite && mayBite && Random::Shared().Range(0, 3) == 0;
  if (!lastDelayBite) return fish.delay;
  return fish.name == "Small" ? smallFingerBiteDelay : mediumFingerBiteDelay;
}

}  // namespace Games::MarrelOzzo
