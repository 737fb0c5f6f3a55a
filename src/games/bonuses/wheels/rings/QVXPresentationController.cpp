/*
 * Runs the bonus as a small state machine. Activate arms the rings, a press starts them and sends
 * the spin at once, and the result, when it arrives, lets them stop. Each ring that stops hands
 * over to the next and starts a routine that brings its value to the meter; the outer ring's
 * routine raises AllPlayElementsFinished, which the scene controller passes on. The scene
 * controller also deals with a spin that is refused or brings no result. Most handlers check the
 * stage first, so it has to change before the calls that depend on it.
 */
#include "QVXPresentationController.h"

#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/GoOnWithoutAnswer.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::SharedBonuses::QVX {

static const Registered<QVXPresentationController> registeredQVXPresentationController;
static const Registered<QVXSceneController> registeredQVXSceneController;

void QVXPresentationController::WheelTypeLogo::Show(bool show) const {
  if (!logo) return;
  // Read before SetActive changes it, so the intro runs only when a hidden logo appears and not
  // when a visible one is shown again.
  const bool comes = show && !logo->ActiveInScene();
  logo->SetActive(show);
  if (comes) introFlow->PerformDelayAction({});
}

void QVXPresentationController::Describe(Fields& fields) {
  fields(NAMED(spinButton, spinScreenController, wheel, winMeterController, segmentChaserController, spinWheelsMessage,
               qvxForwarder, nagController, dashButtonController, wheelTypeLogos, gameStageAnimation, zoomAnimationClip,
               dropNumbers));
}

void QVXPresentationController::OnCreated() {
  qvxForwarder->DataReceived.Add(this, &QVXPresentationController::OnQVXParametersReceived);
  wheel->WheelSpinComplete.Add(this, &QVXPresentationController::OnWheelSpinComplete);
  dashButtonController->ButtonPressedEvent.Add(this, &QVXPresentationController::OnMainPlayButtonTriggered);
}

void QVXPresentationController::OnDisabled() {
  Deactivate();
  ResetPresentation();
}

// Until the player spins

void QVXPresentationController::Activate() {
  // Stops what is left of an earlier round before the rings are set up again. Arming comes last,
  // when everything the player can act on is ready.
  ResetPresentation();
  wheel->ResetWheelsRotation();
  wheel->DisplayValues(true, true);
  if (spinWheelsMessage) spinWheelsMessage->SetActive(true);
  for (const WheelTypeLogo& each : wheelTypeLogos) each.Show(false);
  Arm(true);
}

void QVXPresentationController::Deactivate() {
  // The stage becomes Away at once, and a second call returns here. Hiding the scene and disabling
  // the component can therefore both call this.
  if (std::exchange(stage, Stage::Away) == Stage::Away) return;
  Arm(false);
  dashButtonController->ReleaseControl();
}

void QVXPresentationController::Arm(bool armed) {
  // Removed in either case, so that arming twice, as Activate and OnTransitionStop may do, leaves
  // one subscription and a press counts once.
  spinButton->ButtonPressEvent.Remove(this, &QVXPresentationController::SpinButton_ButtonPressEvent);
  spinButton->ButtonRotatedEvent.Remove(this, &QVXPresentationController::TurnByHand);
  // Disarming leaves the stage alone. That is how OnTransitionStop still finds Armed after
  // OnTransitionStart has disarmed the rings, and arms them again.
  if (!armed) {
    nagController->StopNag();
    return spinScreenController->DeactivateSpinPanel();
  }
  stage = Stage::Armed;
  spinScreenController->ActivateSpinButton();
  spinButton->ButtonPressEvent.Add(this, &QVXPresentationController::SpinButton_ButtonPressEvent);
  spinButton->ButtonRotatedEvent.Add(this, &QVXPresentationController::TurnByHand);
  nagController->StartNag();
  HandleMainPlayButton(true);
}

// It does nothing while something still covers the scene.
void QVXPresentationController::OnTransitionStart() {
  Arm(false);
  HandleMainPlayButton(false);
}

void QVXPresentationController::OnTransitionStop() {
  if (stage == Stage::Armed) Arm(true);
}

