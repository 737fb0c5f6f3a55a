#include "FeatureNameDataForwarder.h"

#include "GameLocationManager.h"
#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<FeatureNameDataForwarder> registeredFeatureNameDataForwarder;

void FeatureNameDataForwarder::Describe(Fields& fields) { fields(NAMED(defaultFeature, parseSceneName, resumedWays)); }

std::vector<DataForwardingSetting> FeatureNameDataForwarder::ForwarderSettings() const {
  using namespace ServerCommands;
  return {{GetMachineInfo, ""}, {GetSpinResult, ""}, {GetCheatSpinResult, ""}};
}

void FeatureNameDataForwarder::OnStarted() {
  GameLocationManager::OnGameLocationChanged.Add(this, &FeatureNameDataForwarder::OnGameLocationChanged);
}

static bool IsInThisGame(const std::string& location) {
  const Ref<GameController> game = GameController::Instance();
  return !game || !game->loadedScenesManager || game->loadedScenesManager->Knows(location);
}

std::string FeatureNameDataForwarder::PlaceIn(const INetworkData& spin, const char* field) const {
  return TextAt(spin, std::string(field) + (parseSceneName ? "\\Scene" : "\\Game"));
}

void FeatureNameDataForwarder::ForwardData(const INetworkData& message) {
  const Ref<GameLocationManager> manager = GameLocationManager::Instance();
  const INetworkData lastSpin = Find(message, "data\\lastSpin");
  const INetworkData spin = lastSpin ? lastSpin : Find(message, "data\\spinResult");
  GameLocationData location{defaultFeature, defaultFeature, defaultFeature};
  if (spin) {
    // The server may know places that this version of the game does not have. What is played there, the player sees
    // where he is.
    const std::string here = data ? data->CurrentLocation : defaultFeature;
    const auto exists = [&](const std::string& place) { return IsInThisGame(place) || !IsInThisGame(here); };
    std::string current = PlaceIn(spin, "Location");
    std::string next = PlaceIn(spin, "NextLocation");
    if (current.empty()) current = here;
    if (next.empty()) next = current;
    const bool opens = TextAt(message, "command") == ServerCommands::GetMachineInfo;
    // The last spin of a server may still lead into a bonus that the player has seen to its end.
    const bool isSeen =
        opens && Integration::ValueOr(Find(message, "data\\wasPresentationCompleteCalled", DataType::Bool), false);
    const auto isOver = [&](const ResumedWay& way) { return way.isSettled && way.from == current && way.to == next; };
    if (isSeen && std::ranges::any_of(resumedWays, isOver)) next = current;
    const std::string played = current, leadsTo = next;
    // It depends on what the server calls its places, such as "HoldAndRespin" after "Base".
    if (opens) DeterminePowerHitLocation(Find(message, "data\\machineInfo\\PowerHitData"), current, next);
    // What was saved is no word of the server.
    const auto isLacking = [&](const std::string& place) {
      return (place == played || place == leadsTo) && !exists(place);
    };
    const std::string stays = exists(played) ? played : here;
    if (isLacking(next)) {
      Platform::Log::Warning("The game has no scene for " + next + " among its \"scenesToLoad\".");
      next = isLacking(current) ? stays : current;
    }
    if (isLacking(current)) current = stays;
    location.PreviousLocation = opens ? played : current;
    if (manager && manager->Data()) return manager->UpdateNextLocationFromForwarder(this, next);
    location.CurrentLocation = current;
    location.NextLocation = next;
  }
  OnGameLocationChanged(location);
  if (manager) manager->UpdateLocationFromForwarder(this, location);
}

void FeatureNameDataForwarder::DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                                         std::string& nextLocation) {
  if (!powerHitData) currentLocation = nextLocation;
  const auto way = std::ranges::find_if(
      resumedWays, [&](const ResumedWay& each) { return each.from == currentLocation && each.to == nextLocation; });
  if (way != resumedWays.end()) currentLocation = way->opensIn;
}

void FeatureNameDataForwarder::OnGameLocationChanged(const GameLocationData& location) {
  if (data == location) return;
  data = location;
  DataReceived(location);
}

}  // namespace Games::Shared
