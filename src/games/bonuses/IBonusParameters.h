#pragma once

#include <cstdint>

namespace Games::Shared {

// What every bonus tells of the coins in it.
struct IBonusParameters {
  std::int64_t TotalBonusWin = 0;
  std::int64_t TotalBaseGameWin = 0;  // of the spin that led to the bonus
};

}  // namespace Games::Shared
