#pragma once

#include "foundation/formats/NumberAbbreviationUtility.h"

namespace Games::Shared {

// Coins where there is little room: "1.5K". What is left out is cut off, or rounded.
inline std::string ShortCoins(std::int64_t coins, bool round = false) {
  return Integration::NumberAbbreviationUtility::GetAbbreviatedNumber(coins, 4, true, "0.#", round, false);
}

}  // namespace Games::Shared
