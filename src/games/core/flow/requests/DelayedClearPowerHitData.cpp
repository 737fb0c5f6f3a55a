#include "DelayedClearPowerHitData.h"

#include "games/core/flow/GameController.h"

namespace Games::Shared {

static const Registered<DelayedClearPowerHitData> registeredDelayedClearPowerHitData;

void DelayedClearPowerHitData::Perform() {
  GameController::Instance()->RequestManager().SendClearPowerhitRequest();
  Finish();
}

}  // namespace Games::Shared
