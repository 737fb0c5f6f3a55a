#include "DelayedSetCondition.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<DelayedSetCondition> registeredDelayedSetCondition;

void DelayedSetCondition::Describe(Fields& fields) { fields(NAMED(condition, newValue, setInInterrupt)); }

void DelayedSetCondition::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  if (!setInInterrupt) Set();
  InterruptReset(true);
}

void DelayedSetCondition::InterruptReset(bool callDelayFinished) {
  if (setInInterrupt) Set();
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

void DelayedSetCondition::Set() {
  if (condition) condition->SetPasses(newValue);
}

}  // namespace Games::Shared
