/*
 * Overlays the landed window with the symbol that the arrows have become.
 */
#include "TrueWindowForwarder.h"

namespace Games::Shared {

static const Registered<TrueWindowForwarder> registeredTrueWindowForwarder;

void TrueWindowForwarder::Describe(Fields& fields) {
  SymbolWindowForwarder::Describe(fields);
  fields(NAMED(suns));
}

void TrueWindowForwarder::ForwardData(const INetworkData& reply) {
  // The suns go first, because ExtractSymbolWindow reads their current data and would otherwise
  // lay the previous reply's arrows over this window.
  if (suns) suns->ForwardData(reply);
  SymbolWindowForwarder::ForwardData(reply);
}

SymbolNames TrueWindowForwarder::ExtractSymbolWindow(const INetworkData& window) const {
  SymbolNames symbols = SymbolWindowForwarder::ExtractSymbolWindow(window);
  if (!suns) return symbols;
  const IQTAArrowFeatureParameters& arrows = suns->GetCurrentData();
  // Arrows outside the window are skipped: with five reels, reel 5 is ignored.
  for (const auto& [reel, row] : *arrows.Locations) {
    const bool isThere = reel >= 0 && reel < std::ssize(symbols) && row >= 0 && row < std::ssize(symbols[reel]);
    if (isThere) symbols[reel][row] = arrows.ReplacementSymbol;
  }
  return symbols;
}

}  // namespace Games::Shared
