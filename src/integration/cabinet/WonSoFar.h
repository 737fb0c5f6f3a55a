#pragma once

#include <algorithm>
#include <optional>

#include "base/TakeValue.h"

namespace Integration::CabinetInterface {

// What a bet has won before the bonus to which it has led, and in it. Each bonus tells of that beside its own numbers,
// whatever they are called.
struct WonSoFar {
  std::int64_t before = 0, inAll = 0;

  // A bonus that leads to another counts its coins first: what it has won is not yet before the other.
  explicit WonSoFar(const INetworkData& spinResult) {
    std::optional<std::int64_t> least;
    for (const INetworkData& bonus : ChildrenOf(spinResult)) {
      if (bonus.DataType() != DataType::Object || !bonus["TotalBaseGameWin"]) continue;
      const auto first = ValueOr<std::int64_t>(bonus["TotalBaseGameWin"], 0);
      least = std::min(first, least.value_or(first));
      inAll = std::max(inAll, first + ValueOr<std::int64_t>(bonus["TotalBonusWin"], 0));
    }
    before = least.value_or(0);
  }
};

}  // namespace Integration::CabinetInterface
