#pragma once

#include <algorithm>
#include <cctype>
#include <string_view>

namespace Engine {

// Whether one name is the other with a letter too many, a wrong one, or two in each other's place. "Reel0" is a copy,
// and words as short as "Best" and "Bet" may both be meant.
inline bool IsSlip(std::string_view one, std::string_view other) {
  if (one.size() > other.size()) std::swap(one, other);
  if (other.size() < 5) return false;
  while (!one.empty() && one.front() == other.front()) one.remove_prefix(1), other.remove_prefix(1);
  while (!one.empty() && one.back() == other.back()) one.remove_suffix(1), other.remove_suffix(1);
  const bool isSwap = one.size() == 2 && other.size() == 2 && one[0] == other[1] && one[1] == other[0];
  return (isSwap || other.size() == 1) && std::none_of(other.begin(), other.end(), isdigit);
}

}  // namespace Engine
