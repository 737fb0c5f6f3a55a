#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>
#include <limits>

namespace Games::Shared {

enum class ComparisonTypes { Equal, NotEqual, LessThan, GreaterThan, LessThanEqualTo, GreaterThanEqualTo };

namespace ComparisonTypeUtils {

// Whether two results of a calculation may count as the same number.
template <std::floating_point T>
bool Approximately(T a, T b) {
  const T tolerance = std::max(std::abs(a), std::abs(b)) * T(1e-6);
  return std::abs(b - a) < std::max(tolerance, 8 * std::numeric_limits<T>::denorm_min());
}

// Compares a measured value with the one that the scene names.
template <class T>
bool Compare(ComparisonTypes type, T measured, T configured) {
  const auto equal = [&] {
    if constexpr (std::floating_point<T>) return Approximately(measured, configured);
    return measured == configured;
  };
  switch (type) {
    case ComparisonTypes::Equal:
      return equal();
    case ComparisonTypes::NotEqual:
      return !equal();
    case ComparisonTypes::LessThan:
      return measured < configured;
    case ComparisonTypes::GreaterThan:
      return measured > configured;
    case ComparisonTypes::LessThanEqualTo:
      return measured <= configured;
    case ComparisonTypes::GreaterThanEqualTo:
      return measured >= configured;
  }
  return false;
}

}  // namespace ComparisonTypeUtils

}  // namespace Games::Shared
