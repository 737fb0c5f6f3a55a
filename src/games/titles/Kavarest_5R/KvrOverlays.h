#pragma once

#include "games/bonuses/overlays/DelayedOverlayControllerAction.h"
#include "games/bonuses/overlays/OverlayControllerWithSmartSounds.h"

// The golden keys.
namespace Games::Kavarest_5R {

using namespace Shared;

class KvrProgressiveOverlayController : public OverlayControllerWithSmartSounds {};

// They leave with their symbols.
class KvrOverlaySymbol : public OverlaySymbol {
 public:
  KvrOverlaySymbol() { removeOverlayOnDespawn = true; }
};

class KvrHideOverlaysDelay : public DelayedOverlayControllerAction {};

}  // namespace Games::Kavarest_5R
