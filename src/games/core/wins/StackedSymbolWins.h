#pragma once

#include "WinBoxContainer.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/wins/symbols/SymbolAnimationPlayer.h"

// A win through one cell of a tall picture is a win of the whole picture.
namespace Games::Shared {

// Frames it as one.
class StackedWinBoxContainer : public WinBoxContainer {
 public:
  void Describe(Fields& fields) override;

  void DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) override;
  void HideWinBox(const SymbolLocation& location) override;

  Ref<IReelContainer> reelContainer;

 protected:
  Ref<Symbol> SymbolAt(const SymbolLocation& location) const;
};

// Moves it as one.
class StackedSymbolAnimationPlayer : public SymbolAnimationPlayer {
 protected:
  Ref<ClipPlayer> GetAnimationFromSymbol(const Symbol& symbol) const override;
};

}  // namespace Games::Shared
