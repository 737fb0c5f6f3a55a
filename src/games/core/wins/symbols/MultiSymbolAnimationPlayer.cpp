/*
 * Runs the entries of animationPlayers on a symbol as one animation. An entry without wait lets
 * the next begin along with it, one with wait holds the next back until its own end, and the ends
 * are counted in the symbol's ActiveSymbol. When the count reaches the number of entries, the
 * callers are told. The interruptible variant marks symbols that should rest early and looks at
 * the mark before an entry starts.
 */
#include "MultiSymbolAnimationPlayer.h"

namespace Games::Shared {

static const Registered<MultiSymbolAnimationPlayer> registeredMultiSymbolAnimationPlayer;
static const Registered<InterMultiSymbolAnimationPlayer> registeredInterMultiSymbolAnimationPlayer;

// The result points into activeSymbols, so it holds only until an entry is added or erased there.
auto MultiSymbolAnimationPlayerBase::Find(const Symbol& symbol) -> ActiveSymbol* {
  const auto found = std::find_if(activeSymbols.begin(), activeSymbols.end(),
                                  [&](const ActiveSymbol& each) { return each.symbol.Get() == &symbol; });
  return found == activeSymbols.end() ? nullptr : &*found;
}

void MultiSymbolAnimationPlayerBase::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  if (animationPlayers.empty()) return complete(*this, symbol);
  if (ActiveSymbol* const active = Find(symbol)) return active->callBack.Add(complete);
  // Entered before the first animation starts, since that may call back before it returns, and
  // OnSubAnimationComplete ignores a symbol it can't find.
  activeSymbols.push_back({&symbol, complete});
  PerformSubAnimation(symbol, 0);
}

void MultiSymbolAnimationPlayerBase::PerformSubAnimation(Symbol& symbol, size_t index) {
  if (index >= animationPlayers.size()) return;
  const SubAnimationPlayer& entry = animationPlayers[index];
  if (entry.animationPlayer) {
    entry.animationPlayer->PerformAnimation(symbol, {this, [this, index](ISymbolAnimationPlayer&, Symbol& animated) {
                                                       OnSubAnimationComplete(animated, index);
                                                     }});
  } else {
    OnSubAnimationComplete(symbol, index);
  }
  // An animation that ended at once may have finished the symbol or led to its being stopped; then
  // the next one must not start.
  if (!entry.wait && Find(symbol)) PerformSubAnimation(symbol, index + 1);
}

void MultiSymbolAnimationPlayerBase::OnSubAnimationComplete(Symbol& symbol, size_t index) {
  ActiveSymbol* const active = Find(symbol);
  if (!active) return;
  // With A (wait), B and C: the end of A makes 1 and starts B, which starts C along with it; the
  // ends of B and C, in either order, make 2 and 3. An entry that loops is never counted, so the
  // callers then hear nothing.
  if (++active->completedSubAnimations < animationPlayers.size()) {
    if (animationPlayers[index].wait) PerformSubAnimation(symbol, index + 1);
    return;
  }
  // Copied and erased before the call, so that a caller who starts the symbol again gets a fresh
  // entry.
  const SymbolAnimationCallback complete = active->callBack;
  std::erase_if(activeSymbols, [&](const ActiveSymbol& each) { return each.symbol.Get() == &symbol; });
  // Who hears of it puts the symbol to rest.
  endingSymbols.push_back(&symbol);
  complete(*this, symbol);
  std::erase(endingSymbols, Ref<Symbol>(&symbol));
}

void MultiSymbolAnimationPlayerBase::StopAnimation(Symbol& symbol) {
  const auto isThis = [&](const ActiveSymbol& each) { return each.symbol.Get() == &symbol; };
  // While the callers are being told, the symbol is no longer active, yet their StopAnimation must
  // still reach the players.
  const bool isEnding = std::ranges::count(endingSymbols, Ref<Symbol>(&symbol)) > 0;
  if (std::erase_if(activeSymbols, isThis) == 0 && !isEnding) return;
  for (const SubAnimationPlayer& each : animationPlayers) {
    if (each.animationPlayer) each.animationPlayer->StopAnimation(symbol);
  }
}

void MultiSymbolAnimationPlayerBase::Cleanup() {
  // Goes through a copy, because StopAnimation erases from activeSymbols.
  for (const ActiveSymbol& each : std::vector<ActiveSymbol>(activeSymbols)) {
    if (each.symbol) StopAnimation(*each.symbol);
  }
  activeSymbols.clear();
}

// Interrupted

bool InterMultiSymbolAnimationPlayer::IsInterrupted(const Symbol& symbol) const {
  return std::any_of(interruptedSymbols.begin(), interruptedSymbols.end(),
                     [&](const Ref<Symbol>& each) { return each.Get() == &symbol; });
}

bool InterMultiSymbolAnimationPlayer::Interrupt(Symbol& symbol) {
  // The mark stays until Cleanup, so it also cuts short a later animation of this symbol.
  if (!IsInterrupted(symbol)) interruptedSymbols.push_back(&symbol);
  const ActiveSymbol* const active = Find(symbol);
  // Where each entry waits, the number completed is also the index of the one that runs. It stays
  // in range, because the symbol is taken out as soon as the count reaches the size.
  if (!active || !animationPlayers[active->completedSubAnimations].interruptible) return false;
  StopAnimation(symbol);
  return true;
}

void InterMultiSymbolAnimationPlayer::PerformSubAnimation(Symbol& symbol, size_t index) {
  // Say a jump and a landing are not interruptible and the idle after them is: an Interrupt during
  // the jump returns false, the landing still plays, and here, before the idle, the symbol is put
  // to rest and its callers are told.
  const bool mayRest = index < animationPlayers.size() && animationPlayers[index].interruptible;
  if (!mayRest || !IsInterrupted(symbol)) return MultiSymbolAnimationPlayerBase::PerformSubAnimation(symbol, index);
  const ActiveSymbol* const active = Find(symbol);
  // Taken before StopAnimation erases the entry, or nobody could be told.
  const SymbolAnimationCallback complete = active ? active->callBack : SymbolAnimationCallback();
  StopAnimation(symbol);
  complete(*this, symbol);
}

void InterMultiSymbolAnimationPlayer::Cleanup() {
  MultiSymbolAnimationPlayerBase::Cleanup();
  interruptedSymbols.clear();
}

}  // namespace Games::Shared
