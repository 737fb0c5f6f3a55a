/*
 * Turns what a pick bonus reports into pass or fail for the flows that branch on it.
 * PickButtonCondition reads its button whenever it is asked; the others store a result through
 * SetPasses, renewed when a listener call brings new data. Numbers go through Compare, the
 * reported one first and the configured one second.
 */
#include "PickConditions.h"

namespace Games::Shared {

using ComparisonTypeUtils::Compare;

static const Registered<PickButtonCondition> registeredPickButtonCondition;
static const Registered<PicksMadeCondition> registeredPicksMadeCondition;
static const Registered<PicksRemainingCondition> registeredPicksRemainingCondition;
static const Registered<CurrentWinAmountCondition> registeredCurrentWinAmountCondition;
static const Registered<LastPickedPickCondition> registeredLastPickedPickCondition;
static const Registered<PickSummaryPowerHitCondition> registeredPickSummaryPowerHitCondition;
static const Registered<RoundNumberCondition> registeredRoundNumberCondition;
static const Registered<RoundsRemainingCondition> registeredRoundsRemainingCondition;

bool PickButtonCondition::FlowConditionPasses(const IPickButton& button, ButtonStatus statusCheck) {
  switch (statusCheck) {
    case ButtonStatus::Available:
      return !button.Picked();
    case ButtonStatus::Picked:
      return button.Picked();
    case ButtonStatus::Enabled:
      return button.Enabled();
    case ButtonStatus::Disabled:
      return !button.Enabled();
  }
  return false;
}

void PicksMadeCondition::UpdatePasses(int picksMade) { SetPasses(Compare(comparison, picksMade, comparisonAmount)); }

// The forwarder is optional. With one set, both it and the listener call lead to UpdatePasses, and
// whichever came last decides.
void PicksRemainingCondition::OnStarted() {
  if (!pickBonusDataForwarder) return;
  pickBonusDataForwarder->OnPickBonusDataReceived.Add(this, &PicksRemainingCondition::PickBonusDataReceived);
}

void PicksRemainingCondition::UpdatePasses(int currentPicksRemaining) {
  SetPasses(Compare(comparison, currentPicksRemaining, comparisonAmount));
}

void CurrentWinAmountCondition::UpdateTotalPickWin(std::int64_t win) {
  SetPasses(Compare(comparisonToUse, win, numberToCheck));
}

// Waits for the end of a full update, since the picks and their count arrive in separate calls.
// With 3 picks per cycle and picks 4, 0, 2 it passes for button 2 alone; after 4, 0 it fails for
// all buttons.
void LastPickedPickCondition::AllPickdataUpdated() {
  const bool isComplete = static_cast<int>(picked.size()) == totalPickCount && !picked.empty();
  SetPasses(isComplete && pickButton && picked.back() == pickButton->PickIndex());
}

void RoundNumberCondition::Describe(Fields& fields) {
  SetableCondition::Describe(fields);
  fields(NAMED(roundNumberToCheck, comparisonToUse));
}

// Cycles are counted from 0 and rounds from 1, so cycle 0 is compared as round 1.
void RoundNumberCondition::UpdataCurrentCycleIndex(int cycle) {
  SetPasses(Compare(comparisonToUse, cycle + 1, roundNumberToCheck));
}

void RoundsRemainingCondition::UpdateRoundsRemaining(int roundsRemaining) {
  SetPasses(Compare(comparisonToUse, roundsRemaining, roundsRemainingToCheck));
}

}  // namespace Games::Shared
