#include "PowerHitLocationFeatureNameDataForwarder.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "platform/Log.h"

namespace Games::Shared {

using DataForwarderUtility::TextAt;

static const Registered<PowerHitLocationFeatureNameDataForwarder> registeredPowerHitLocationFeatureNameDataForwarder;

void PowerHitLocationFeatureNameDataForwarder::Describe(Fields& fields) {
  FeatureNameDataForwarder::Describe(fields);
  fields(NAMED(powerHitCurrentLocationDataPath, powerHitCurrentNextLocationDataPath, forwardSpinResultLocations,
               powerhitLocationValidators));
}

std::vector<DataForwardingSetting> PowerHitLocationFeatureNameDataForwarder::ForwarderSettings() const {
  auto settings = FeatureNameDataForwarder::ForwarderSettings();
  if (!forwardSpinResultLocations) settings.resize(1);  // how the machine stands
  return settings;
}

bool PowerHitLocationFeatureNameDataForwarder::PowerhitLocationValidator::Validate(const GameLocation& saved) const {
  const auto fits = [](const std::string& valid, const std::string& name) { return valid.empty() || valid == name; };
  return std::ranges::any_of(validGameLocations, [&](const GameLocation& valid) {
    return fits(valid.currentLocation, saved.currentLocation) && fits(valid.nextLocation, saved.nextLocation);
  });
}

static std::string Quote(const PowerHitLocationFeatureNameDataForwarder::GameLocation& location) {
  return "\"" + location.currentLocation + "\" -> \"" + location.nextLocation + "\"";
}

void PowerHitLocationFeatureNameDataForwarder::DeterminePowerHitLocation(const INetworkData& powerHitData,
                                                                         std::string& currentLocation,
                                                                         std::string& nextLocation) {
  const GameLocation server{currentLocation, nextLocation};
  GameLocation saved{TextAt(powerHitData, powerHitCurrentLocationDataPath),
                     TextAt(powerHitData, powerHitCurrentNextLocationDataPath)};
  if (saved.currentLocation.empty() || saved.nextLocation.empty()) {
    return FeatureNameDataForwarder::DeterminePowerHitLocation(powerHitData, currentLocation, nextLocation);
  }
  const auto& validators = powerhitLocationValidators;
  const auto validator = std::find_if(validators.begin(), validators.end(),
                                      [&](const auto& each) { return each.serverLocation == server; });
  if (validator != validators.end() && !validator->Validate(saved)) {
    Platform::Log::Error("Attempting to set game location to " + Quote(saved) + ", but it is not valid for responses " +
                         Quote(server) + ": Clearing Powerhit Data");
    saved = validator->validGameLocations.empty() ? server : validator->validGameLocations.front();
    GameLoadUtility::RunAfterGameReceivesControl(
        {&GameController::Instance()->RequestManager(), &GameLayerRequestManager::SendClearPowerhitRequest});
  }
  currentLocation = saved.currentLocation;
  nextLocation = saved.nextLocation;
}

}  // namespace Games::Shared
