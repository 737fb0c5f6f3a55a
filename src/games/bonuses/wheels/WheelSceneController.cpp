/*
 * Leads the player through a wheel bonus, from the way in to the end of the summary. A press on
 * the button stores the throw and sends the request, but the wheel is thrown only when the answer
 * is there. wheelParametersForwarder notes in knowsStop that a stop has come, and AllDataForwarded
 * then either spins the wheel or goes on without it. After that presses slam, until
 * Wheel_WheelSummaryComplete gives the dash button back and reports the end. awaitsReply holds
 * from the request to its answer or error.
 */
#include "WheelSceneController.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/GoOnWithoutAnswer.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

static const Registered<WheelBonusPowerhitController> registeredWheelBonusPowerhitController;
static const Registered<DelayedWheelSummary> registeredDelayedWheelSummary{
    "Games.DZB7_BW.WheelBonus.Control.DZB7PowerHitRestartDelay", "Games.Vesk7_Kaldora.Vesk7WheelPowerhitActions"};
static const Registered<WheelSceneController> registeredWheelSceneController;

void WheelBonusPowerhitController::RequestPowerhitTolerantSpin() { PowerHitFlows::SendSpin({}); }

void DelayedWheelSummary::Perform() {
  // The wheels are put in their final place first, because the summary follows without a spin.
  // Finish is called at once and doesn't wait for the summary to end.
  wheel->SnapWheels();
  wheel->StartPowerhitSummary();
  Finish();
}

void WheelSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(wheel, spinButton, PowerHitController, featureNameForwarder, dashButtonController, slamSkinName,
               activateWheelOnShowScene, disableCoinMeterRollup));
}

// The way in and out

void WheelSceneController::OnStarted() {
  SceneControllerBase::OnStarted();
  wheel->WheelSummaryComplete.Add(this, &WheelSceneController::Wheel_WheelSummaryComplete);
  // This has to arrive before AllDataForwarded for the same spin, which reads the flag to choose
  // its way.
  wheel->wheelParametersForwarder->DataReceived.Add({this, [this](const auto&) { knowsStop = true; }});
}

void WheelSceneController::OnEnabled() {
  SceneControllerBase::OnEnabled();
  wheel->ResetWheelElements();
}

void WheelSceneController::OnDisabled() {
  SceneControllerBase::OnDisabled();
  RegisterSlamEvents(false);
  RegisterMouseInputEvents(false);
  wheel->ResetWheelElements();
}

void WheelSceneController::PreLoadAssets() {
  SceneControllerBase::PreLoadAssets();
  wheel->PreloadAudio();
}

void WheelSceneController::ShowScene() {
  SceneControllerBase::ShowScene();
  wheel->LoadAudio();
  ResetWheelThrowValues();
  wheel->PlayBonusMusic();
  // The wheel is made ready here or, without the flag, in OnTransitionInFlowComplete. Then the
  // delay for the automatic spin doesn't run during the way in.
  if (activateWheelOnShowScene) ActivateWheel();
  RequestSpinButton();
  RegisterSpinEvents(true);
  RegisterMouseInputEvents(true);
}

void WheelSceneController::HideScene() {
  SceneControllerBase::HideScene();
  wheel->UnloadAudio();
}

void WheelSceneController::OnTransitionInFlowComplete(IDelayElement& step) {
  if (!activateWheelOnShowScene) ActivateWheel();
  SceneControllerBase::OnTransitionInFlowComplete(step);
}

// A player who left while the wheel was waiting finds it again without a way in.
void WheelSceneController::TakeControl(const std::vector<GameControlReason>& reasons) {
  SceneControllerBase::TakeControl(reasons);
  const bool isResumed = std::count(reasons.begin(), reasons.end(), GameControlReason::InitialLoad);
  // hasSpunBefore is set when a spin was restored by OnPowerHitGameLoaded. Such a round must not
  // offer the button again.
  if (isResumed && !activateWheelOnShowScene && !hasSpunBefore) ActivateWheel();
}

// Until the player spins

void WheelSceneController::ActivateWheel() {
  spinButton->ActivateSpinButton();
  spinButton->StartAutoSpinDelay();
  wheel->PlayWheelEnterSound();
  StartTouchAndDragTimer();
}

void WheelSceneController::StartTouchAndDragTimer() {
  wheel->AllowTouchAndDragAnimation(true);
  wheel->StartTouchAndDragDelay();
}

