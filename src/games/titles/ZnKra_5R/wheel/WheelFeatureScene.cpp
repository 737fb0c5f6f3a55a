/*
 * Runs the wheel bonus from the way in to the summary, driven by events of the wheel, the buttons
 * and the server. A press spins the wheel and sends the request; wheelForwarder fills
 * wheelBonusParameters, and AllDataForwarded then sets the stop and opens the slam. The wheel's
 * end, or a reply without a stop, leads out through OnTransitionOutComplete. The Allow and Hear
 * methods switch what the player can do at each stage, and awaitsReply tells whether an error
 * still concerns the spin. A player who comes back enters through LoadOnPowerHit and
 * RunOnPowerHit.
 */
#include "WheelFeatureScene.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/GoOnWithoutAnswer.h"
#include "integration/INetworkManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::ZnKra_5R {

using namespace Integration;

static const Registered<WheelFeatureScene> registeredWheelFeatureScene;

void WheelFeatureScene::Describe(Fields& fields) {
  FeatureSceneBase::Describe(fields);
  fields(NAMED(featureNameDataForwarder, wheelForwarder, wheel, spinButton, powerHitController, dashButtonController,
               slamSkinName, buttonSlamInputDetector, transitionInFlow, wheelIdleFlow, spinFlow, transitionOutFlow,
               completeFlow, loadOnPowerHitPreSpin, runOnPowerHitPreSpin, loadOnPowerHitSummary, runOnPowerHitSummary));
}

void WheelFeatureScene::OnStarted() {
  FeatureSceneBase::OnStarted();
  wheel->WheelSpinComplete.Add(this, &WheelFeatureScene::Wheel_WheelSpinComplete);
  const auto gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  gameServer->ServerErrorEvent.Add(this, &WheelFeatureScene::ServerErrorHandler);
}

void WheelFeatureScene::OnEnabled() {
  FeatureSceneBase::OnEnabled();
  wheelForwarder->DataReceived.Add(this, &WheelFeatureScene::WheelForwarder_DataReceived);
}

void WheelFeatureScene::OnDisabled() {
  FeatureSceneBase::OnDisabled();
  wheelForwarder->DataReceived.Remove(this, &WheelFeatureScene::WheelForwarder_DataReceived);
  AllowSlam(false);
  HearHand(false);
}

// What the player may do

void WheelFeatureScene::AllowSpin(bool allow) {
  // Removed before it is added, so calling this twice in a row leaves one handler, and one press
  // makes one spin.
  spinButton->ButtonPressEvent.Remove(this, &WheelFeatureScene::SpinButton_ButtonPressEvent);
  if (allow) spinButton->ButtonPressEvent.Add(this, &WheelFeatureScene::SpinButton_ButtonPressEvent);
}

// The spin button of the dash, and taps.
void WheelFeatureScene::HearButtons(void (WheelFeatureScene::*pressed)(), bool hear) {
  const auto set = [&](Event<>& event) {
    // The handler passed in tells the two uses apart: taking away the one for spinning leaves the
    // one for slamming in place.
    event.Remove(this, pressed);
    if (hear) event.Add(this, pressed);
  };
  if (dashButtonController) set(dashButtonController->ButtonPressedEvent);
  if (buttonSlamInputDetector) set(buttonSlamInputDetector->SlamInputReceived);
}

void WheelFeatureScene::EnableButtons(bool enable) {
  if (dashButtonController) dashButtonController->Enable(enable);
  if (buttonSlamInputDetector) buttonSlamInputDetector->Enable(enable);
}

void WheelFeatureScene::AllowPress(bool allow) {
  HearButtons(&WheelFeatureScene::MainPlaySpinButtonPressed, allow);
  if (allow && dashButtonController) {
    // AllowSlam may have left its skin on the button, which must not show while the button spins
    // the wheel.
    dashButtonController->skinName.clear();
    dashButtonController->TakeControl(true);
  }
  EnableButtons(allow);
}

