#include "RestartableDelayController.h"

namespace Games::Shared {

static const Registered<RestartableDelayController> registeredRestartableDelayController;
static const Registered<LegacyRestartableDelayController> registeredLegacyRestartableDelayController;

void RestartableDelayController::Describe(Fields& fields) {
  DelayController::Describe(fields);
  fields(NAMED(restartCondition));
}

void RestartableDelayController::PerformDelayAction(const DelayCallback& delayFinished) {
  if (restartCondition) {
    restartCondition->ConditionChangedEvent.AddUnique(this, &RestartableDelayController::ConditionChanged);
  }
  DelayController::PerformDelayAction(delayFinished);
}

// Interrupted, its own steps may set the condition back: that is no reason to begin once more.
void RestartableDelayController::ConditionChanged(bool) {
  restartCondition->ConditionChangedEvent.Remove(this, &RestartableDelayController::ConditionChanged);
  dynamicDelayController->InterruptReset(false);
  RestartableDelayController::PerformDelayAction({});
}

void RestartableDelayController::InterruptReset(bool callDelayFinished) {
  if (restartCondition) {
    restartCondition->ConditionChangedEvent.Remove(this, &RestartableDelayController::ConditionChanged);
  }
  DelayController::InterruptReset(callDelayFinished);
}

void LegacyRestartableDelayController::Describe(Fields& fields) {
  DelayController::Describe(fields);
  fields("conditionMono", condition);
}

void LegacyRestartableDelayController::PerformDelayAction(const DelayCallback& delayFinished) {
  StopRoutines();
  DelayController::PerformDelayAction(delayFinished);
  if (condition) StartRoutine(RestartWhenConditionPasses());
}

Routine LegacyRestartableDelayController::RestartWhenConditionPasses() {
  bool passed = false;
  while (dynamicDelayController->SequenceRunning()) {
    const bool passes = condition.Passes();
    if (!std::exchange(passed, passes) && passes) Restart();
    co_await NextFrame();
  }
}

}  // namespace Games::Shared
