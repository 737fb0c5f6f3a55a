/*
 * Registers the overlay components of the pick reels, and starts the animation of an overlay as
 * soon as the base class has placed it on its symbol.
 */
#include "PickAReelOverlays.h"

namespace Games::Shared {

static const Registered<PickAReelOverlayController> registeredPickAReelOverlayController;
static const Registered<PickAReelOverlaySymbol> registeredPickAReelOverlaySymbol;
static const Registered<PickAReelRemoveOverlaysFromReelsDelay> registeredPickAReelRemoveOverlaysFromReelsDelay;

void PickAReelOverlaySymbol::Describe(Fields& fields) {
  OverlaySymbol::Describe(fields);
  fields(NAMED(overlaySmartSequenceName, overlaySmartAnimationClip));
}

void PickAReelOverlaySymbol::PlaceOverlayOnSymbol(Overlay& overlay, const std::string& overlayName, bool instant,
                                                  bool slammed) {
  OverlaySymbol::PlaceOverlayOnSymbol(overlay, overlayName, instant, slammed);
  const auto sequences = overlay.Owner().GetBelow<SpriteSequencePlayer>();
  if (sequences && !overlaySmartSequenceName.empty()) sequences->Play(overlaySmartSequenceName);
  // The clip does not replace the sequence: when both are set and the overlay has players for
  // both, both play.
  if (!overlaySmartAnimationClip) return;
  for (ClipPlayer* player : overlay.Owner().AllBelow<ClipPlayer>()) {
    // The first player that has a state of that name plays the clip, and the search ends there;
    // players without it are passed over.
    if (!player->State(overlaySmartAnimationClip->name)) continue;
    player->Play(overlaySmartAnimationClip->name);
    return;
  }
}

}  // namespace Games::Shared
