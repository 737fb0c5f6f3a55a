#pragma once

#include "OverlayController.h"

namespace Games::Shared {

// Puts another symbol where one stands, as when a wild fills its reel. What lies on the old one lies on the new one.
inline void ReplaceSymbol(IReelContainer& reels, const Ref<OverlayController>& overlays, int reelIndex, int row,
                          const std::string& symbolName) {
  const Ref<Reel> reel = reels.Reel(reelIndex).As<Reel>();
  const Ref<Symbol> symbol = reel ? reel->GetSymbol(row) : nullptr;
  if (!reel || (symbol && symbol->symbolName == symbolName)) return;
  auto carrier = symbol ? symbol->GetSubSymbol<OverlaySymbol>() : nullptr;
  if (symbol && !carrier) carrier = symbol->Get<OverlaySymbol>();
  const bool carries = overlays && carrier && carrier->HasOverlay();
  const std::string overlay = carries ? carrier->OverlayObject()->OverlayName() : "";
  if (carries) overlays->RemoveOverlayFromSymbol(reelIndex, row, true);
  reel->SpawnSymbol(row, symbolName);
  if (carries) overlays->PlaceOverlayOnReel(reelIndex, row, overlay, true, true);
}

}  // namespace Games::Shared