// Without it the buttons stay as they are: somebody else may have them by now.
void WheelFeatureScene::AllowSlam(bool allow) {
  spinButton->ButtonSlammedEvent.Remove(this, &WheelFeatureScene::SpinButton_ButtonSlammedEvent);
  if (allow) spinButton->ButtonSlammedEvent.Add(this, &WheelFeatureScene::SpinButton_ButtonSlammedEvent);
  // Three ways to slam meet in one handler: the wheel's own button, the dash and taps.
  HearButtons(&WheelFeatureScene::SpinButton_ButtonSlammedEvent, allow);
  if (!allow) return;
  if (dashButtonController) dashButtonController->skinName = slamSkinName;
  EnableButtons(true);
}

// Whoever holds the wheel is not dreaming.
void WheelFeatureScene::HearHand(bool hear) {
  spinButton->WheelGrabbedEvent.Remove(this, &WheelFeatureScene::SpinButton_WheelGrabbedEvent);
  spinButton->WheelReleasedEvent.Remove(this, &WheelFeatureScene::SpinButton_WheelReleasedEvent);
  if (!hear) return;
  spinButton->WheelGrabbedEvent.Add(this, &WheelFeatureScene::SpinButton_WheelGrabbedEvent);
  spinButton->WheelReleasedEvent.Add(this, &WheelFeatureScene::SpinButton_WheelReleasedEvent);
}

// The way in

void WheelFeatureScene::ShowScene() {
  FeatureSceneBase::ShowScene();
  // AllowSpin and HearHand only listen; the button itself stays off until ActivateWheel, after the
  // transition.
  spinButton->DeactivateSpinButton();
  AllowSpin(true);
  HearHand(true);
  if (buttonSlamInputDetector) buttonSlamInputDetector->Initialize();
}

void WheelFeatureScene::StartTransitionInFlow() {
  spinButton->ResetDummyWheelRotation();
  transitionInFlow->PerformDelayAction({this, &WheelFeatureScene::OnTransitionInComplete});
}

void WheelFeatureScene::OnTransitionInComplete(IDelayElement&) {
  AllowPress(true);
  HearHand(true);
  ActivateWheel();
  wheelIdleFlow->PerformDelayAction({});
}

void WheelFeatureScene::ActivateWheel() {
  spinButton->ActivateSpinButton();
  spinButton->StartAutoSpinDelay();
}

// The spin

void WheelFeatureScene::SpinButton_ButtonPressEvent(const SpinButtonPressedEventArgs& spin) {
  wheelIdleFlow->InterruptReset(true);
  // Both are closed before the request goes out, so that one spin can't send two.
  AllowSpin(false);
  AllowPress(false);
  // Stays paused until OnTransitionOutComplete, through which both ways out go.
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(true);
  wheel->Spin(spin.WheelSpeed, spin.WheelRotation);
  awaitsReply = true;
  // The old result goes before the request is sent; otherwise AllDataForwarded could take the last
  // stop for this one.
  wheelBonusParameters.reset();
  if (powerHitController) {
    powerHitController->RequestPowerhitTolerantSpin();
  } else {
    GameController::Instance()->RequestManager().SendSpin();
  }
  StartSpinFlow();
}

// The wheel turns on, and the player may ask once more.
void WheelFeatureScene::ServerErrorHandler(const INetworkData& error) {
  // Once a reply or an earlier error has cleared awaitsReply, further errors change nothing here.
  if (!awaitsReply || !IsSpin(DataForwarderUtility::TextAt(error, "command"))) return;
  awaitsReply = false;
  AllowSpin(true);
  AllowPress(true);
  ActivateWheel();
}