void QVXPresentationController::HandleMainPlayButton(bool enable) {
  // The skin follows the stage, so callers that change the stage do it before they call this.
  dashButtonController->skinName = stage == Stage::Armed ? "" : "Slam";
  dashButtonController->TakeControl(enable);
  dashButtonController->Enable(enable);
}

void QVXPresentationController::OnMainPlayButtonTriggered() {
  // One button with two meanings: while armed it acts as the spin button, and while the rings are
  // stopping it brings them to their end at once. Between the press and the result it does
  // nothing.
  if (stage == Stage::Armed) return spinButton->OnSpinButtonPressed();
  if (stage != Stage::Stopping || !wheel->IsSpinning()) return;
  // Set before the rings snap, so that their completions find it and skip the waits and the next
  // ring's sound.
  slammed = true;
  HandleMainPlayButton(false);
  AnimationExtensions::SampleAnimationWithoutPlaying(gameStageAnimation, zoomAnimationClip);
  wheel->SnapWheels();
}

// The spin

void QVXPresentationController::SpinButton_ButtonPressEvent(const SpinButtonPressedEventArgs& spin) {
  // Leaves before the stage changes, so the rings stay armed and the player can press again.
  if (!GameLoadUtility::GameHasControl()) return;
  // Must precede SendSpin, as OnQVXParametersReceived ignores a result in any stage but Spinning.
  stage = Stage::Spinning;
  HandleMainPlayButton(false);
  Arm(false);
  Integration::ICasinoManager::Instance()->PauseTournamentPanelUpdates(true);
  GameController::Instance()->RequestManager().SendSpin();
  HandleWheelSpin(spin);
}

void QVXPresentationController::HandleWheelSpin(const SpinButtonPressedEventArgs& spin) {
  slammed = false;
  winMeterController->ActivateWinMeter();
  if (spinWheelsMessage) spinWheelsMessage->SetActive(false);
  // The result of this spin is still to come, so the type is the one from the data received last.
  for (const WheelTypeLogo& each : wheelTypeLogos) each.Show(each.wheelType == qvxForwarder->CurrentData().WheelType);
  if (AnimationExtensions::EnsureClip(gameStageAnimation, zoomAnimationClip))
    gameStageAnimation->Play(zoomAnimationClip->name);
  // Only the inner ring, the first to stop, stays bright. OnWheelSpinComplete brightens the others
  // when their turn comes.
  wheel->SetBrightness(WheelRingValues::MiddleWheelRing, SegmentBrightness::MidDim);
  wheel->SetBrightness(WheelRingValues::OuterWheelRing, SegmentBrightness::MidDim);
  wheel->SpinWheels(spin.WheelSpeed, spin.WheelRotation);
  if (AudioPlayer) AudioPlayer->PlayRingSound(WheelRingValues::InnerWheelRing);
}

void QVXPresentationController::CancelSpin() {
  wheel->CancelSpin();
  if (AudioPlayer) AudioPlayer->StopRingSound(WheelRingValues::InnerWheelRing);
}

void QVXPresentationController::SpinRefused() {
  // An error that comes when no reply is awaited must not throw away a round that is already
  // stopping, or arm the rings again.
  if (!AwaitsReply()) return;
  CancelSpin();
  Activate();
}

// Raises the end itself, because TranslatePresentation, which does so otherwise, starts only when
// a ring stops after a result.
void QVXPresentationController::GoOnWithoutReply() {
  CancelSpin();
  AllPlayElementsFinished();
}

// While the rings stand still it is what the player has chosen, or had chosen when he left.
void QVXPresentationController::OnQVXParametersReceived(const IQVXParameters&) {
  if (stage == Stage::Armed) wheel->DisplayValues(true, true);
  if (stage != Stage::Spinning) return;
  // Changed before the wheel is told, since OnWheelSpinComplete drops each ring that stops in
  // another stage. It also turns the dash button into the one that stops the rings.
  stage = Stage::Stopping;
  wheel->SignalDataAvailable();
  HandleMainPlayButton(true);
}

// The rings stop

