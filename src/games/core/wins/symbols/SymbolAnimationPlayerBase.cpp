#include "SymbolAnimationPlayerBase.h"

namespace Games::Shared {

void SymbolAnimationPlayerBase::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  PerformAnimation(symbol);
  const std::optional<float> duration = DurationOn(symbol);
  if (!duration) return;
  if (*duration <= 0) return complete(*this, symbol);
  std::erase_if(activeWaits, [](const Wait& each) { return !each.routine; });
  const bool isAwaited = std::any_of(activeWaits.begin(), activeWaits.end(),
                                     [&](const Wait& each) { return each.symbol.Get() == &symbol; });
  if (!isAwaited) activeWaits.push_back({&symbol, StartRoutine(WaitForEnd(&symbol, *duration, complete))});
}

Routine SymbolAnimationPlayerBase::WaitForEnd(Ref<Symbol> symbol, float seconds, SymbolAnimationCallback complete) {
  co_await Seconds(seconds);
  std::erase_if(activeWaits, [&](const Wait& each) { return each.symbol == symbol; });
  if (symbol) complete(*this, *symbol);
}

void SymbolAnimationPlayerBase::StopAnimation(Symbol& symbol) {
  for (Wait& each : activeWaits) {
    if (each.symbol.Get() == &symbol) each.routine.Stop();
  }
  BasicStopAnimation(symbol);
}

}  // namespace Games::Shared
