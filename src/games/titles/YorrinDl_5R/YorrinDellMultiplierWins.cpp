/*
 * Picks the animation of a winning symbol, with special ones for blossoms that were added to the
 * wins although their cell was in none. AnimateSymbol looks up the symbol and passes its location
 * on to GetSymbolAnimation, which asks the FloatingWildsController about that cell. Whatever gets
 * no special holder is animated as usual.
 */
#include "YorrinDellMultiplierWins.h"

namespace Games::YorrinDl_5R {

static const Registered<YorrinDellMultiplierAllWinsStep> registeredYorrinDellMultiplierAllWinsStep;
static const Registered<YorrinDellMultiplierCycleWinsStep> registeredYorrinDellMultiplierCycleWinsStep;
static const Registered<YorrinDellMultiplerSymbolAnimationController>
    registeredYorrinDellMultiplerSymbolAnimationController;

void YorrinDellMultiplerSymbolAnimationController::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  fields(NAMED(multiplierSymbolAnimationHolders, floatingWildsController, multiplierSymbols));
}

Ref<SymbolAnimationHolder> YorrinDellMultiplerSymbolAnimationController::GetSymbolAnimation(
    const Ref<Symbol>& symbol, const Counted<IWinData>& win, const SymbolLocation& symbolLocation) const {
  if (!symbol) return nullptr;
  const std::string& name = symbol->Owner().name;
  const bool isFarAway = floatingWildsController && floatingWildsController->IsMultiplierNonWild(symbolLocation);
  // Two names matter here: the owner's name must be among multiplierSymbols, while the holder is
  // found by symbolName.
  if (isFarAway && std::ranges::count(multiplierSymbols, name) > 0) {
    for (const auto& holder : multiplierSymbolAnimationHolders) {
      if (!holder || !holder->animationPlayer || holder->applicableSymbolNames.empty()) continue;
      // Only the first applicable name of a holder is compared, so further names in its list have
      // no effect here.
      if (holder->applicableSymbolNames.front() == symbol->symbolName) return holder;
    }
  }
  // The overload without a location makes the ordinary choice, also when no special holder fits.
  return GetSymbolAnimation(symbol, win);
}

void YorrinDellMultiplerSymbolAnimationController::AnimateSymbol(const SymbolLocation& symbolLocation,
                                                                 const Counted<IWinData>& win,
                                                                 const WinCyclePresentationCallback& complete) {
  const Ref<Symbol> symbol = GetSymbol(symbolLocation);
  AnimateSymbol(symbol, GetSymbolAnimation(symbol, win, symbolLocation), win, complete);
}

}  // namespace Games::YorrinDl_5R
