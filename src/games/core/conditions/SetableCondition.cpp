#include "SetableCondition.h"

namespace Games::Shared {

static const Registered<SetableCondition> registeredSetableCondition;

void SetableCondition::Describe(Fields& fields) { fields(NAMED(defaultValue)); }

void SetableCondition::SetPasses(bool value) {
  if (!std::exchange(valueSet, true)) passes = defaultValue;
  ConditionalBase::SetPasses(value);
}

}  // namespace Games::Shared