void QVXPresentationController::OnWheelSpinComplete(WheelRingValues ring) {
  if (stage != Stage::Stopping) return;
  segmentChaserController->Activate(ring);
  if (AudioPlayer) AudioPlayer->StopRingSound(ring);
  wheel->DimNonWinningSegments(ring);
  wheel->BlinkSegmentAtPointerThreeTimes(ring);
  if (ring == WheelRingValues::OuterWheelRing) {
    wheel->Watch({});
    HandleMainPlayButton(false);
  } else {
    // Relies on the order of the enumerators: inner 0 leads to middle 1, and middle to outer 2.
    // The outer ring never gets here, so 3 can't arise.
    const auto next = static_cast<WheelRingValues>(static_cast<int>(ring) + 1);
    wheel->SetBrightness(next, SegmentBrightness::Normal);
    wheel->Watch(next);
    if (!slammed && AudioPlayer) AudioPlayer->PlayRingSound(next);
  }
  // Each ring has its own routine, and one may still be waiting when the next ring stops.
  // ResetPresentation ends them together.
  StartRoutine(TranslatePresentation(ring));
}

// Whoever is in a hurry sees only the end.
Routine QVXPresentationController::TranslatePresentation(WheelRingValues ring) {
  const bool isLast = ring == WheelRingValues::OuterWheelRing;
  const float pulse = winMeterController->PulseValue(ring);
  if (!slammed) co_await Seconds(pulse);
  // Asked again because the player may have slammed during the pulse. Then the transfer isn't even
  // begun, as TransferValue is called only inside this branch.
  if (!slammed) co_await Seconds(winMeterController->TransferValue(ring));
  // After a slam the inner and middle rings leave the meter alone, and the outer ring's update is
  // the one that shows the result.
  if (slammed && !isLast) co_return;
  winMeterController->UpdateMeterValue(ring);
  if (!isLast) co_return;
  while (winMeterController->RollingUp()) co_await NextFrame();
  co_await Seconds(winMeterController->ResizeMeterDown());
  AllPlayElementsFinished();
}

void QVXPresentationController::ResetPresentation() {
  // Comes first, so that no routine from the old round goes on to change the meter or raise
  // AllPlayElementsFinished after the reset.
  StopRoutines();
  for (const auto ring :
       {WheelRingValues::InnerWheelRing, WheelRingValues::MiddleWheelRing, WheelRingValues::OuterWheelRing})
    wheel->SetBrightness(ring, SegmentBrightness::Normal);
  segmentChaserController->DeactivateAllChasers();
  winMeterController->DeactivateWinMeter();
  dropNumbers->DeactivateAll();
}

// The scene

void QVXSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(presentationController, audioPlayer, themeMusic));
}

void QVXSceneController::OnStarted() {
  SceneControllerBase::OnStarted();
  presentationController->AllPlayElementsFinished.Add({this, [this] { InvokeAllPlayElementsFinished(); }});
}

void QVXSceneController::ShowScene() {
  SceneControllerBase::ShowScene();
  // The sounds are loaded before Activate lets the player spin.
  audioPlayer->LoadAudio();
  if (themeMusic) themeMusic->OnShowScene();
  presentationController->Activate();
}

void QVXSceneController::HideScene() {
  SceneControllerBase::HideScene();
  if (themeMusic) themeMusic->HideScene();
  audioPlayer->UnloadAudio();
  presentationController->Deactivate();
}

void QVXSceneController::PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) {
  // The rings are disarmed before the intro begins and armed again in OnTransitionInFlowComplete.
  presentationController->OnTransitionStart();
  SceneControllerBase::PerformSceneIntro(previousScene, transitionFinished);
}

void QVXSceneController::OnTransitionInFlowComplete(IDelayElement& step) {
  presentationController->OnTransitionStop();
  SceneControllerBase::OnTransitionInFlowComplete(step);
}

void QVXSceneController::AllDataForwarded(const std::string& command) {
  SceneControllerBase::AllDataForwarded(command);
  // A result for the rings would have moved the stage on to Stopping. If a reply is still awaited
  // after a spin's data has been forwarded, none was in it.
  if (!Integration::IsSpin(command) || !presentationController->AwaitsReply()) return;
  StartRoutine(GoOnWithoutAnswer(*presentationController->qvxForwarder,
                                 {&*presentationController, &QVXPresentationController::GoOnWithoutReply}));
}

void QVXSceneController::ProcessError(const INetworkData& error) {
  // Errors of other commands leave the rings as they are.
  if (Integration::IsSpin(DataForwarderUtility::TextAt(error, "command"))) presentationController->SpinRefused();
}

}  // namespace Games::SharedBonuses::QVX
