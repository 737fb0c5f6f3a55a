#pragma once

#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// Anything that tells how much a spin has won.
class TotalWinSenderBase : public Component, public virtual IDataReceived<std::int64_t> {
 protected:
  void FireTotalWinReceived(std::int64_t newTotalWin) { DataReceived(newTotalWin); }
};

}  // namespace Games::Shared
