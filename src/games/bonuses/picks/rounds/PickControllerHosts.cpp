/*
 * Plays a pick controller from start to end for two kinds of host, a scene and a feature inside
 * another scene. Both begin in the same order: Cleanup, subscribe to OnPresentationComplete,
 * Initialize, Play. When the controller reports its end, the scene asks for its outro and the
 * feature calls onFeatureComplete. For a player who comes back, both only subscribe, since a
 * Cleanup would wipe the restored picks.
 */
#include "PickControllerHosts.h"

#include "games/core/flow/locations/GameLocationManager.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<PickControllerScene> registeredPickControllerScene;
static const Registered<PickFeatureController_Gen2> registeredPickFeatureController_Gen2;

// The scene

void PickControllerScene::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(pickController, cleanupTime));
}

// Clips that put things back need a scene that is seen. Something still covers this one.
void PickControllerScene::EnterSceneMidTransition() {
  pickController->Cleanup();
  SceneControllerBase::EnterSceneMidTransition();
}

// A player who comes back is taken up by the forwarder.
void PickControllerScene::TakeControl(const std::vector<GameControlReason>& reasons) {
  SceneControllerBase::TakeControl(reasons);
  const auto isAmong = [&](GameControlReason reason) { return std::count(reasons.begin(), reasons.end(), reason) > 0; };
  const bool begins = isAmong(GameControlReason::Transition);
  // Control taken for another reason neither starts a pick nor subscribes.
  if (!begins && !isAmong(GameControlReason::InitialLoad)) return;
  if (begins) pickController->Cleanup();
  // The scene may take control again without having released it for a transition. A second
  // subscription would then handle the end of the pick twice.
  pickController->OnPresentationComplete.AddUnique(this, &PickControllerScene::PickPresentationComplete);
  if (!begins) return;
  pickController->Initialize();
  pickController->Play();
}

void PickControllerScene::ReleaseControl(GameControlReason reason) {
  SceneControllerBase::ReleaseControl(reason);
  // Control lost for another reason keeps the subscription, so the end of a pick is still heard.
  if (reason != GameControlReason::Transition) return;
  pickController->OnPresentationComplete.Remove(this, &PickControllerScene::PickPresentationComplete);
  if (cleanupTime == CleanupTime::TransitionStart) pickController->Cleanup();
}

void PickControllerScene::HideScene() {
  if (cleanupTime == CleanupTime::OnDisable) pickController->Cleanup();
  SceneControllerBase::HideScene();
}

void PickControllerScene::PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) {
  performOutroCalled = true;
  SceneControllerBase::PerformSceneOutro(nextScene, transitionFinished);
}

void PickControllerScene::PickPresentationComplete(IPickController&) {
  // PerformSceneOutro sets this during the call below. It is cleared first because an earlier
  // outro leaves it true, which would hide that none has begun this time.
  performOutroCalled = false;
  InvokeAllPlayElementsFinished();
  // A scene that had lost control with the line is not asked to release it on the way out.
  if (performOutroCalled) {
    return pickController->OnPresentationComplete.Remove(this, &PickControllerScene::PickPresentationComplete);
  }
  std::string text = "InvokeAllPlayElementsFinished was called, but the outro was not started.";
  if (const auto locations = GameLocationManager::Instance()) {
    // Without location data both names are empty, and the error is logged all the same.
    const GameLocationData place = locations->Data().value_or(GameLocationData());
    text += " Current Location: " + place.CurrentLocation + " Next Location: " + place.NextLocation;
  }
  Platform::Log::Error(text);
}

// The feature

void PickFeatureController_Gen2::TransitionToFeature() {
  pickController->Cleanup();
  pickController->OnPresentationComplete.AddUnique(this, &PickFeatureController_Gen2::PickPresentationComplete);
  pickController->Initialize();
  pickController->Play();
}

void PickFeatureController_Gen2::LoadOnPowerHit(const INetworkData&) {
  pickController->OnPresentationComplete.AddUnique(this, &PickFeatureController_Gen2::PickPresentationComplete);
}

void PickFeatureController_Gen2::PickPresentationComplete(IPickController& controller) {
  // Removed before onFeatureComplete, so that a listener who starts the feature again doesn't lose
  // the new subscription.
  controller.OnPresentationComplete.Remove(this, &PickFeatureController_Gen2::PickPresentationComplete);
  onFeatureComplete(std::string(featureName));
}

}  // namespace Games::Shared
