/*
 * Registers the choice controller, which adds nothing to its base class.
 */
#include "KalVenorPickController.h"

namespace Games::KlVnr_5R {

static const Registered<KalVenorPickController> registeredKalVenorPickController;

}  // namespace Games::KlVnr_5R
