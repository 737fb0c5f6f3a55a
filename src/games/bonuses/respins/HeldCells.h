#pragma once

#include "games/core/data/IDataForwarder.h"
#include "games/core/data/wins/IWinData.h"

namespace Games::Shared {

// What an orb is worth: coins, or a jackpot.
struct IHoldAndRespinSymbolData {
  int ProgressiveAward = -1;  // which jackpot; -1 for coins
  int ReelStop = -1;          // its place on the strip; -1 when it has none
  std::int64_t Value = 0;

  bool HasWorth() const { return Value >= 1 || ProgressiveAward >= 0; }
};

// One cell of a grid in which orbs stay while the cells around them turn again.
struct IHoldAndRespinSymbolInfo : IHoldAndRespinSymbolData {
  bool Locked = false;
  int Position = -1;                // which cell, column by column; its reel has the same number
  int ReelIndex = -1;               // the strip on which it turns; -1 when nobody has said so
  SymbolLocation Location{-1, -1};  // the same cell on the reels that have led here
  // Where a machine says more: what the cell shows after the turn, and the strip for the next one.
  int FinalReelStop = -1;
  int FinalReelIndex = -1;
  int NextSpinReelIndex = -1;
};

// Knows what stands in the cells. Machines tell of it in different words, and what is derived from this reads them.
class HeldCellsForwarder : public Component, public virtual IDataForwarder {
 public:
  using Cells = std::vector<IHoldAndRespinSymbolInfo>;

  const Cells& AllCells() const { return cells; }
  virtual int TurnsLeft() const = 0;
  virtual bool IsLocked(int position) const;
  int NumberOfCells(bool locked) const;
  // Null when nothing was said of that cell.
  const IHoldAndRespinSymbolInfo* CellAt(int position) const;
  const IHoldAndRespinSymbolInfo* CellAt(const SymbolLocation& location) const;

 protected:
  Cells cells;
};

}  // namespace Games::Shared
