#include "ReelContainerBase.h"

#include "symbols/Symbol.h"

namespace Games::Shared {

SymbolNames ReelContainerBase::SymbolWindow() const {
  SymbolNames window;
  for (const auto& reel : DisplayingSymbols()) {
    auto& names = window.emplace_back();
    for (const Ref<Symbol>& symbol : reel) names.push_back(symbol ? symbol->symbolName : "");
  }
  return window;
}

}  // namespace Games::Shared
