#pragma once

#include <cmath>
#include <cstdint>

namespace Integration::CabinetInterface {

// What a bet costs that takes part in a jackpot. The server means a decimal number, such as 1.1; coins are whole ones.
inline std::int64_t WithBetPremium(std::int64_t wager, float premium) {
  constexpr std::int64_t decimals = 1'000'000;
  const std::int64_t factor = std::llround(static_cast<double>(premium) * decimals);
  // In two steps, so that it is exact for the greatest wagers as well.
  return wager / decimals * factor + wager % decimals * factor / decimals;
}

}  // namespace Integration::CabinetInterface
