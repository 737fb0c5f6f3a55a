#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// One overlay of a spin: an orb, a chip, a jackpot's mark. Games add what else their server says of it.
struct IOverlaySymbolInfo {
  IOverlaySymbolInfo(int column, int row, std::string overlayName)
      : Column(column), Row(row), WindowRow(row), WindowColumn(column), OverlayName(std::move(overlayName)) {}
  virtual ~IOverlaySymbolInfo() = default;

  void SetRow(int row) { Row = WindowRow = row; }

  // The reel and its row; -1 while no row has been chosen.
  int Column;
  int Row;
  // The place in the symbol window. Another one where each cell of the window is a reel of its own.
  int WindowRow;
  int WindowColumn;
  std::string OverlayName;  // the server's word for its kind
};

// The overlays of the last reply. Everybody who shows them looks at the same list.
struct IOverlayDataParameters {
  std::vector<Counted<IOverlaySymbolInfo>> OverlaySymbols;
};

}  // namespace Games::Shared
