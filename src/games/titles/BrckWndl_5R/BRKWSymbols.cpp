/*
 * Adapts two shared symbol features to this game: which symbols a chip multiplies, and which frame
 * a win gets.
 */
#include "BRKWSymbols.h"

#include "games/core/reels/symbols/StackedSymbols.h"

namespace Games::BrckWndl_5R {

static const Registered<BRKWM3OverlaySymbol> registeredBRKWM3OverlaySymbol;
static const Registered<BRKWWinBoxContainer> registeredBRKWWinBoxContainer;

bool BRKWM3OverlaySymbol::Multiplies(const SceneObject& symbol) const {
  const auto* const below = symbol.GetAbove<Symbol>();
  // The name's first letter decides, so every symbol starting with T counts; without a symbol
  // above, nothing multiplies.
  return below && below->symbolName.starts_with('T');
}

void BRKWWinBoxContainer::DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) {
  const Ref<Symbol> symbol = SymbolAt(location);
  // Only index 0 is changed, to 1; B1 keeps any other index.
  const bool isBonus = symbol && symbol->symbolName == "B1" && winIndex == 0;
  StackedWinBoxContainer::DisplayWinBox(location, winType, isBonus ? 1 : winIndex);
}

}  // namespace Games::BrckWndl_5R
