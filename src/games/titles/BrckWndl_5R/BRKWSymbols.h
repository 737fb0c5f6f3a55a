#pragma once

#include "games/bonuses/matchthree/Chip.h"
#include "games/core/wins/StackedSymbolWins.h"

namespace Games::BrckWndl_5R {

using namespace Shared;

// A chip on one of the tape measures gives way to what that multiplies.
class BRKWM3OverlaySymbol : public Match3MultiplierOverride {
 protected:
  bool Multiplies(const SceneObject& symbol) const override;
};

// The frames around wins. Baby pictures have a colour of their own.
class BRKWWinBoxContainer : public StackedWinBoxContainer {
 public:
  void DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) override;
};

}  // namespace Games::BrckWndl_5R
