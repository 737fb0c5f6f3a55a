#pragma once

#include "foundation/formats/NumberAbbreviationUtility.h"

namespace Games::MidvoLarro {

// Coins where there is little room: "1.5K". What is left out is rounded, or cut off.
inline std::string ShortCoins(std::int64_t coins, bool round) {
  return Integration::NumberAbbreviationUtility::GetAbbreviatedNumber(coins, 4, true, "0.#", round, false);
}

}  // namespace Games::MidvoLarro
