#include "DelayedSetCondition.h"

namespace Games::Shared {

static const Registered<DelayedSetCondition> registeredDelayedSetCondition;

void DelayedSetCondition::Describe(Fields& fields) { fields(NAMED(condition, newValue, setInInterrupt)); }

void DelayedSetCondition::Perform() {
  if (!setInInterrupt) Set();
  Finish();
}

void DelayedSetCondition::Rest() {
  if (setInInterrupt) Set();
}

void DelayedSetCondition::Set() {
  if (condition) condition->SetPasses(newValue);
}

}  // namespace Games::Shared
