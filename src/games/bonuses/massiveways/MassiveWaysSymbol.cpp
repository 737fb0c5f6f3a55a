/*
 * Keeps the row count of the reel in each symbol and, when it changes, performs the step that
 * belongs to it; a sizing step can then read the count back and scale the parts.
 */
#include "MassiveWaysSymbol.h"

namespace Games::Shared {

static const Registered<MassiveWaysSymbol> registeredMassiveWaysSymbol;
static const Registered<MassiveWaysSymbolSize> registeredMassiveWaysSymbolSize;

void MassiveWaysSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(onSpawnDelays));
}

void MassiveWaysSymbol::OnSpawn(int reelHeight) {
  OnSpawn();
  SetReelHeight(reelHeight);
}

void MassiveWaysSymbol::SetReelHeight(int reelHeight) {
  height = reelHeight;
  // The height is kept even when no step belongs to it.
  if (height < 1 || height > static_cast<int>(onSpawnDelays.size())) return;
  onSpawnDelays[static_cast<size_t>(height - 1)]->PerformDelayAction({});
}

void MassiveWaysSymbolSize::Perform() {
  for (const Part& part : parts) {
    if (!symbol || !part.object || part.scales.empty()) continue;
    const int last = static_cast<int>(part.scales.size()) - 1;
    // Five scales and a height of 7 give index 4; a height of 0 gives index 0.
    part.object->localScale = part.scales[static_cast<size_t>(std::clamp(symbol->ReelHeight() - 1, 0, last))];
  }
  Finish();
}

}  // namespace Games::Shared
