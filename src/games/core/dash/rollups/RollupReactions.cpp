/*
 * Answers the start and end of the cabinet's win rollup with further steps or with meters of the
 * game. The waiting step listens from its creation, so an end that comes before Perform is
 * remembered. The controller listens only while enabled. The copier stores the duration announced
 * at the start, so that event has to come before Perform for its meters to keep to it.
 */
#include "RollupReactions.h"

#include "games/core/TellEach.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<RollupCompleteDelayElement> registeredRollupCompleteDelayElement;
static const Registered<RollupDelayController> registeredRollupDelayController;
static const Registered<WinMeterRollupCopier> registeredWinMeterRollupCopier;

// An interrupted end passes for All and Interrupted, any other end for All and NotInterrupted.
static bool Passes(RollupFinishedConditions condition, bool rollupInterrupted) {
  using enum RollupFinishedConditions;
  return condition == All || condition == (rollupInterrupted ? Interrupted : NotInterrupted);
}

void RollupCompleteDelayElement::OnCreated() {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->WinRollupStartedEvent.Add(this, &RollupCompleteDelayElement::Casino_RollupStarted);
  cabinet->WinRollupCompleteEvent.Add(this, &RollupCompleteDelayElement::Casino_RollupComplete);
}

void RollupCompleteDelayElement::Casino_RollupComplete(bool rollupInterrupted) {
  // Stored and not just used, because Perform may ask for it only later.
  conditionPasses = Passes(rollupFinishedCondition, rollupInterrupted);
  rollupComplete = true;
  if (std::exchange(waitingOnRollupToPerform, false)) ExecuteDelay();
}

void RollupCompleteDelayElement::Perform() {
  // An end that has already come still counts, until the next start event clears it.
  if (rollupComplete) return ExecuteDelay();
  waitingOnRollupToPerform = true;
}

void RollupCompleteDelayElement::ExecuteDelay() {
  // An end of the other kind does not hold up the flow: the step finishes without the delay.
  // Otherwise OnDelayComplete finishes it.
  if (!conditionPasses) return Finish();
  rollupCompleteDelay->PerformDelayAction({this, &RollupCompleteDelayElement::OnDelayComplete});
}

void RollupDelayController::Describe(Fields& fields) {
  fields(NAMED(rollupFinishedCondition, rollupStartedCondition, rollupStartedDelay));
  fields("rollupFinishedComponent", rollupFinishedDelay);
}

void RollupDelayController::OnEnabled() {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->WinRollupStartedEvent.Add(this, &RollupDelayController::RollupStartedHandler);
  cabinet->WinRollupCompleteEvent.Add(this, &RollupDelayController::RollupCompleteHandler);
}

void RollupDelayController::OnDisabled() {
  const auto cabinet = ICabinetManager::Instance();
  // Undoes OnEnabled, which would otherwise register the handlers again with each enabling.
  cabinet->WinRollupStartedEvent.Remove(this, &RollupDelayController::RollupStartedHandler);
  cabinet->WinRollupCompleteEvent.Remove(this, &RollupDelayController::RollupCompleteHandler);
}

void RollupDelayController::RollupStartedHandler(float duration) {
  // A start with duration 0 has nothing to count and passes only with All.
  if (duration > 0 || rollupStartedCondition == RollupStartedConditions::All) {
    rollupStartedDelay->PerformDelayAction({});
  }
}

void RollupDelayController::RollupCompleteHandler(bool rollupInterrupted) {
  if (Passes(rollupFinishedCondition, rollupInterrupted)) rollupFinishedDelay->PerformDelayAction({});
}

// Meters beside that of the dash

void WinMeterRollupCopier::OnEnabled() {
  ICabinetManager::Instance()->WinRollupStartedEvent.Add(this, &WinMeterRollupCopier::RollupStartedHandler);
}

void WinMeterRollupCopier::OnDisabled() {
  ICabinetManager::Instance()->WinRollupStartedEvent.Remove(this, &WinMeterRollupCopier::RollupStartedHandler);
}

// None takes longer than the one before it.
void WinMeterRollupCopier::Perform() {
  TellEach(rollupMeters, "RollupToChangedValue", [this](RollupMeterBase& meter) {
    // The duration is handed on from meter to meter. With 3 seconds given, a meter of 5 is cut to
    // 3, while one of 2 keeps its own time and what it returns limits the next. At 0 there is no
    // limit yet, and the meter sets it.
    if (currentRollupDuration > 0 && currentRollupDuration < meter.rollupTime) {
      meter.RollupToChangedValue(currentRollupDuration);
    } else {
      currentRollupDuration = meter.RollupToChangedValue();
    }
  });
  if (currentRollupDuration <= 0) return Finish();
  // An older wait would finish this run too early.
  StopRoutines();
  StartRoutine(Wait(currentRollupDuration));
}

Routine WinMeterRollupCopier::Wait(float seconds) {
  co_await Seconds(seconds);
  Finish();
}

void WinMeterRollupCopier::Rest() {
  // A wait that is still running would call Finish after the step has been put to rest.
  StopRoutines();
  TellEach(rollupMeters, "InterruptReset", [](RollupMeterBase& meter) { meter.InterruptReset(true); });
}

}  // namespace Games::Shared
