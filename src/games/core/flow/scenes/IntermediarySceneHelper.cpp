#include "IntermediarySceneHelper.h"

#include "engine/Contains.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::Shared {

static const Registered<IntermediarySceneHelper> registeredIntermediarySceneHelper;

void IntermediarySceneHelper::Describe(Fields& fields) {
  fields(NAMED(sceneAssociatedGameName, bonusGameNames, featureController, allowPopupsInTransition, featureGameNames,
               betweenFeatureFlows));
}

void IntermediarySceneHelper::UpdateData(const ForwarderData& data) {
  nextLocationName = data.FetchData<std::string>("Game").value_or(nextLocationName);
}

bool IntermediarySceneHelper::IntermediaryLocation() const {
  const auto locations = GameLocationManager::Instance();
  if (locations && locations->Data() && locations->Data()->CurrentLocation == nextLocationName) return false;
  return Contains(bonusGameNames, nextLocationName) ||
         (featureController && Contains(featureGameNames, nextLocationName));
}

bool IntermediarySceneHelper::TransitionToNextLocation() {
  if (!IntermediaryLocation()) return false;
  const std::string next = nextLocationName;
  const auto setLocation = [&] {
    const auto locations = GameLocationManager::Instance();
    if (locations) locations->SetGameLocation(sceneAssociatedGameName, next, true);
  };
  if (Contains(bonusGameNames, next)) {
    setLocation();
    GameController::Instance()->TransitionToNextLocation();
  }
  if (featureController && Contains(featureGameNames, next)) {
    setLocation();
    DelayObject between;
    for (const BetweenFeatureFlow& flow : betweenFeatureFlows) {
      if (flow.toFeature.empty() || flow.toFeature == next) between = flow.betweenFeatureDelay;
    }
    between->PerformDelayAction({this, &IntermediarySceneHelper::BetweenFlowFinished});
  }
  return true;
}

void IntermediarySceneHelper::TransitionToNextFeature() { featureController->TransitionToNextFeature(); }

}  // namespace Games::Shared