void WheelSceneController::InterruptTouchAndDrag() {
  wheel->AllowTouchAndDragAnimation(false);
  wheel->InterruptTouchAndDragDelay();
}

void WheelSceneController::SpinButton_WheelGrabbedEvent() {
  // While the player holds the wheel, neither the hint nor the automatic spin may come. Letting go
  // starts both delays again.
  InterruptTouchAndDrag();
  spinButton->StopAutoSpinDelay();
}

void WheelSceneController::SpinButton_WheelReleasedEvent() {
  StartTouchAndDragTimer();
  spinButton->StartAutoSpinDelay();
}

void WheelSceneController::RequestSpinButton() {
  if (!dashButtonController) return;
  // Takes off the slam skin that RegisterSlamEvents may have left on the button.
  dashButtonController->skinName.clear();
  dashButtonController->TakeControl(true);
  // ShowScene and ProcessError both lead here. AddUnique keeps it at one listener, so that one
  // press can't count twice.
  dashButtonController->ButtonPressedEvent.AddUnique(this, &WheelSceneController::MainPlaySpinButtonPressed);
}

void WheelSceneController::RegisterSpinEvents(bool subscribe) {
  // Removing first makes it harmless to subscribe twice: there is still one listener. The two
  // methods below do the same.
  spinButton->ButtonPressEvent.Remove(this, &WheelSceneController::SpinButton_ButtonPressEvent);
  if (subscribe) spinButton->ButtonPressEvent.Add(this, &WheelSceneController::SpinButton_ButtonPressEvent);
}

void WheelSceneController::RegisterMouseInputEvents(bool subscribe) {
  spinButton->WheelGrabbedEvent.Remove(this, &WheelSceneController::SpinButton_WheelGrabbedEvent);
  spinButton->WheelReleasedEvent.Remove(this, &WheelSceneController::SpinButton_WheelReleasedEvent);
  if (!subscribe) return;
  spinButton->WheelGrabbedEvent.Add(this, &WheelSceneController::SpinButton_WheelGrabbedEvent);
  spinButton->WheelReleasedEvent.Add(this, &WheelSceneController::SpinButton_WheelReleasedEvent);
}

void WheelSceneController::RegisterSlamEvents(bool subscribe) {
  spinButton->ButtonSlammedEvent.Remove(this, &WheelSceneController::SpinButton_ButtonSlammedEvent);
  if (dashButtonController)
    dashButtonController->ButtonPressedEvent.Remove(this, &WheelSceneController::SpinButton_ButtonSlammedEvent);
  if (!subscribe) return;
  spinButton->ButtonSlammedEvent.Add(this, &WheelSceneController::SpinButton_ButtonSlammedEvent);
  if (!dashButtonController) return;
  dashButtonController->skinName = slamSkinName;
  // The press that began the spin has disabled the button; a slam needs it again.
  dashButtonController->Enable(true);
  dashButtonController->ButtonPressedEvent.Add(this, &WheelSceneController::SpinButton_ButtonSlammedEvent);
}

// The spin

void WheelSceneController::SpinButton_ButtonPressEvent(const SpinButtonPressedEventArgs& spin) {
  // Kept until the answer comes, because HandleSpinDataReceived throws the wheel with this speed
  // and direction.
  thrown = spin;
  // The listeners go before the request is sent, so a second press can't ask for a second spin.
  RegisterSpinEvents(false);
  if (dashButtonController) {
    dashButtonController->Enable(false);
    dashButtonController->ButtonPressedEvent.Remove(this, &WheelSceneController::MainPlaySpinButtonPressed);
  }
  InterruptTouchAndDrag();
  Integration::ICasinoManager::Instance()->PauseTournamentPanelUpdates(true);
  // Both flags are set before sending. knowsStop may still be true from an earlier spin, and an
  // answer that came during the call would find the old values.
  awaitsReply = true;
  knowsStop = false;
  if (PowerHitController) {
    PowerHitController->RequestPowerhitTolerantSpin();
  } else {
    GameController::Instance()->RequestManager().SendSpin();
  }
  wheel->PlayWheelZoom();
}

