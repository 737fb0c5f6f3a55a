#include "AllDataForwardedCondition.h"

namespace Games::Shared {

static const Registered<AllDataForwardedCondition> registeredAllDataForwardedCondition;

void AllDataForwardedCondition::Describe(Fields& fields) {
  SetableCondition::Describe(fields);
  fields(NAMED(validCommands));
  fields("ResetCondition", &AllDataForwardedCondition::ResetCondition);
}

void AllDataForwardedCondition::AllDataForwarded(const std::string& command) {
  if (validCommands.empty() || std::count(validCommands.begin(), validCommands.end(), command)) SetPasses(true);
}

}  // namespace Games::Shared
