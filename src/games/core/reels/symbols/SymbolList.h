#pragma once

#include "Symbol.h"

namespace Games::Shared {

// The symbols that a game has, one for each name. They are templates and never seen themselves.
class SymbolList : public Component {
 public:
  void Describe(Fields& fields) override;

  const std::vector<Ref<const Symbol>>& AllSymbols();
  // Empty for a name that the game doesn't know.
  Ref<const Symbol> Find(const std::string& symbolName);

  std::vector<Ref<Symbol>> allSymbolReferences;

 protected:
  virtual void FillAllSymbols();

  std::vector<Ref<const Symbol>> allSymbols;
};

}  // namespace Games::Shared
