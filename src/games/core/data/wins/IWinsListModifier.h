#pragma once

#include "IWinData.h"

namespace Games::Shared {

// Leaves wins out of a list or puts them into another order. The wins themselves stay as they are.
class IWinsListModifier {
 public:
  virtual ~IWinsListModifier() = default;
  virtual WinList AdjustWinsList(const WinList& wins) = 0;
};

}  // namespace Games::Shared
