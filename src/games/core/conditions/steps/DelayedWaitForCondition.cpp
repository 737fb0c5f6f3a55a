#include "DelayedWaitForCondition.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<DelayedWaitForCondition> registeredDelayedWaitForCondition;

void DelayedWaitForCondition::Describe(Fields& fields) { fields(NAMED(conditional)); }

void DelayedWaitForCondition::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  if (conditional.Passes()) {
    InterruptReset(true);
  } else {
    conditional->ConditionChangedEvent.AddUnique(this, &DelayedWaitForCondition::ConditionChanged);
  }
}

void DelayedWaitForCondition::ConditionChanged(bool passes) {
  if (passes) InterruptReset(true);
}

void DelayedWaitForCondition::InterruptReset(bool callDelayFinished) {
  if (conditional) conditional->ConditionChangedEvent.Remove(this, &DelayedWaitForCondition::ConditionChanged);
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

}  // namespace Games::Shared
