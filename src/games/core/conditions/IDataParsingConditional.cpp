#include "IDataParsingConditional.h"

namespace Games::Shared {

std::vector<Ref<IDataParsingConditional>> FindParsingConditionals(const std::vector<ConditionObject>& conditions) {
  std::vector<Ref<IDataParsingConditional>> found;
  for (const ConditionObject& condition : conditions) {
    if (const auto parsing = condition.As<IDataParsingConditional>()) found.push_back(parsing);
    if (const auto holder = condition.As<IDataParsingConditionalHolder>()) {
      const auto parts = holder->Conditions();
      found.insert(found.end(), parts.begin(), parts.end());
    }
  }
  return found;
}

}  // namespace Games::Shared
