#pragma once

#include <any>
#include <cstdint>
#include <optional>

namespace Games::Shared {

// A value of a reply as a number, whichever way it was written: 5, or 5.0. Empty when it is none.
inline std::optional<double> NumberOf(const std::any& value) {
  if (const auto number = std::any_cast<double>(&value)) return *number;
  if (const auto number = std::any_cast<float>(&value)) return *number;
  if (const auto number = std::any_cast<std::int64_t>(&value)) return static_cast<double>(*number);
  if (const auto number = std::any_cast<std::int32_t>(&value)) return *number;
  return std::nullopt;
}

}  // namespace Games::Shared
