#pragma once

#include "IWinData.h"

namespace Games::Shared {

// Shows or judges the wins of a spin, and takes others in their place: reels that cascade have new wins with each fall.
class IManualUpdateWinsListener {
 public:
  virtual ~IManualUpdateWinsListener() = default;
  virtual void UpdateWinsList(const WinList& newWins) = 0;
};

}  // namespace Games::Shared
