#include "FeatureOnSpinSceneController.h"

#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;

static const Registered<FeatureOnSpinSceneController> registeredFeatureOnSpinSceneController;
static const Registered<FeatureCompleteDelay> registeredFeatureCompleteDelay;

void FeatureOnSpinSceneController::Describe(Fields& fields) {
  ReelSceneController::Describe(fields);
  fields("featureInitiatedConditionMono", featureInitiatedCondition);
  fields("inFeatureConditionMono", inFeatureCondition);
  fields(NAMED(feature, associatedFeatureName, waitForPostFeaturePopup));
}

void FeatureOnSpinSceneController::OnCreated() {
  ReelSceneController::OnCreated();
  if (feature) feature->onFeatureComplete.Add(this, &FeatureOnSpinSceneController::OnFeatureComplete);
}

bool FeatureOnSpinSceneController::AwaitsPlay() const {
  return !(inFeatureCondition && inFeatureCondition->Passes()) && ReelSceneController::AwaitsPlay();
}

bool FeatureOnSpinSceneController::PerformPlay() { return AwaitsPlay() && ReelSceneController::PerformPlay(); }

void FeatureOnSpinSceneController::PostSpinDelayFinished(IDelayElement& step) {
  if (!feature || !featureInitiatedCondition || !featureInitiatedCondition->Passes()) {
    return ReelSceneController::PostSpinDelayFinished(step);
  }
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(false);
  feature->TransitionToFeature();
}

void FeatureOnSpinSceneController::OnFeatureComplete(const std::string&) {
  playCurrentlyExecuting = false;  // the spin ends with what it has opened
  InvokeAllPlayElementsFinished();
  if (featureNameForwarder && !IsHere(featureNameForwarder->NextLocation())) return;
  const auto casino = ICasinoManager::Instance();
  if (!waitForPostFeaturePopup || !(casino->PopupQueued() || casino->PopupActive())) {
    return StartWinCycle();
  }
  casino->PopupQueueFinishedEvent.AddUnique(this, &FeatureOnSpinSceneController::OnPostFeaturePopupComplete);
  casino->AllowPopups(true, false);
}

void FeatureOnSpinSceneController::OnPostFeaturePopupComplete() {
  ICasinoManager::Instance()->PopupQueueFinishedEvent.Remove(this,
                                                             &FeatureOnSpinSceneController::OnPostFeaturePopupComplete);
  StartWinCycle();
}

void FeatureOnSpinSceneController::OnPowerHitGameLoaded(const std::string& resumedFeature,
                                                        const INetworkData& powerhitData, const INetworkData&) {
  if (feature && resumedFeature == associatedFeatureName) feature->LoadOnPowerHit(powerhitData);
}

void FeatureOnSpinSceneController::OnPowerHitGameReceivedControl(const std::string& resumedFeature,
                                                                 const INetworkData& powerhitData,
                                                                 const INetworkData&) {
  if (feature && resumedFeature == associatedFeatureName) feature->RunOnPowerHit(powerhitData);
}

void FeatureCompleteDelay::OnStarted() {
  if (featureController) featureController->AllFeaturesComplete.Add(this, &FeatureCompleteDelay::AllFeaturesComplete);
}

}  // namespace Games::Shared
