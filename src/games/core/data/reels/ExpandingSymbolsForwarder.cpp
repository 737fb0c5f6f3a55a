/*
 * Reads which symbols expand over which cells and tells the whole list with each reply that has
 * such a part. A reply with neither part leaves the last list as it was and tells nothing.
 */
#include "ExpandingSymbolsForwarder.h"

#include <charconv>

namespace Games::Shared {

static const Registered<ExpandingSymbolsForwarder> registeredExpandingSymbolsForwarder{
    "Games.Shared.SymbolExpansion.Control.Scripts.DataForwarding.ExpandingSymbolsForwarder"};

void ExpandingSymbolsForwarder::ForwardData(const INetworkData& networkData) {
  if (const INetworkData expansions = networkData["SpinEffects"]["SymbolExpansions"]) {
    ExtractSymbolExpansions(expansions);
  } else if (const INetworkData wilds = networkData["SpinResult"]["WildExpansions"]) {
    ExtractSymbolExpansions(wilds);
  }
}

void ExpandingSymbolsForwarder::ExtractSymbolExpansions(const INetworkData& symbolsExpansionArray) {
  expandingSymbols.clear();
  for (const INetworkData& each : symbolsExpansionArray.ChildData()) {
    const std::string name = each.Name();
    int number = 0;
    // A name that does not start with a number is left out. "4": [3, 4, 5] becomes the pair of 4
    // and those three cells.
    if (std::from_chars(name.data(), name.data() + name.size(), number).ec != std::errc()) continue;
    expandingSymbols.emplace_back(number, each.GetIntArrayData());
  }
  ExpandingSymbolsChanged(expandingSymbols);
}

}  // namespace Games::Shared
