#include "ConditionalGrouping.h"

namespace Games::Shared {

static const Registered<ConditionalGrouping> registeredConditionalGrouping;

void ConditionalGrouping::Describe(Fields& fields) {
  fields(NAMED(groupingPassRequirement));
  fields("conditionMonos", conditions);
}

void ConditionalGrouping::ListenToMembers() {
  if (std::exchange(listening, true)) return;
  for (const ConditionObject& condition : conditions) {
    if (condition) condition->ConditionChangedEvent.Add(this, &ConditionalGrouping::Conditional_ConditionChangedEvent);
  }
}

bool ConditionalGrouping::Passes() const {
  const_cast<ConditionalGrouping*>(this)->ListenToMembers();  // the object may never have been active
  const bool result = GetGroupingResult();
  if (std::exchange(lastResult, result) != result) ConditionChangedEvent(result);
  return result;
}

// Every member is asked, also when the answer is known: a group among them notices its change only then.
bool ConditionalGrouping::GetGroupingResult() const {
  size_t passing = 0;
  size_t missing = 0;
  for (const ConditionObject& condition : conditions) {
    passing += condition.Passes();
    missing += !condition;
  }
  switch (groupingPassRequirement) {
    case GroupingPassRequirement::All:
      return passing == conditions.size();
    case GroupingPassRequirement::Any:
      return passing > 0 || conditions.empty();
    case GroupingPassRequirement::None:
      return passing == missing;  // a missing one passes elsewhere, here it does not count
  }
  return false;
}

}  // namespace Games::Shared