void WheelFeatureScene::AllDataForwarded(const std::string& command) {
  // Without the forwarder the scene counts as current; otherwise featureName may stand anywhere in
  // the location.
  const bool isHere =
      !featureNameDataForwarder || featureNameDataForwarder->CurrentLocation().find(featureName) != std::string::npos;
  if (!isHere || !IsSpin(command)) return;
  awaitsReply = false;
  spinButton->StopFixedUpdateAfterSpin();
  spinButton->HandleServerResponseReceived();
  if (!wheelBonusParameters) {
    // No stop has come, so slamming stays closed, and it is left to the routine to call
    // GoOnWithoutStop.
    StartRoutine(GoOnWithoutAnswer(*wheelForwarder, {this, &WheelFeatureScene::GoOnWithoutStop}));
    return;
  }
  // The stop is set before slamming is allowed, so that a slam has somewhere to bring the wheel.
  wheel->SetWheelStop(wheelBonusParameters->WheelStopIndex);
  AllowSlam(true);
  HearHand(false);
}

void WheelFeatureScene::SpinButton_ButtonSlammedEvent() {
  // A press that arrives while the scene isn't active must not touch the wheel.
  if (!Owner().ActiveInScene()) return;
  wheel->Slam();
  StopSpinFlow();
}

// The way out

void WheelFeatureScene::ReleaseButtons() {
  AllowSlam(false);
  if (dashButtonController) dashButtonController->ReleaseControl();
  if (buttonSlamInputDetector) buttonSlamInputDetector->Cleanup();
}

void WheelFeatureScene::Wheel_WheelSpinComplete(Wheel_Gen2&) {
  ReleaseButtons();
  StartTransitionOutFlow();
}

void WheelFeatureScene::GoOnWithoutStop() {
  StopSpinFlow();
  ReleaseButtons();
  // transitionOutFlow is skipped, as there is no stop to show; calling its end directly still
  // lifts the pause and runs completeFlow.
  OnTransitionOutComplete(*transitionOutFlow);
}

void WheelFeatureScene::StartTransitionOutFlow() {
  transitionOutFlow->PerformDelayAction({this, &WheelFeatureScene::OnTransitionOutComplete});
}

void WheelFeatureScene::OnTransitionOutComplete(IDelayElement&) {
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(false);
  completeFlow->PerformDelayAction({this, &WheelFeatureScene::OnCompleteFlowFinished});
}

// Who goes back to where he came from sees it at once. Otherwise the game has a way to the next scene.
void WheelFeatureScene::ReleaseControl(GameControlReason reason) {
  if (reason != GameControlReason::Transition || !featureNameDataForwarder) return;
  // The dot keeps a name from matching a longer one: a next location of Base fits Base.Wheel, but
  // not BaseGame.Wheel.
  const std::string next = featureNameDataForwarder->NextLocation() + ".";
  if (featureNameDataForwarder->CurrentLocation().starts_with(next)) HideScene();
}

// Who comes back

bool WheelFeatureScene::HasSpun(const INetworkData& powerhitData) const {
  // A TotalBet of 0 counts as not spun, even when parameters have arrived.
  return powerhitData && wheelBonusParameters && wheelBonusParameters->TotalBet != 0;
}

void WheelFeatureScene::LoadOnPowerHit(const INetworkData& powerhitData) {
  if (featureName != sceneName) return;
  if (HasSpun(powerhitData)) {
    wheel->Snap(wheelBonusParameters->WheelStopIndex);
    loadOnPowerHitSummary->PerformDelayAction({});
  } else {
    // ShowScene may have opened these already; RunOnPowerHit opens them again when the player can
    // spin.
    AllowSpin(false);
    HearHand(false);
    loadOnPowerHitPreSpin->PerformDelayAction({});
  }
}

void WheelFeatureScene::RunOnPowerHit(const INetworkData& powerhitData) {
  if (featureName != sceneName) return;
  if (HasSpun(powerhitData)) {
    // The spin is done, so the wheel isn't activated; the end of this flow leads straight on to
    // completeFlow.
    return runOnPowerHitSummary->PerformDelayAction({this, &WheelFeatureScene::OnTransitionOutComplete});
  }
  if (buttonSlamInputDetector) buttonSlamInputDetector->Initialize();
  AllowSpin(true);
  AllowPress(true);
  HearHand(true);
  ActivateWheel();
  runOnPowerHitPreSpin->PerformDelayAction({});
}

}  // namespace Games::ZnKra_5R
