#pragma once

#include "foundation/formats/NumberAbbreviationUtility.h"

namespace Games::GabbloWirth::GabbloWirthUtilities {

// Coins where there is little room: "1.2K".
inline std::string GetCreditDisplayValue(std::int64_t value) {
  return Integration::NumberAbbreviationUtility::GetAbbreviatedNumber(value, 4, true, "0.#", false, false);
}

}  // namespace Games::GabbloWirth::GabbloWirthUtilities
