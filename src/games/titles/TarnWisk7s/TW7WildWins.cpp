/*
 * Divides the animation of a win between the reels and the wilds above them. Where the symbol
 * window says "WW" the first controller keeps still; the second takes the symbol of the overlay at
 * the same location instead of the one on the reel. The rollup then decides whether a short pause
 * follows the win.
 */
#include "TW7WildWins.h"

namespace Games::TarnWisk7s {

static const Registered<TW7FreeGamesSymbolAnimationController> registeredTW7FreeGamesSymbolAnimationController;
static const Registered<TW7WildsSymbolAnimationController> registeredTW7WildsSymbolAnimationController;
static const Registered<TW7FreeGamesAutoRollupAndWait> registeredTW7FreeGamesAutoRollupAndWait;
static const Registered<TW7WildsSpineSymbolAnimationPlayer> registeredTW7WildsSpineSymbolAnimationPlayer;

void TW7FreeGamesSymbolAnimationController::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  fields(NAMED(symbolWindowForwarder));
}

void TW7FreeGamesSymbolAnimationController::AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                                                          const WinCyclePresentationCallback& complete) {
  const SymbolNames window = symbolWindowForwarder ? symbolWindowForwarder->SymbolWindow() : SymbolNames();
  const auto reel = static_cast<size_t>(location.reel), row = static_cast<size_t>(location.row);
  // A negative reel or row becomes a huge number through the cast and fails the range check. A
  // location outside the window, or a missing window, counts as not covered, and the symbol moves.
  const bool isBelowWild = reel < window.size() && row < window[reel].size() && window[reel][row] == "WW";
  if (!isBelowWild) SymbolAnimationController::AnimateSymbol(location, win, complete);
}

void TW7WildsSymbolAnimationController::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  fields(NAMED(overlayController));
}

Ref<Symbol> TW7WildsSymbolAnimationController::GetSymbol(const SymbolLocation& location) const {
  // The base class is asked only whether the location has a symbol it would animate. What is
  // returned is the overlay's symbol, or null where no place or symbol is found.
  if (!SymbolAnimationController::GetSymbol(location) || !overlayController) return nullptr;
  const auto place = overlayController->PlaceAt(location.reel, location.row);
  return place ? place->Get<Symbol>() : nullptr;
}

void TW7FreeGamesAutoRollupAndWait::Describe(Fields& fields) {
  DelayedAutoRollupAndWait::Describe(fields);
  fields(NAMED(hasWildsCondition, hasNoWinsCondition));
}

Routine TW7FreeGamesAutoRollupAndWait::WaitAutoPlayTime(bool, bool) {
  // Only a win with wilds goes on at once. No win, or a win without wilds, waits 0.4 seconds. Both
  // arguments are ignored.
  if (hasNoWinsCondition.Passes() || !hasWildsCondition.Passes()) co_await Seconds(0.4f);
  EnableDash(true);
  // This comes last, after the pause and once the dash is enabled, because it ends the wait.
  InterruptReset(true);
}

}  // namespace Games::TarnWisk7s
