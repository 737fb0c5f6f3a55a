#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

enum class WinType { Unknown, ScatterWin, LineWin, BonusTriggerScatterWin, OverlayWin, WaysWin };

// A place in the symbol window, counted from the top left.
struct SymbolLocation {
  int reel = 0;
  int row = 0;

  friend auto operator<=>(const SymbolLocation&, const SymbolLocation&) = default;
};

// One win of a spin, as the server evaluated it. Presentations know a win by its identity; games add what else their
// server says of it.
struct IWinData {
  virtual ~IWinData() = default;

  Shared::WinType WinType = Shared::WinType::Unknown;
  std::string WinName;
  int WinIndex = 0;  // in its list; for a line win, the line
  std::int64_t AwardValue = 0;
  std::int64_t BaseValue = 0;  // before the multiplier
  std::int64_t PayMultiplier = 1;
  std::vector<SymbolLocation> SymbolLocations;
  std::string ProgressiveLevelName;  // of a jackpot win
};

using WinList = std::vector<Counted<IWinData>>;

}  // namespace Games::Shared
