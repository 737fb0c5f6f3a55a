/*
 * Settles which location the game is in and which comes next when the wheel is involved, as its
 * name may come with or without the part of the game that won it. The forwarders correct the pair
 * of names taken from the data, each leaving what it does not know to its base class. The scene
 * helper completes the name for its own scene and then moves the player on.
 */
#include "ZenKoraLocations.h"

#include "games/core/flow/GameController.h"

namespace Games::ZnKra_5R {

static const Registered<ZenKoraFeatureNameDataForwarder> registeredZenKoraFeatureNameDataForwarder;
static const Registered<ZenKoraModuleFeatureNameDataForwarder> registeredZenKoraModuleFeatureNameDataForwarder;
static const Registered<ZenKoraIntermediarySceneHelper> registeredZenKoraIntermediarySceneHelper;

static constexpr char wheel[] = "WheelBonus";

void ZenKoraFeatureNameDataForwarder::DeterminePowerHitLocation(const INetworkData& powerHitData,
                                                                std::string& currentLocation,
                                                                std::string& nextLocation) {
  // Both names become the same, so the game counts as being at the wheel already and not on the
  // way to it.
  if (nextLocation == "FreeGames.WheelBonus") {
    currentLocation = nextLocation;
  } else {
    FeatureNameDataForwarder::DeterminePowerHitLocation(powerHitData, currentLocation, nextLocation);
  }
}

void ZenKoraModuleFeatureNameDataForwarder::Describe(Fields& fields) {
  ZenKoraFeatureNameDataForwarder::Describe(fields);
  fields(NAMED(moduleName));
}

void ZenKoraModuleFeatureNameDataForwarder::DeterminePowerHitLocation(const INetworkData& powerHitData,
                                                                      std::string& currentLocation,
                                                                      std::string& nextLocation) {
  // Applies only without power hit data and when the name is exactly "WheelBonus". A name that
  // already has a prefix goes on to the base class.
  if (!powerHitData && currentLocation == moduleName && nextLocation == wheel) {
    currentLocation = nextLocation = "Base.WheelBonus";
  } else {
    ZenKoraFeatureNameDataForwarder::DeterminePowerHitLocation(powerHitData, currentLocation, nextLocation);
  }
}

void ZenKoraIntermediarySceneHelper::UpdateData(const ForwarderData& data) {
  IntermediarySceneHelper::UpdateData(data);
  const std::string prefix = sceneAssociatedGameName + ".";
  const bool isWheel = nextLocationName.find(wheel) != std::string::npos;
  // With "FreeGames" as the scene's game, "WheelBonus" becomes "FreeGames.WheelBonus". A name that
  // begins with the prefix stays, or it would get it twice.
  if (isWheel && !nextLocationName.starts_with(prefix)) nextLocationName = prefix + nextLocationName;
}

bool ZenKoraIntermediarySceneHelper::IntermediaryLocation() const {
  const Ref<IFeature> here = featureController ? featureController->CurrentFeature() : nullptr;
  // Whoever is already in the next feature needs no passing on, whatever the base class would say.
  if (here && here->FeatureName().find(nextLocationName) != std::string::npos) return false;
  return IntermediarySceneHelper::IntermediaryLocation();
}

void ZenKoraIntermediarySceneHelper::TransitionToNextFeature() {
  GameController::Instance()->TransitionToNextLocation();
  IntermediarySceneHelper::TransitionToNextFeature();
}

// The callback comes in the same call, so the flow does not wait for the transition to be over.
void ZenKoraIntermediarySceneHelper::PerformDelayAction(const DelayCallback& delayFinished) {
  TransitionToNextFeature();
  delayFinished(*this);
}

}  // namespace Games::ZnKra_5R
