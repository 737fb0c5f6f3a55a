/*
 * Spins a wheel to a stop that is known beforehand, lets a press cut the spin short, and sounds
 * the turning and the pegs. A spin makes the pointer solid, starts the rotation controller and
 * then takes over the slam buttons. When the controller reports completion, these are undone in
 * turn and the wheel's own listeners are told. The rotation controller brings the stop into range
 * and ties its sound to the changes of state, while the click controller works by itself from the
 * touches of the pointer's body.
 */
#include "FWKWheel.h"

#include "games/core/GameLoadUtility.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::FernoWhisk_5R {

static const Registered<FWKWheel> registeredFWKWheel;
static const Registered<FWKWheelRotationController> registeredFWKWheelRotationController;
static const Registered<FWKWheelClickController> registeredFWKWheelClickController;

void FWKWheel::Describe(Fields& fields) {
  fields(NAMED(wheelRotationController, dashButtonController, dashButton, wheelPointerCollider, pivotPoint,
               wheelSpinStartMinSpeed, wheelSpinStartMaxSpeed));
}

void FWKWheel::OnCreated() {
  // Taken once, before a spin has turned the pivot, as the position to which every reset returns.
  if (pivotPoint) pivotResetRotation = pivotPoint->localRotation;
}

void FWKWheel::OnEnabled() {
  ResetWheelElements();
  // Removed again in OnDisabled, so a hidden wheel doesn't react to its controller.
  wheelRotationController->WheelSpinComplete.AddUnique(this, &FWKWheel::OnWheelSpinComplete);
}

void FWKWheel::OnDisabled() {
  ResetWheelElements();
  RemoveSlamButtonEvents();
  wheelRotationController->Slam(false);  // it would turn on when it is seen again
  wheelRotationController->WheelSpinComplete.Remove(this, &FWKWheel::OnWheelSpinComplete);
}

void FWKWheel::ResetWheelElements() {
  if (pivotPoint) pivotPoint->localRotation = pivotResetRotation;
  AllowTicks(false);
}

void FWKWheel::AllowTicks(bool allow) {
  // A pointer that isn't solid doesn't tick, which keeps resets and snaps silent.
  if (wheelPointerCollider) wheelPointerCollider->isSolid = allow;
}

// The spin

void FWKWheel::DrawSpeed() {
  wheelSpeed = Random::Shared().Range(wheelSpinStartMinSpeed, wheelSpinStartMaxSpeed);
  wheelRotation = WheelRotation::Clockwise;
}

void FWKWheel::ResetWheelThrowValues() {
  wheelSpeed = 0;
  wheelRotation = WheelRotation::Clockwise;
}

void FWKWheel::SpinWheel(int wheelIndex) {
  // Checked before a speed is drawn, so a refused spin leaves the last throw values alone.
  if (!GameLoadUtility::GameHasControl()) return;
  DrawSpeed();
  Spin(wheelSpeed, wheelRotation, wheelIndex);
  Integration::ICasinoManager::Instance()->PauseTournamentPanelUpdates(true);
}

void FWKWheel::SpinWheel(float initialSpeed, WheelRotation rotation, int wheelIndex) {
  if (GameLoadUtility::GameHasControl()) Spin(initialSpeed, rotation, wheelIndex);
}

void FWKWheel::Spin(float initialSpeed, WheelRotation rotation, int wheelIndex) {
  AllowTicks(true);
  wheelRotationController->Spin(wheelIndex, initialSpeed, rotation, false);
  // Comes after the start, so that a press finds a spin it can stop.
  RequestSlamButton();
}

void FWKWheel::SnapWheel(int wheelIndex) {
  // Needs no control of the game and offers no slam button. The controller learns the stop from
  // Spin, so that has to come before Slam.
  DrawSpeed();
  wheelRotationController->Spin(wheelIndex, wheelSpeed, wheelRotation, false);
  wheelRotationController->Slam(false);
}

