/*
 * Forwards the calls of a feature to the real one, which is looked up by name among the static
 * objects. Starting or loading it also subscribes to its completion, which is passed on to this
 * object's own listeners. While the lookup finds nothing, calls do nothing beyond noting who has
 * control.
 */
#include "CrossSceneFeature.h"

#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<CrossSceneFeature> registeredCrossSceneFeature;

std::vector<std::string> CrossSceneFeature::GetUsedObjectNames() const {
  // The part after the last dot wins even over staticObjectName: "A.B.Wheel" gives "Wheel".
  // Exactly one name comes back in each case, which Feature() relies on when it takes the front.
  const size_t dot = featureName.rfind('.');
  if (dot != featureName.npos) return {featureName.substr(dot + 1)};
  return {staticObjectName.empty() ? featureName : staticObjectName};
}

Ref<IFeature> CrossSceneFeature::Feature() {
  // A failed lookup isn't remembered, so the next call tries again.
  if (!crossSceneFeature) crossSceneFeature = StaticObjectManager::GetObject<IFeature>(GetUsedObjectNames().front());
  return crossSceneFeature;
}

void CrossSceneFeature::TransitionToFeature() {
  const Ref<IFeature> feature = Feature();
  if (!feature) return;
  // LoadOnPowerHit subscribes as well; AddUnique keeps one completion from being reported twice.
  feature->onFeatureComplete.AddUnique(this, &CrossSceneFeature::OnFeatureComplete);
  feature->TransitionToFeature();
}

void CrossSceneFeature::LoadOnPowerHit(const INetworkData& powerhitData) {
  const Ref<IFeature> feature = Feature();
  if (!feature) return;
  feature->onFeatureComplete.AddUnique(this, &CrossSceneFeature::OnFeatureComplete);
  feature->LoadOnPowerHit(powerhitData);
}

void CrossSceneFeature::RunOnPowerHit(const INetworkData& powerhitData) {
  if (const Ref<IFeature> feature = Feature()) feature->RunOnPowerHit(powerhitData);
}

void CrossSceneFeature::OnFeatureComplete(const std::string& completedFeature) {
  if (const Ref<IFeature> feature = Feature()) {
    // Removed before the event is passed on, so that a listener that starts the feature again
    // doesn't lose its new subscription.
    feature->onFeatureComplete.Remove(this, &CrossSceneFeature::OnFeatureComplete);
  }
  onFeatureComplete(completedFeature);
}

void CrossSceneFeature::TakeControl(const std::vector<GameControlReason>& reasons) {
  hasControl = true;
  if (const Ref<IFeature> feature = Feature()) feature->TakeControl(reasons);
}

void CrossSceneFeature::ReleaseControl(GameControlReason reason) {
  hasControl = false;
  if (const Ref<IFeature> feature = Feature()) feature->ReleaseControl(reason);
}

}  // namespace Games::Shared
