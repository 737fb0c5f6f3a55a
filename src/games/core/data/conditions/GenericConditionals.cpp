/*
 * Looks up one named value in the data handed over by a generic forwarder and turns it into an
 * answer, by taking a boolean as it is, comparing a number, or testing a text for equality.
 */
#include "GenericConditionals.h"

namespace Games::Shared {

static const Registered<GenericBooleanConditional> registeredGenericBooleanConditional;
static const Registered<GenericIntegerConditional> registeredGenericIntegerConditional;
static const Registered<GenericStringConditional> registeredGenericStringConditional;

void GenericBooleanConditional::UpdateData(const ForwarderData& data) {
  // The test asks whether there is a value, not whether it is true: a false that was found still
  // sets the answer to false.
  if (const auto value = data.FetchData<bool>(dataName)) SetPasses(*value);
}

void GenericIntegerConditional::Describe(Fields& fields) {
  SetableCondition::Describe(fields);
  fields(NAMED(dataName, comparisionValue, comparisonType));
}

void GenericIntegerConditional::UpdateData(const ForwarderData& data) {
  const auto value = data.FetchData<int>(dataName);
  if (value) SetPasses(ComparisonTypeUtils::Compare(comparisonType, *value, comparisionValue));
}

void GenericStringConditional::UpdateData(const ForwarderData& data) {
  if (const auto value = data.FetchData<std::string>(dataName)) SetPasses(*value == desiredString);
}

}  // namespace Games::Shared