void FWKWheel::OnWheelSpinComplete() {
  AllowTicks(false);
  // The buttons are given back before the listeners are called. If one of them starts another spin
  // at once, the buttons it requests stay.
  RemoveSlamButtonEvents();
  WheelSpinComplete();
}

// The player is in a hurry

void FWKWheel::RequestSlamButton() {
  if (dashButtonController) {
    // AddUnique keeps a second spin from registering the same handler twice, which would slam
    // twice for one press.
    dashButtonController->ButtonPressedEvent.AddUnique(this, &FWKWheel::OnDashSpinSlammed);
    dashButtonController->TakeControl(true);
    dashButtonController->Enable(true);
  }
  if (dashButton) {
    dashButton->ButtonPressed.AddUnique(this, &FWKWheel::OnButtonSpinSlammed);
    dashButton->SwitchOn(true);
  }
}

void FWKWheel::RemoveSlamButtonEvents() {
  // Control is released only if it is held, but the handler is removed in either case. That makes
  // the call harmless when no spin has taken place, as in OnDisabled.
  if (dashButtonController && dashButtonController->HasControl()) {
    dashButtonController->Enable(false);
    dashButtonController->ReleaseControl();
  }
  if (dashButtonController) dashButtonController->ButtonPressedEvent.Remove(this, &FWKWheel::OnDashSpinSlammed);
  if (!dashButton) return;
  dashButton->ButtonPressed.Remove(this, &FWKWheel::OnButtonSpinSlammed);
  dashButton->SwitchOn(false);
}

void FWKWheel::OnDashSpinSlammed() {
  if (!Owner().ActiveInScene()) return;
  StopRoutines();
  wheelRotationController->Slam(true);
}

// What turns it

void FWKWheelRotationController::Describe(Fields& fields) {
  WheelRotationController::Describe(fields);
  fields(NAMED(wheelSpinAudioHolder));
}

void FWKWheelRotationController::Spin(int stopIndex, float initialSpeed, WheelRotation rotation, bool enableCreep) {
  const int wedges = numberOfWheelSegments;
  // The remainder of a negative number is negative in C++, hence the second step. With 12 wedges,
  // -3 becomes 9 and 14 becomes 2. The number of wedges must not be 0.
  WheelRotationController::Spin((stopIndex % wedges + wedges) % wedges, initialSpeed, rotation, enableCreep);
  if (wheelSpinAudioHolder) wheelSpinAudioHolder->Play(1);
}

void FWKWheelRotationController::ChangeStates(SpinState newState, bool fireWheelSpinComplete) {
  if (newState == SpinState::Stopped) {
    // Stops a fade that is still waiting, which would otherwise take the sound from the next spin.
    // It happens before the base class acts on the new state, so a spin begun from there keeps its
    // sound.
    StopRoutines();
    if (wheelSpinAudioHolder) wheelSpinAudioHolder->StopAll(true);
  }
  WheelRotationController::ChangeStates(newState, fireWheelSpinComplete);
  if (newState == SpinState::Decelerate && wheelSpinAudioHolder) StartRoutine(FadeSound());
}

Routine FWKWheelRotationController::FadeSound() {
  co_await Seconds(1);
  // Needs no check, as the routine is started only when there is a holder.
  wheelSpinAudioHolder->StartFade(1, 0, 1);
}

// What is heard of the pegs

void FWKWheelClickController::OnStarted() {
  if (Body* const pointer = Get<Body>()) pointer->Touched.Add(this, &FWKWheelClickController::PegTouched);
}

void FWKWheelClickController::PegTouched(Body&) {
  const double now = Clock::Now();
  // The first touch clicks, as there is no earlier time. After a click at 10.0 with a gap of 0.25,
  // a touch at 10.2 is dropped and one at 10.25 is heard. Dropped touches don't move the time, so
  // a fast wheel goes on clicking at intervals.
  if (!pointerAudioDelay || (timeSinceLastClick && now - *timeSinceLastClick < minTimeBetweenClicks)) return;
  timeSinceLastClick = now;
  pointerAudioDelay->PerformDelayAction({});
}

}  // namespace Games::FernoWhisk_5R
