/*
 * Prepares the symbol templates of a game at the first request and hands them out as a list or by
 * name.
 */
#include "SymbolList.h"

namespace Games::Shared {

static const Registered<SymbolList> registeredSymbolList;

void SymbolList::Describe(Fields& fields) { fields(NAMED(allSymbolReferences)); }

const std::vector<Ref<const Symbol>>& SymbolList::AllSymbols() {
  if (allSymbols.empty()) FillAllSymbols();
  return allSymbols;
}

void SymbolList::FillAllSymbols() {
  for (const Ref<Symbol>& symbol : allSymbolReferences) {
    if (!symbol) continue;
    symbol->Owner().SetActive(false);
    // Find compares symbolName, so a template without one is found by the name of its object.
    if (symbol->symbolName.empty()) symbol->symbolName = symbol->Owner().name;
    allSymbols.push_back(symbol);
  }
}

Ref<const Symbol> SymbolList::Find(const std::string& symbolName) {
  for (const Ref<const Symbol>& symbol : AllSymbols()) {
    if (symbol && symbol->symbolName == symbolName) return symbol;
  }
  return nullptr;
}

}  // namespace Games::Shared
