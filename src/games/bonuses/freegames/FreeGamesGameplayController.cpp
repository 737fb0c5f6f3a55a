#include "FreeGamesGameplayController.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

static const Registered<FreeGamesGameplayController> registeredFreeGamesGameplayController;

void FreeGamesGameplayController::Describe(Fields& fields) {
  fields(NAMED(featureName, reelController, freeGamesDataForwarder, transitionInFlow, transitionOutFlow, preSpinFlow,
               postSpinFlow, summaryFlow, slamDetector, setFeatureStarted, currentSceneFreeGamesCondition,
               sendExpectedGameData));
  powerHit.Describe(fields, "powerhitLoadedFlow, powerhitControlFlow");
}

void FreeGamesGameplayController::OnStarted() {
  if (!freeGamesDataForwarder) return;
  freeGamesData = freeGamesDataForwarder->CurrentData();  // the reply may have been there before
  freeGamesDataForwarder->DataReceived.Add(this, &FreeGamesGameplayController::OnFreeGamesDataReceived);
}

// The way in

void FreeGamesGameplayController::TransitionToFeature() {
  GameLoadUtility::RunAfterGameReceivesControl({this, &FreeGamesGameplayController::StartFeature});
}

void FreeGamesGameplayController::LoadOnPowerHit(const INetworkData&) {
  isPowerHit = true;
  powerHit.ShowAsItStood();
}

void FreeGamesGameplayController::RunOnPowerHit(const INetworkData&) {
  powerHit.GoOn({this, &FreeGamesGameplayController::PowerHitControlFlowComplete});
}

void FreeGamesGameplayController::PowerHitControlFlowComplete(IDelayElement&) {
  StartFeature();
  isPowerHit = false;
}

void FreeGamesGameplayController::SetupFeature() {
  HearReels(true);
  Integration::ICasinoManager::Instance()->EnableCoinMeterRollup(false);
  if (!slamDetector) return;
  slamDetector->Initialize();
  slamDetector->SlamInputReceived.AddUnique(this, &FreeGamesGameplayController::OnSlamInputReceived);
}

void FreeGamesGameplayController::CleanupFeature() {
  HearReels(false);
  Integration::ICasinoManager::Instance()->EnableCoinMeterRollup(true);
  AllowSlam(false);
  if (!slamDetector) return;
  slamDetector->SlamInputReceived.Remove(this, &FreeGamesGameplayController::OnSlamInputReceived);
}

void FreeGamesGameplayController::StartFeature() {
  SetupFeature();
  if (setFeatureStarted) setFeatureStarted->SetPasses(true);
  if (freeGamesData.FreeGamesRemaining < 1) {
    GameLoadUtility::RunAfterGameReceivesControl({this, &FreeGamesGameplayController::StartSummaryFlow});
  } else if (isPowerHit) {
    StartPrespinFlow();
  } else {
    transitionInFlow->PerformDelayAction({this, &FreeGamesGameplayController::OnTransitionInComplete});
  }
}

void FreeGamesGameplayController::HearReels(bool listen) {
  IReelContainer& reels = *reelController->ReelContainer();
  reels.AllReelsStarted.Remove(this, &FreeGamesGameplayController::OnReelsStarted);
  reels.AllReelsStopped.Remove(this, &FreeGamesGameplayController::OnReelsStopped);
  if (!listen) return;
  reels.AllReelsStarted.Add(this, &FreeGamesGameplayController::OnReelsStarted);
  reels.AllReelsStopped.Add(this, &FreeGamesGameplayController::OnReelsStopped);
}

// A game

void FreeGamesGameplayController::StartPrespinFlow() {
  preSpinFlow->PerformDelayAction({this, &FreeGamesGameplayController::OnPreSpinFlowComplete});
}

void FreeGamesGameplayController::OnPreSpinFlowComplete(IDelayElement&) {
  GameLoadUtility::RunAfterGameReceivesControl({this, &FreeGamesGameplayController::MakeSpinRequest});
}

void FreeGamesGameplayController::MakeSpinRequest() {
  reelController->PrepareSpin();
  reelController->Spin();
  const INetworkData expected =
      sendExpectedGameData ? Integration::StringData("ExpectedGame", featureName) : INetworkData();
  GameController::Instance()->RequestManager().SendSpin(PowerhitData(), expected);
}

void FreeGamesGameplayController::AllDataForwarded(const std::string&) {
  const bool isMeant = currentSceneFreeGamesCondition && currentSceneFreeGamesCondition->Passes();
  if (isMeant && reelController->IsSpinning()) AllowSlam(true);
}

void FreeGamesGameplayController::AllowSlam(bool allow) {
  if (!slamDetector) return;
  if (allow) slamDetector->Initialize();
  slamDetector->Enable(allow);
  if (!allow) slamDetector->Cleanup();
}

void FreeGamesGameplayController::OnSlamInputReceived() {
  AllowSlam(false);
  reelController->Slam();
}

void FreeGamesGameplayController::StartPostSpinFlow() {
  AllowSlam(false);
  postSpinFlow->PerformDelayAction({this, &FreeGamesGameplayController::OnPostSpinFlowComplete});
}

void FreeGamesGameplayController::OnPostSpinFlowComplete(IDelayElement&) {
  freeGamesData.FreeGamesRemaining < 1 ? StartSummaryFlow() : StartPrespinFlow();
}

// The way out

void FreeGamesGameplayController::StartSummaryFlow() {
  summaryFlow->PerformDelayAction({this, &FreeGamesGameplayController::OnSummaryFlowComplete});
}

void FreeGamesGameplayController::OnSummaryFlowComplete(IDelayElement&) {
  transitionOutFlow->PerformDelayAction({this, &FreeGamesGameplayController::TransitionOutComplete});
}

void FreeGamesGameplayController::FeatureComplete() {
  CleanupFeature();
  if (setFeatureStarted) setFeatureStarted->SetPasses(false);
  InvokeFeatureComplete();
}

}  // namespace Games::Shared
