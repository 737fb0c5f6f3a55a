/*
 * Keeps the named overlays of one symbol in a list and tells each when it comes and goes. Placing
 * adds an entry or swaps the one of the same name, while removal empties the whole list at once.
 */
#include "OverlaySymbol.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<OverlaySymbol> registeredOverlaySymbol;

auto OverlaySymbol::Find(const std::string& overlayName) const -> Overlays::const_iterator {
  return std::find_if(overlayObjects.begin(), overlayObjects.end(),
                      [&](const auto& each) { return each.first == overlayName; });
}

void OverlaySymbol::PlaceOverlayOnSymbol(Overlay& overlay, const std::string& overlayName, bool instant, bool slammed) {
  const auto before = Find(overlayName);
  if (before == overlayObjects.end()) {
    overlayObjects.emplace_back(overlayName, &overlay);
  } else {
    Platform::Log::Warning(
        "WARNING - Overlay " + overlayName +
        " already placed on this symbol.  Original overlay forcibly removed before placing new one.");
    // The slot is swapped in place, so the name keeps its rank for OverlayObject(), and the old
    // overlay is out of the list before its OnRemoval runs.
    const auto old = std::exchange(overlayObjects[before - overlayObjects.begin()].second, &overlay);
    if (old) old->OnRemoval(true);
  }
  overlay.OnSpawn(Owner(), overlayName, instant, slammed);
}

void OverlaySymbol::RemoveOverlayFromSymbol(bool instant) {
  // The list is empty before the first OnRemoval runs, so HasOverlay() is false by then.
  for (const auto& [name, overlay] : std::exchange(overlayObjects, {})) {
    if (overlay) overlay->OnRemoval(instant);
  }
}

void OverlaySymbol::OnRemoval() {
  if (removeOverlayOnDespawn) RemoveOverlayFromSymbol(false);
}

Ref<SpriteSequencePlayer> OverlaySymbol::GetSpriteSequencePlayer() const {
  for (const auto& [name, overlay] : overlayObjects) {
    if (overlay && overlay->GetSpriteSequencePlayer()) return overlay->GetSpriteSequencePlayer();
  }
  return nullptr;
}

}  // namespace Games::Shared
