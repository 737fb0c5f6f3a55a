/*
 * Registers the overlay controller, symbol and step, whose code is all in the header.
 */
#include "KvrOverlays.h"

namespace Games::Kavarest_5R {

static const Registered<KvrProgressiveOverlayController> registeredKvrProgressiveOverlayController;
static const Registered<KvrOverlaySymbol> registeredKvrOverlaySymbol;
static const Registered<KvrHideOverlaysDelay> registeredKvrHideOverlaysDelay;

}  // namespace Games::Kavarest_5R
