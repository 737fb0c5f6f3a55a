#include "ReelsceneControllerWithFeatures.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/flow/GameController.h"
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

bool ReelsceneControllerWithFeatures::AllowGameExit() const {
  return ReelSceneController::AllowGameExit() && !CurrentFeature() && !NextFeature();
}

// A bonus in another scene may lead to a feature of this one, and so may the spin before the game was closed.
void ReelsceneControllerWithFeatures::TakeControl(const std::vector<GameControlReason>& reasons) {
  const auto has = [&](GameControlReason reason) { return std::ranges::count(reasons, reason) > 0; };
  const bool opens = has(GameControlReason::InitialLoad);
  const bool hasJustCome = opens || has(GameControlReason::Transition);
  const bool goesOn = hasJustCome && !intermediarySceneHelper && !CurrentFeature() && NextFeature();
  const bool usually = std::exchange(disablePopups, disablePopups || goesOn);
  ReelSceneController::TakeControl(reasons);
  disablePopups = usually;
  if (!goesOn) return;
  ICabinetManager::Instance()->DisableDash();
  if (!opens) return StartNextFeature();
  // What the game has saved is told first. It is not of this feature, which would take it up beside its own beginning.
  GameLoadUtility::RunAfterGameReceivesControl({this, &ReelsceneControllerWithFeatures::GoOnAfterOpening});
}

void ReelsceneControllerWithFeatures::GoOnAfterOpening() {
  if (CurrentFeature() || !NextFeature()) return;
  GameController::Instance()->TransitionToNextLocation();  // brings the scenes that it needs
  StartNextFeature();
}

void ReelsceneControllerWithFeatures::StartNextFeature() {
  ICasinoManager::Instance()->AllowPopups(false, false);  // they would cover what it shows
  featureController->TransitionToNextFeature();
}

void ReelsceneControllerWithFeatures::PostSpinDelayFinished(IDelayElement& step) {
  if (NextFeature() == CurrentFeature()) return ReelSceneController::PostSpinDelayFinished(step);
  playCurrentlyExecuting = false;
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(false);
  InvokeAllPlayElementsFinished();
  StartNextFeature();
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
