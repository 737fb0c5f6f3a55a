#include "GameLocationManager.h"

namespace Games::Shared {

static const Registered<GameLocationManager> registeredGameLocationManager;

void GameLocationManager::SetGameLocation(const std::string& previous, const std::string& current,
                                          const std::string& next) {
  const GameLocationData location{previous, current, next};
  if (data == location) return;
  data = location;
  OnGameLocationChanged(location);
}

void GameLocationManager::SetGameLocation(const std::string& current, const std::string& next,
                                          bool updatePreviousLocation) {
  const GameLocationData old = data.value_or(GameLocationData());
  SetGameLocation(updatePreviousLocation ? old.CurrentLocation : old.PreviousLocation, current, next);
}

void GameLocationManager::SetNextLocation(const std::string& next, bool updatePreviousLocation) {
  SetGameLocation(data ? data->CurrentLocation : "", next, updatePreviousLocation);
}

void GameLocationManager::MoveToNextLocation() {
  if (data) SetGameLocation(data->CurrentLocation, data->NextLocation, data->NextLocation);
}

bool GameLocationManager::VerifyForwarder(const Forwarder& forwarder) {
  if (!dataForwarder) dataForwarder = forwarder;
  return forwarder && dataForwarder == forwarder;
}

void GameLocationManager::UpdateLocationFromForwarder(const Forwarder& forwarder, const GameLocationData& location) {
  if (!VerifyForwarder(forwarder)) return;
  SetGameLocation(location.PreviousLocation, location.CurrentLocation, location.NextLocation);
}

void GameLocationManager::UpdateNextLocationFromForwarder(const Forwarder& forwarder, const std::string& next) {
  if (VerifyForwarder(forwarder)) SetNextLocation(next, true);
}

}  // namespace Games::Shared
