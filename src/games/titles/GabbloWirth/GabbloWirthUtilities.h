#pragma once

#include "games/core/data/ShortCoins.h"

namespace Games::GabbloWirth::GabbloWirthUtilities {

// Coins where there is little room: "1.2K".
inline std::string GetCreditDisplayValue(std::int64_t value) { return ShortCoins(value); }

}  // namespace Games::GabbloWirth::GabbloWirthUtilities
