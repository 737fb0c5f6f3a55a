/*
 * Registers two meters that turn to the last loaded game when enabled.
 */
#include "GameMeters.h"

namespace Games::Shared {

static const Registered<GameOdoRollupMeter> registeredGameOdoRollupMeter;
static const Registered<GameSimpleProgressiveMeter> registeredGameSimpleProgressiveMeter;

}  // namespace Games::Shared
