#pragma once

#include "SymbolNames.h"

namespace Games::Shared {

// The reels of a machine as the server describes them.
struct IReelInfo {
  SymbolNames ReelStrips;
  int Rows = 0;  // visible ones
};

}  // namespace Games::Shared
