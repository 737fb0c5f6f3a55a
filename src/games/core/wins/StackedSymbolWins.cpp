#include "StackedSymbolWins.h"

#include "games/core/reels/symbols/StackedSymbols.h"

namespace Games::Shared {

static const Registered<StackedWinBoxContainer> registeredStackedWinBoxContainer;
static const Registered<StackedSymbolAnimationPlayer> registeredStackedSymbolAnimationPlayer{
    "Games.BrckWndl_5R.BRKWStackedSymbolAnimationPlayer"};

void StackedWinBoxContainer::Describe(Fields& fields) {
  WinBoxContainer::Describe(fields);
  fields(NAMED(reelContainer));
}

Ref<Symbol> StackedWinBoxContainer::SymbolAt(const SymbolLocation& location) const {
  const Ref<IReel> reel = reelContainer ? reelContainer->Reel(location.reel) : nullptr;
  return reel ? reel->GetSymbol(location.row) : nullptr;
}

void StackedWinBoxContainer::DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) {
  const Ref<Symbol> symbol = SymbolAt(location);
  const Ref<StackedSymbol> stack = symbol ? StackOver(*symbol) : nullptr;
  if (!stack) return WinBoxContainer::DisplayWinBox(location, winType, winIndex);
  if (!stack->stackedWinBox) return;
  stack->stackedWinBox->color = GetWinBoxColor(winType, winIndex);
  stack->stackedWinBox->Owner().SetActive(true);
}

void StackedWinBoxContainer::HideWinBox(const SymbolLocation& location) {
  WinBoxContainer::HideWinBox(location);
  const Ref<Symbol> symbol = SymbolAt(location);
  const Ref<StackedSymbol> stack = symbol ? StackOver(*symbol) : nullptr;
  if (stack && stack->stackedWinBox) stack->stackedWinBox->Owner().SetActive(false);
}

Ref<ClipPlayer> StackedSymbolAnimationPlayer::GetAnimationFromSymbol(const Symbol& symbol) const {
  const Ref<StackedSymbol> stack = StackOver(symbol);
  return SymbolAnimationPlayer::GetAnimationFromSymbol(stack ? *stack : symbol);
}

}  // namespace Games::Shared
