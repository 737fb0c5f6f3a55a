/*
 * Leads a game from one feature to the next. TransitionToNextFeature makes nextFeature the current
 * one, takes control from the old and gives it to the new, or reports that all are complete when
 * none follows. After a power hit the current feature is instead found by name, loaded, and later
 * told to run.
 */
#include "FeatureController.h"

#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::Shared {

static const Registered<FeatureController> registeredFeatureController;

void FeatureController::Describe(Fields& fields) { fields(NAMED(featureNameDataForwarder, features)); }

void FeatureController::OnCreated() {
  if (featureNameDataForwarder) {
    featureNameDataForwarder->DataReceived.Add(this, &FeatureController::OnFeatureNameReceived);
  }
  for (const Ref<IFeature>& feature : features) {
    if (feature) feature->onFeatureComplete.Add(this, &FeatureController::OnFeatureComplete);
  }
}

Ref<IFeature> FeatureController::Find(const std::string& featureName) const {
  const auto found = std::find_if(features.begin(), features.end(), [&](const Ref<IFeature>& feature) {
    // Empty entries are skipped, and of two features with the same name the first is found.
    return feature && feature->FeatureName() == featureName;
  });
  return found == features.end() ? nullptr : *found;
}

bool FeatureController::TransitionToNextFeature() {
  // Also the case when both are empty: false tells the caller that nothing has changed.
  if (nextFeature == currentFeature) return false;
  // The members are settled before anything is called, and begun holds its own reference, so a
  // call below that changes nextFeature can't switch features halfway.
  const Ref<IFeature> ended = std::exchange(currentFeature, nextFeature);
  const Ref<IFeature> begun = nextFeature;
  if (ended) ended->ReleaseControl(GameControlReason::Transition);
  if (!begun) {
    AllFeaturesComplete(ended ? ended->FeatureName() : "");
    return true;
  }
  // After a spin the scenes that it needs have come already, but not after another feature.
  if (const auto game = GameController::Instance(); game && ended) game->TransitionToNextLocation();
  // Control comes before TransitionToFeature, so the feature already has it when its first flow
  // starts.
  begun->TakeControl({GameControlReason::Transition});
  if (const auto locations = GameLocationManager::Instance()) locations->MoveToNextLocation();
  begun->TransitionToFeature();
  return true;
}

void FeatureController::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                                             const INetworkData&) {
  const Ref<IFeature> feature = Find(featureName);
  if (!feature) return;
  // RunOnPowerHit later goes to this feature without another search; an unknown name leaves
  // currentFeature as it was.
  currentFeature = feature;
  feature->LoadOnPowerHit(powerhitData);
}

void FeatureController::OnPowerHitGameReceivedControl(const std::string&, const INetworkData& powerhitData,
                                                      const INetworkData&) {
  if (currentFeature) currentFeature->RunOnPowerHit(powerhitData);
}

}  // namespace Games::Shared