// The player may spin again.
void WheelSceneController::ProcessError(const INetworkData& error) {
  // Errors of other commands, and those that come when no spin is awaited, change nothing here.
  // Otherwise everything that the press took away is given back: the listeners, the dash button
  // and the delays.
  if (!awaitsReply || !Integration::IsSpin(DataForwarderUtility::TextAt(error, "command"))) return;
  awaitsReply = false;
  RegisterSpinEvents(true);
  RequestSpinButton();
  if (dashButtonController) dashButtonController->Enable(true);
  ActivateWheel();
}

void WheelSceneController::AllDataForwarded(const std::string& command) {
  // Without a featureNameForwarder, or while the player is in another scene, the answer goes to
  // the base class alone.
  const bool isHere = featureNameForwarder && featureNameForwarder->CurrentLocation() == sceneName;
  if (isHere && Integration::IsSpin(command)) {
    // Reads the flag and clears it in one go. A spin that was asked for but brought no stop takes
    // the way without a wheel. With a stop, or if this scene wasn't waiting, the wheel is spun.
    if (std::exchange(awaitsReply, false) && !knowsStop) {
      StartRoutine(GoOnWithoutAnswer(*wheel->wheelParametersForwarder, {this, &WheelSceneController::GoOnWithoutStop}));
    } else {
      HandleSpinDataReceived(false);
    }
  }
  SceneControllerBase::AllDataForwarded(command);
}

void WheelSceneController::HandleSpinDataReceived(bool powerHit) {
  awaitsReply = false;
  hasSpunBefore = powerHit;
  wheel->AllowTouchAndDragAnimation(false);
  // A restored spin isn't thrown again; for it only the flags, the hint and the listeners change.
  if (!powerHit) {
    spinButton->StopFixedUpdateAfterSpin();
    wheel->SpinWheels(thrown.WheelSpeed, thrown.WheelRotation);
    spinButton->HandleServerResponseReceived();
  }
  RegisterSlamEvents(true);
  RegisterMouseInputEvents(false);
}

void WheelSceneController::SpinButton_ButtonSlammedEvent() {
  // A press may still arrive when the scene is no longer active, and then there is nothing to
  // slam.
  if (!Owner().ActiveInScene()) return;
  // The same press means something else as the round goes on: it stops the wheel, cuts the wedge
  // short or ends the summary. The wheel says which of them is due.
  switch (wheel->GetWheelSlamState()) {
    case WheelBonusSlam::SlamWheel:
      return wheel->SlamWheels();
    case WheelBonusSlam::SlamWedge:
      return wheel->SlamWedge();
    case WheelBonusSlam::SlamSummary:
      // Disabled before the summary is slammed, so the dash button can't slam it a second time.
      if (dashButtonController) dashButtonController->Enable(false);
      return wheel->SlamSummary();
    case WheelBonusSlam::Unavailable:
      return;
  }
}

// The music would have ended with the summary.
void WheelSceneController::GoOnWithoutStop() {
  wheel->StopBonusMusic();
  // The wheel never turned, so no summary will report its end. The handler is called directly to
  // close the round in the usual way.
  Wheel_WheelSummaryComplete();
}

void WheelSceneController::Wheel_WheelSummaryComplete() {
  ResetWheelThrowValues();
  // The slam listeners leave the dash button before control of it is released.
  RegisterSlamEvents(false);
  if (dashButtonController) dashButtonController->ReleaseControl();
  // Comes last, when the throw is cleared and the buttons are let go, since the flow may move on
  // from here.
  InvokeAllPlayElementsFinished();
}

// A spin that was interrupted

void WheelSceneController::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                                                const INetworkData&) {
  // Power hits of other features, and calls without data, are none of this scene's business.
  if (featureName != sceneName || !powerhitData) return;
  HandleSpinDataReceived(true);
  // Takes back what ShowScene and ActivateWheel may have prepared. Otherwise the button or the
  // delay for the automatic spin could ask for another spin in a round that has already had its
  // own.
  RegisterSpinEvents(false);
  spinButton->StopAutoSpinDelay();
  spinButton->DeactivateSpinButton();
}

void WheelSceneController::OnPowerHitGameReceivedControl(const std::string& featureName,
                                                         const INetworkData& powerhitData, const INetworkData&) {
  // PowerHitController must be assigned in scenes that can be restored this way; the press handler
  // can do without it, this line can't.
  if (featureName == sceneName && powerhitData) PowerHitController->StartPowerHitPresentation();
}

}  // namespace Games::Shared
