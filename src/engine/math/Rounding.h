#pragma once

#include <cmath>
#include <concepts>
#include <limits>

namespace Engine {

// Whole numbers from fractions. What lies outside the range of T becomes the nearest limit, and what is no number 0.

// Towards zero: 2.9 becomes 2, -2.9 becomes -2.
template <std::integral T>
T Truncate(double value) {
  using Limits = std::numeric_limits<T>;
  if (std::isnan(value)) return 0;
  if (value >= static_cast<double>(Limits::max())) return Limits::max();
  if (value <= static_cast<double>(Limits::min())) return Limits::min();
  return static_cast<T>(value);
}

// To the nearest, a half to the even neighbour: 2.5 becomes 2, 3.5 becomes 4.
template <std::integral T>
T RoundEven(double value) {
  return Truncate<T>(std::nearbyint(value));
}

// To the nearest, a half away from zero: 2.5 becomes 3, -2.5 becomes -3.
template <std::integral T>
T RoundAwayFromZero(double value) {
  return Truncate<T>(std::round(value));
}

}  // namespace Engine
