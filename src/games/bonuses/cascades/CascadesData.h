#pragma once

#include "games/bonuses/overlays/IOverlayData.h"
#include "games/core/data/reels/SymbolNames.h"
#include "games/core/data/wins/IWinData.h"

namespace Games::Shared {

// One fall: symbols have won and are gone, those above them have come down, and others after them.
struct CascadeWinData {
  SymbolNames symbolWindow;  // afterwards
  std::int64_t totalWin = 0;
  WinList winData;                               // of that window
  std::vector<std::vector<int>> removedSymbols;  // for each reel the rows of the window before
  bool wasBonusTriggered = false;
  Counted<IOverlayDataParameters> overlayData;  // what has come down with them
};

// All falls of a spin, in their order.
struct CascadesData {
  std::vector<CascadeWinData> cascadeWins;
  std::int64_t totalWin = 0;  // of the whole spin
};

}  // namespace Games::Shared
