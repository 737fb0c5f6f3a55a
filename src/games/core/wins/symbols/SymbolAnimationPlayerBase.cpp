/*
 * Tells callers when a symbol's animation is over, by waiting for as long as the derived class
 * says it lasts; stopping the symbol ends the wait without a report.
 */
#include "SymbolAnimationPlayerBase.h"

namespace Games::Shared {

void SymbolAnimationPlayerBase::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  PerformAnimation(symbol);
  const std::optional<float> duration = DurationOn(symbol);
  if (!duration) return;
  if (*duration <= 0 || !Owner().ActiveInScene()) return complete(*this, symbol);
  std::erase_if(activeWaits, [](const Wait& each) { return !each.routine; });
  const auto running = std::find_if(activeWaits.begin(), activeWaits.end(),
                                    [&](const Wait& each) { return each.symbol.Get() == &symbol; });
  // The wait keeps its first length: asked at 0 and again at 1 second for a 3 second clip, both
  // callers hear at 3.
  if (running != activeWaits.end()) return running->complete.Add(complete);
  activeWaits.push_back({&symbol, complete, StartRoutine(WaitForEnd(&symbol, *duration))});
}

Routine SymbolAnimationPlayerBase::WaitForEnd(Ref<Symbol> symbol, float seconds) {
  co_await Seconds(seconds);
  const auto over =
      std::find_if(activeWaits.begin(), activeWaits.end(), [&](const Wait& each) { return each.symbol == symbol; });
  // Taken out of the list before the call, since the callback may start or stop animations and so
  // change activeWaits.
  const SymbolAnimationCallback complete = std::move(over->complete);
  activeWaits.erase(over);
  if (symbol) complete(*this, *symbol);
}

void SymbolAnimationPlayerBase::StopAnimation(Symbol& symbol) {
  for (Wait& each : activeWaits) {
    if (each.symbol.Get() == &symbol) each.routine.Stop();
  }
  BasicStopAnimation(symbol);
}

}  // namespace Games::Shared
