#pragma once

#include "games/bonuses/overlays/OverlayControllerWithSmartSounds.h"
#include "games/core/steps/Step.h"

// The golden keys.
namespace Games::Kavarest_5R {

using namespace Shared;

class KvrProgressiveOverlayController : public OverlayControllerWithSmartSounds {
 public:
  KvrProgressiveOverlayController() {
    numberOfOverlaysToStartPlayingSounds = 2;
    removeOverlaysOnSpinStart = false;
  }
};

// They leave with their symbols.
class KvrOverlaySymbol : public OverlaySymbol {
 public:
  void OnRemoval() override { RemoveOverlayFromSymbol(true); }
};

// The place in a flow where keys would be taken off the reels. It leaves them where they are.
class KvrHideOverlaysDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(overlayController)); }

  Ref<KvrProgressiveOverlayController> overlayController;

 protected:
  void Perform() override { Finish(); }
};

}  // namespace Games::Kavarest_5R
