/*
 * Two hosts, a scene and a feature, drive a pick presentation through its life: set up before the
 * transition in, started after it, stopped before the transition out, cleaned up at the end. When
 * the presentation tells that all picks are complete, the scene reports its play elements finished
 * and the feature begins to leave. A returning player's data takes a separate path, which restores
 * the picks before the flows show them.
 */
#include "PickBonusHosts.h"

#include "base/commands/play/Machines.h"

namespace Games::Shared {

static const Registered<PickBonusSceneController> registeredPickBonusSceneController;
static const Registered<PickFeatureController> registeredPickFeatureController;

// The scene

void PickBonusSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(featureName, pickPresenation));
  powerHit.Describe(fields);
}

void PickBonusSceneController::ShowScene() {
  SceneControllerBase::ShowScene();
  pickPresenation->Initialize();
  // AddUnique keeps a repeated ShowScene from reporting the end twice.
  pickPresenation->AllPicksComplete.AddUnique(this, &PickBonusSceneController::AllPicksComplete);
}

void PickBonusSceneController::HideScene() {
  pickPresenation->Cleanup();
  pickPresenation->AllPicksComplete.Remove(this, &PickBonusSceneController::AllPicksComplete);
  SceneControllerBase::HideScene();
}

void PickBonusSceneController::OnTransitionInFlowComplete(IDelayElement& step) {
  pickPresenation->StartPresentation();
  SceneControllerBase::OnTransitionInFlowComplete(step);
}

void PickBonusSceneController::PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) {
  pickPresenation->StopPresentation();
  SceneControllerBase::PerformSceneOutro(nextScene, transitionFinished);
}

// It has no extensions to wait for.
void PickBonusSceneController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) InvokeSceneInitiated();
}

void PickBonusSceneController::OnPowerHitGameLoaded(const std::string& powerhitFeature,
                                                    const INetworkData& powerhitData, const INetworkData&) {
  if (!IsHere(powerhitFeature)) return;
  // The buttons must be set up before the data marks some as picked. ShowAsItStood comes last,
  // since its end calls LoadOnPowerHit, which shows those picks.
  pickPresenation->Initialize();
  pickPresenation->HandlePowerHitData(powerhitData);
  powerHit.ShowAsItStood({this, &PickBonusSceneController::OnPowerHitLoadFlowComplete});
}

void PickBonusSceneController::OnPowerHitGameReceivedControl(const std::string& powerhitFeature, const INetworkData&,
                                                             const INetworkData&) {
  if (IsHere(powerhitFeature)) powerHit.GoOn({this, &PickBonusSceneController::OnPowerHitControlFlowComplete});
}

// The feature

void PickFeatureController::Describe(Fields& fields) {
  FeatureBase::Describe(fields);
  fields(NAMED(pickPresentation, OBSOLETE_clearPowerhitOnTransitionComplete));
}

void PickFeatureController::AwaitAllPicks() {
  pickPresentation->AllPicksComplete.AddUnique(this, &PickFeatureController::TransitionOut);
}

void PickFeatureController::TransitionToFeature() {
  // Listens before the transition starts, so that the end of the picks can't be missed.
  AwaitAllPicks();
  pickPresentation->Initialize();
  FeatureBase::TransitionToFeature();
}

void PickFeatureController::TransitionOut() {
  pickPresentation->StopPresentation();
  // This method is itself the listener, so removing it keeps a further completion from starting a
  // second way out.
  pickPresentation->AllPicksComplete.Remove(this, &PickFeatureController::TransitionOut);
  FeatureBase::TransitionOut();
}

void PickFeatureController::OnTransitionOutComplete(IDelayElement& step) {
  // Waits until the transition is over, so that this cleanup doesn't clear the picks while it
  // still runs.
  pickPresentation->Cleanup();
  if (OBSOLETE_clearPowerhitOnTransitionComplete) PowerHitFlows::Forget();
  FeatureBase::OnTransitionOutComplete(step);
}

void PickFeatureController::LoadOnPowerHit(const INetworkData& powerhitData) {
  // A resumed feature needs the listener too, and AddUnique allows both ways in to ask for it.
  AwaitAllPicks();
  pickPresentation->Initialize();
  pickPresentation->HandlePowerHitData(powerhitData);
  FeatureBase::LoadOnPowerHit(powerhitData);
}

}  // namespace Games::Shared
