#pragma once

#include "games/bonuses/overlays/DelayedOverlayControllerAction.h"
#include "games/bonuses/overlays/OverlayControllerWithSmartSounds.h"

// What lies on the three reels that come up for a pick, such as the key that the player looks for.
namespace Games::Shared {

class PickAReelOverlayController : public OverlayControllerWithSmartSounds {};

// A symbol of these reels. What lies on it shows what it is worth as soon as it is there, and leaves with the symbol.
class PickAReelOverlaySymbol : public OverlaySymbol {
 public:
  PickAReelOverlaySymbol() { removeOverlayOnDespawn = true; }
  void Describe(Fields& fields) override;
  void PlaceOverlayOnSymbol(Overlay& overlay, const std::string& overlayName, bool instant, bool slammed) override;

  // Either of them, if the overlay has it.
  std::string overlaySmartSequenceName;
  Ref<Clip> overlaySmartAnimationClip;
};

// Clears the three reels for the next pick.
class PickAReelRemoveOverlaysFromReelsDelay : public DelayedOverlayControllerAction {
 public:
  PickAReelRemoveOverlaysFromReelsDelay() { action = Actions::InstantRemoveOverlaysFromReels; }
};

}  // namespace Games::Shared
