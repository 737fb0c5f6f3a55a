#pragma once

#include <cmath>

#include "engine/text/Format.h"

namespace Vorq::Casino {

// Uses of a power-up are told in minutes: "12".
inline std::string PetMinutes(std::int64_t milliseconds) {
  return FormatNumber(std::nearbyint(static_cast<float>(milliseconds) / 1000.0f / 60.0f), "0");
}

}  // namespace Vorq::Casino
