#pragma once

#include "games/core/data/IDataForwarder.h"

namespace Games::Shared {

// Symbols that cover others: each has a number, mostly that of its cell, and those of the cells that it covers.
//
//   "SpinEffects": { "SymbolExpansions": { "4": [3, 4, 5] } }      // or "SpinResult": { "WildExpansions": … }
class ExpandingSymbolsForwarder : public Component, public virtual IDataForwarder {
 public:
  using Expansions = std::vector<std::pair<int, std::vector<int>>>;

  void ForwardData(const INetworkData& networkData) override;

  Event<const Expansions&> ExpandingSymbolsChanged;  // in the order of the reply

 protected:
  virtual void ExtractSymbolExpansions(const INetworkData& symbolsExpansionArray);

  Expansions expandingSymbols;
};

}  // namespace Games::Shared
