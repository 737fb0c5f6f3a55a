#pragma once

#include "games/core/conditions/ConditionObject.h"

namespace Games::Shared {

// What a condition answers to a step. One that lacks what it needs for that is reported and doesn't pass, and the flow
// goes on.
inline bool Answer(const Object& step, const ConditionObject& condition) {
  bool passes = false;
  Guard(step, "condition", [&] { passes = condition.Passes(); });
  return passes;
}

}  // namespace Games::Shared
