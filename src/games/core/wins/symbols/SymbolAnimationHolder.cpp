/*
 * Decides whether a rule fits a symbol and a win. The base Validate asks the condition and then,
 * through Applies, checks the symbol's name, the number of winning places and the type of the win.
 * The derived rules narrow this to wins of listed names or types.
 */
#include "SymbolAnimationHolder.h"

#include "engine/Contains.h"

namespace Games::Shared {

static const Registered<SymbolAnimationHolder> registeredSymbolAnimationHolder;
static const Registered<WinNameSymbolAnimationHolder> registeredWinNameSymbolAnimationHolder;
static const Registered<WinTypeSymbolAnimationHolder> registeredWinTypeSymbolAnimationHolder;

void SymbolAnimationHolder::Describe(Fields& fields) {
  fields(NAMED(applicableSymbolNames, forAllBut, minSymbolCount, invalidWinTypes, animationPlayer, animateCondition));
}

bool SymbolAnimationHolder::Names(const Symbol& symbol) const {
  return Contains(applicableSymbolNames, symbol.symbolName);
}

bool SymbolAnimationHolder::IsFor(const Symbol& symbol) const {
  const auto isNamedBy = [&](const Ref<SymbolAnimationHolder>& rule) { return rule && rule->Names(symbol); };
  // Without the check for an empty list, none_of would be true and each rule would fit all
  // symbols. The others are asked by Names, not IsFor, so two rules that list each other don't
  // call each other without end.
  return Names(symbol) || (!forAllBut.empty() && std::ranges::none_of(forAllBut, isNamedBy));
}

bool SymbolAnimationHolder::Applies(const Symbol& symbol, const IWinData& win) const {
  // The cast keeps the comparison signed; otherwise a negative minSymbolCount would turn into a
  // huge number and no win would fit. With 4 set, a win of three places is refused.
  return IsFor(symbol) && static_cast<int>(win.SymbolLocations.size()) >= minSymbolCount &&
         !Contains(invalidWinTypes, win.WinType);
}

bool SymbolAnimationHolder::Validate(Symbol& symbol, const Counted<IWinData>& win) const {
  // The condition gets this win and symbol before it is asked, or it would judge by those of an
  // earlier call.
  animateCondition.SetParameter(win);
  animateCondition.SetParameter(Ref<Symbol>(&symbol));
  return animateCondition.Passes() && Applies(symbol, *win);
}

void WinNameSymbolAnimationHolder::Describe(Fields& fields) {
  SymbolAnimationHolder::Describe(fields);
  fields(NAMED(priority, validWinNames));
}

bool WinNameSymbolAnimationHolder::Validate(Symbol& symbol, const Counted<IWinData>& win) const {
  // An empty validWinNames fits no win at all.
  return SymbolAnimationHolder::Validate(symbol, win) && Contains(validWinNames, win->WinName);
}

void WinTypeSymbolAnimationHolder::Describe(Fields& fields) {
  SymbolAnimationHolder::Describe(fields);
  fields(NAMED(applicableWinTypes));
}

bool WinTypeSymbolAnimationHolder::Validate(Symbol& symbol, const Counted<IWinData>& win) const {
  // Calls Applies instead of the base Validate, so animateCondition is neither filled nor asked. A
  // type that is also in invalidWinTypes is still refused.
  return Contains(applicableWinTypes, win->WinType) && Applies(symbol, *win);
}

}  // namespace Games::Shared
