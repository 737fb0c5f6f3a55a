#include "DelayedWaitForCondition.h"

namespace Games::Shared {

static const Registered<DelayedWaitForCondition> registeredDelayedWaitForCondition;

void DelayedWaitForCondition::Describe(Fields& fields) { fields(NAMED(conditional)); }

void DelayedWaitForCondition::Perform() {
  if (conditional.Passes()) {
    Finish();
  } else {
    conditional->ConditionChangedEvent.AddUnique(this, &DelayedWaitForCondition::ConditionChanged);
  }
}

void DelayedWaitForCondition::ConditionChanged(bool passes) {
  if (passes) Finish();
}

void DelayedWaitForCondition::Rest() {
  if (conditional) conditional->ConditionChangedEvent.Remove(this, &DelayedWaitForCondition::ConditionChanged);
}

}  // namespace Games::Shared
