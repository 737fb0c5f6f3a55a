#include "DelayedSetNextGameLocation.h"

#include "GameLocationManager.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<DelayedSetNextGameLocation> registeredDelayedSetNextGameLocation;

void DelayedSetNextGameLocation::Describe(Fields& fields) { fields(NAMED(currentLocation, nextLocation)); }

void DelayedSetNextGameLocation::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  const Ref<GameLocationManager> manager = GameLocationManager::Instance();
  if (manager && !nextLocation.empty()) {
    if (currentLocation.empty()) {
      manager->SetNextLocation(nextLocation, false);
    } else {
      manager->SetGameLocation(currentLocation, nextLocation, true);
    }
  }
  InterruptReset(true);
}

void DelayedSetNextGameLocation::InterruptReset(bool callDelayFinished) {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

}  // namespace Games::Shared
