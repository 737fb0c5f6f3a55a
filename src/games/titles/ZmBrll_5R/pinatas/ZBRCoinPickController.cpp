/*
 * Fills a round of coins from the server's data, counts up the picked coin's value and marks the
 * gold ones. A separate step keeps the coins turning in a routine of its own while the flow of
 * steps moves on. The flag allowNextSpin ends that routine at a full turn, while an interruption
 * ends it at once.
 */
#include "ZBRCoinPickController.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::ZmBrll_5R {

using namespace DataForwarderUtility;

static const Registered<ZBRCoinPickController> registeredZBRCoinPickController;
static const Registered<ZBRDelayedCoinSpinController> registeredZBRDelayedCoinSpinController;

void ZBRCoinPickController::Describe(Fields& fields) {
  SinglePickController::Describe(fields);
  fields(NAMED(pickValueDisplay, rollupMeters, goldCoinConditions, pickSelectedAudio));
}

// A missing multiplier counts as 1. With multiplier 2, values 100 and 250 become picks of 200 and
// 500. If the two lists differ in length, the surplus of the longer one is ignored. Data without
// coin picks leaves the earlier picks in place.
void ZBRCoinPickController::HandleServerData(const INetworkData& data) {
  const std::int64_t multiplier = LongAt(data, "BonusTotal\\Multiplier", 1);
  if (const INetworkData coins = Find(data, "SubBonusData\\CoinGamePicks")) {
    availablePicks.clear();
    const INetworkData values = Find(coins, "CoinValue", DataType::IntArray);
    const INetworkData gold = Find(coins, "GoldCoin", DataType::BoolArray);
    if (values && gold) {
      const auto coinValues = values.GetLongArrayData();
      const auto isGold = gold.GetBoolArrayData();
      for (size_t i = 0; i < std::min(coinValues.size(), isGold.size()); ++i) {
        availablePicks.push_back(MakeCounted<ZBRCoinPickValue>(multiplier * coinValues[i], isGold[i]));
      }
    }
  }
  if (isIdle) EnablePickButtons(HasRequiredData());
}

void ZBRCoinPickController::OnPickSelected(IPickButton& pick) {
  if (pickSelectedAudio) pickSelectedAudio->Play();
  const auto index = static_cast<size_t>(pick.PickIndex());
  // The meter is that of the picked coin, but the amount is the first available one, whichever
  // coin was picked. It is read before the base class handles the pick.
  if (index < rollupMeters.size() && rollupMeters[index] && HasRequiredData()) {
    rollupMeters[index]->SetValue(0);
    rollupMeters[index]->ChangeValue(availablePicks.front()->Value);
  }
  if (pickValueDisplay) pickValueDisplay->DisplayCoinWinValue();
  SinglePickController::OnPickSelected(pick);
  for (size_t coin = 0; coin < std::min(availablePicks.size(), goldCoinConditions.size()); ++coin) {
    const auto value = GetPickValue(static_cast<int>(coin)).As<ZBRCoinPickValue>();
    if (goldCoinConditions[coin]) goldCoinConditions[coin]->SetPasses(value && value->isGoldCoin);
  }
}

// They spin

void ZBRDelayedCoinSpinController::OnCreated() {
  // Perform plays the clip by its name, so each player must hold it beforehand.
  for (const auto& coin : coinAnimations) {
    AnimationExtensions::EnsureClip(coin, spinClip);
    AnimationExtensions::EnsureClip(coin, resetClip);
  }
}

void ZBRDelayedCoinSpinController::Perform() {
  StopRoutines();
  allowNextSpin = true;
  if (coinSpinCompleteCondition) coinSpinCompleteCondition->SetPasses(false);
  if (spinClip) {
    for (const auto& coin : coinAnimations) {
      if (coin) coin->Play(spinClip->name);
    }
    Component::StartRoutine(Spin());
  }
  // This calls the version in Step, because the override in this class would stop the coins at
  // once.
  Step::InterruptReset(true);  // they spin on
}

Routine ZBRDelayedCoinSpinController::Spin() {
  while (allowNextSpin) co_await Seconds(spinClip->length);
  StopCoinSpins();
}

void ZBRDelayedCoinSpinController::StopCoinSpins() {
  allowNextSpin = false;
  if (coinSpinCompleteCondition) coinSpinCompleteCondition->SetPasses(true);
  for (const auto& coin : coinAnimations) {
    if (coin) coin->Stop();
    // Stopping alone could leave a coin half turned, so the first frame of the reset clip sets its
    // pose.
    AnimationExtensions::SampleAnimationWithoutPlaying(coin, resetClip, 0);
  }
}

void ZBRDelayedCoinSpinController::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  StopCoinSpins();
  Step::InterruptReset(callDelayFinished);
}

}  // namespace Games::ZmBrll_5R
