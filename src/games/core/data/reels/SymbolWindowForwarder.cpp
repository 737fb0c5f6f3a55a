/*
 * Keeps the symbol window up to date and tells each new one. It is either read from the reply or
 * worked out from stops and strips, which may come in different replies and are therefore kept
 * between calls. Nothing is told until a window could be read or worked out.
 */
#include "SymbolWindowForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<SymbolWindowForwarder> registeredSymbolWindowForwarder;

void SymbolWindowForwarder::Describe(Fields& fields) { fields(NAMED(retreivalType, symbolWindowDimensions)); }

void SymbolWindowForwarder::ForwardData(const INetworkData& networkData) {
  const INetworkData spinResult = Find(networkData, "SpinResult");
  // Takes a whole reply or just the result inside it.
  const INetworkData result = spinResult ? spinResult : networkData;
  const INetworkData stops = Find(result, "ReelStops", DataType::IntArray);
  if (stops) reelStops = stops.GetIntArrayData();

  bool changed = false;
  bool reelStripsChanged = false;
  if (retreivalType == RetrievalType::Parsed) {
    const INetworkData window = Find(result, "SymbolWindow", DataType::Object);
    if (window) symbolWindow = ExtractSymbolWindow(window);
    changed = bool(window);
  } else {
    // Strips are looked for only in a reply without stops, and in the data as handed in, not
    // within the spin result.
    const INetworkData strips = stops ? nullptr : Find(networkData, "Reels\\Strips", DataType::Object);
    if (strips) reelStrips = ReadSymbolNames(strips);
    reelStripsChanged = bool(strips);
    // New strips meet the last stops here, and new stops the last strips; if they do not fit, the
    // old window stays and nothing is told.
    changed = (stops || strips) && UpdateSymbolWindow_StripBased();
  }
  if (changed) InvokeSymbolWindowChanged(reelStripsChanged);
}

void SymbolWindowForwarder::InvokeSymbolWindowChanged(bool reelStripsChanged) {
  const SymbolNames window = symbolWindow;  // a listener may bring the next one
  SymbolWindowChanged(window, reelStripsChanged);
  DataReceived(window);
}

bool SymbolWindowForwarder::UpdateSymbolWindow_StripBased() {
  // Each reel needs exactly one stop and one strip.
  if (reelStops.empty() || reelStops.size() != reelStrips.size()) return false;
  symbolWindow.assign(reelStops.size(), {});
  // Reels beyond the listed dimensions stay in the window but empty.
  for (size_t reel = 0; reel < std::min(reelStops.size(), symbolWindowDimensions.size()); ++reel) {
    const auto& strip = reelStrips[reel];
    for (int row = 0; row < symbolWindowDimensions[reel] && !strip.empty(); ++row) {
      // The strip is a ring: with five symbols, a stop at 4 and three rows, places 4, 0 and 1
      // show.
      symbolWindow[reel].push_back(strip[(size_t(reelStops[reel]) + row) % strip.size()]);
    }
  }
  return true;
}

}  // namespace Games::Shared
