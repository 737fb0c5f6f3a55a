#include "ReelContainerBase.h"

#include "symbols/Symbol.h"

namespace Games::Shared {

std::vector<std::vector<Ref<Symbol>>> ReelContainerBase::DisplayingSymbols() const {
  std::vector<std::vector<Ref<Symbol>>> symbols;
  for (int i = 0; i < ReelCount(); ++i) symbols.push_back(Reel(i)->DisplayingSymbols());
  return symbols;
}

ReelState ReelContainerBase::State() const {
  ReelState state = ReelState::None;
  for (int i = 0; i < ReelCount(); ++i) state = Add(state, Reel(i)->State());
  return state;
}

SymbolNames ReelContainerBase::SymbolWindow() const {
  SymbolNames window;
  for (const auto& reel : DisplayingSymbols()) {
    auto& names = window.emplace_back();
    for (const Ref<Symbol>& symbol : reel) names.push_back(symbol ? symbol->symbolName : "");
  }
  return window;
}

}  // namespace Games::Shared
