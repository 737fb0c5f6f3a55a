#include "ReelsceneControllerWithFeatures.h"

#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<ReelsceneControllerWithFeatures> registeredReelsceneControllerWithFeatures;

void ReelsceneControllerWithFeatures::Describe(Fields& fields) {
  ReelSceneController::Describe(fields);
  fields(NAMED(featureController, featureCompleteFlows, doNotUse, startWinCycleAfterFeature));
}

void ReelsceneControllerWithFeatures::OnStarted() {
  if (featureController) {
    featureController->AllFeaturesComplete.Add(this, &ReelsceneControllerWithFeatures::FeaturesComplete);
  }
  ReelSceneController::OnStarted();
}

bool ReelsceneControllerWithFeatures::PerformPlay() {
  const Ref<IFeature> feature = CurrentFeature();
  if (!feature) return ReelSceneController::PerformPlay();
  const auto playable = feature.As<IPlayableFeature>();
  return playable && playable->PerformPlay();
}

bool ReelsceneControllerWithFeatures::Slam() {
  const Ref<IFeature> feature = CurrentFeature();
  if (!feature) return ReelSceneController::Slam();
  const auto playable = feature.As<IPlayableFeature>();
  return playable && playable->Slam();
}

// A spin may win two bonuses: one in another scene, and then one here. No popup and no spin comes between them.
void ReelsceneControllerWithFeatures::TakeControl(const std::vector<GameControlReason>& reasons) {
  const bool comesBack = std::ranges::count(reasons, GameControlReason::Transition) > 0;
  const bool goesOn = comesBack && !CurrentFeature() && !intermediarySceneHelper;  // that would see to it
  const Ref<IFeature> next = goesOn ? NextFeature() : nullptr;
  const bool usualPopups = std::exchange(disablePopups, disablePopups || next);
  const bool usualDash = std::exchange(disableDash, disableDash || next);
  ReelSceneController::TakeControl(reasons);
  disablePopups = usualPopups;
  disableDash = usualDash;
  if (next) featureController->TransitionToNextFeature();
}

bool ReelsceneControllerWithFeatures::AllowGameExit() const {
  return ReelSceneController::AllowGameExit() && !CurrentFeature() && !NextFeature();
}

void ReelsceneControllerWithFeatures::PostSpinDelayFinished(IDelayElement& step) {
  if (NextFeature() == CurrentFeature()) return ReelSceneController::PostSpinDelayFinished(step);
  playCurrentlyExecuting = false;
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(false);
  InvokeAllPlayElementsFinished();
  ICasinoManager::Instance()->AllowPopups(false, false);  // they would cover what it shows
  featureController->TransitionToNextFeature();
}

void ReelsceneControllerWithFeatures::FeaturesComplete(const std::string& lastFeature) {
  playCurrentlyExecuting = true;  // until the player is back from it
  const auto listed = std::find_if(featureCompleteFlows.begin(), featureCompleteFlows.end(),
                                   [&](const auto& flow) { return flow.featureName == lastFeature; });
  const DelayObject& flow = listed == featureCompleteFlows.end() ? doNotUse : listed->featureCompleteFlow;
  flow->PerformDelayAction({this, &ReelsceneControllerWithFeatures::FeaturesCompleteFlowFinished});
}

void ReelsceneControllerWithFeatures::FeaturesCompleteFlowFinished(IDelayElement&) {
  playCurrentlyExecuting = false;
  InvokeAllPlayElementsFinished();
  if (featureNameForwarder && !IsHere(featureNameForwarder->NextLocation())) return;
  ICasinoManager::Instance()->AllowPopups(!DisablePopups(), false);
  if (IsHere("Base") || IsHere("BaseGame")) ICasinoManager::Instance()->ShowProgressivePanel(std::nullopt);
  if (startWinCycleAfterFeature) StartWinCycle();
  // The flow may have given the dash back before its end, when auto-play could not spin yet.
  if (!startAutoPlay) ICabinetManager::Instance()->SetGameControlledAutoPlay(std::nullopt, true);
}

}  // namespace Games::Shared
