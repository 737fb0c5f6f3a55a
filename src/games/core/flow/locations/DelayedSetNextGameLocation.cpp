#include "DelayedSetNextGameLocation.h"

#include "GameLocationManager.h"

namespace Games::Shared {

static const Registered<DelayedSetNextGameLocation> registeredDelayedSetNextGameLocation;

void DelayedSetNextGameLocation::Describe(Fields& fields) { fields(NAMED(currentLocation, nextLocation)); }

void DelayedSetNextGameLocation::Perform() {
  const Ref<GameLocationManager> manager = GameLocationManager::Instance();
  if (manager && !nextLocation.empty()) {
    if (currentLocation.empty()) {
      manager->SetNextLocation(nextLocation, false);
    } else {
      manager->SetGameLocation(currentLocation, nextLocation, true);
    }
  }
  Finish();
}

}  // namespace Games::Shared
