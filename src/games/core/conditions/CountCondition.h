#pragma once

#include "ComparisonTypes.h"

namespace Games::Shared {

// How scenes compare a number of things that they count.
enum class CountCondition { Equals, NotEquals, GreaterThan, LessThan, GreaterThanOrEqualTo, LessThanOrEqualTo };

inline bool Compare(CountCondition condition, int counted, int count) {
  using enum ComparisonTypes;
  constexpr ComparisonTypes types[] = {Equal, NotEqual, GreaterThan, LessThan, GreaterThanEqualTo, LessThanEqualTo};
  return ComparisonTypeUtils::Compare(types[int(condition)], counted, count);
}

}  // namespace Games::Shared
