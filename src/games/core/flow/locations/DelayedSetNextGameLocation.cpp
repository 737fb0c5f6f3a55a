#include "DelayedSetNextGameLocation.h"

#include "GameLocationManager.h"
#include "games/core/flow/GameController.h"

namespace Games::Shared {

static const Registered<DelayedSetNextGameLocation> registeredDelayedSetNextGameLocation;

void DelayedSetNextGameLocation::Describe(Fields& fields) {
  fields(NAMED(currentLocation, nextLocation, yieldsToServer));
}

void DelayedSetNextGameLocation::Perform() {
  const Ref<GameLocationManager> manager = GameLocationManager::Instance();
  const auto place = manager ? manager->Data() : std::nullopt;
  const bool isSent = yieldsToServer && place && place->NextLocation != place->CurrentLocation;
  if (manager && !nextLocation.empty() && !isSent) {
    if (currentLocation.empty()) {
      manager->SetNextLocation(nextLocation, false);
    } else {
      manager->SetGameLocation(currentLocation, nextLocation, true);
    }
  }
  const auto game = GameController::Instance();
  if (!manager && yieldsToServer && game) game->LeadOn(nextLocation);
  Finish();
}

}  // namespace Games::Shared
