/*
 * Makes three small rings follow the player's hand, and reminds one who hesitates. The base class
 * raises events when its button is turned, grabbed or released. The handlers added in OnStarted
 * turn the two other rings and stop or start both the automatic spin delay and the reminder. The
 * screen controller starts the delay as well, but not the reminder, which begins on release.
 */
#include "QVXSpinButton.h"

#include "engine/input/Collider2D.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::SharedBonuses::QVX {

static const Registered<QVXNagController> registeredQVXNagController;
static const Registered<QVXMouseClickDetector> registeredQVXMouseClickDetector;
static const Registered<QVXSpinButton> registeredQVXSpinButton;
static const Registered<QVXSpinScreenController> registeredQVXSpinScreenController;

// The reminder

void QVXNagController::StartNag() {
  // The flag stays set after the flash has ended, so a new reminder needs StopNag first.
  if (!std::exchange(playing, true)) StartRoutine(PlayNag());
}

Routine QVXNagController::PlayNag() {
  co_await Seconds(preNagDelay);
  if (AnimationExtensions::EnsureClip(nagMessage, flashAnimation)) nagMessage->Play(flashAnimation->name);
}

void QVXNagController::StopNag() {
  if (!std::exchange(playing, false)) return;
  // This also ends the wait for preNagDelay, so a message not yet shown stays away.
  StopRoutines();
  AnimationExtensions::SampleAnimationWithoutPlaying(nagMessage, flashAnimation);
}

// The small rings

void QVXSpinButton::Describe(Fields& fields) {
  fields(NAMED(dummyWheelObject, dummyWheelMiddlePivot, dummyWheelOuterPivot, mainCamera, nagController));
  fields("autoSpinTime", autoSpinDelayTime);
  fields("dummyWheelInnerPivot", dummyWheelPivot);
}

void QVXSpinButton::OnStarted() {
  if (!dummyWheelObject->Get<Collider2D>()) {
    throw std::logic_error(dummyWheelObject->name + " requires a collider in order to work.");
  }
  WheelSpinButton::OnStarted();
  // Rotated reads these by index, so the order must be inner, middle, outer, and they are filled
  // before it is added as a handler.
  for (const auto& pivot : {dummyWheelPivot, dummyWheelMiddlePivot, dummyWheelOuterPivot}) {
    anglesAtRest.push_back(pivot->LocalAngles());
  }
  ButtonRotatedEvent.Add(this, &QVXSpinButton::Rotated);
  WheelGrabbedEvent.Add(this, &QVXSpinButton::Grabbed);
  WheelReleasedEvent.Add(this, &QVXSpinButton::LetGo);
}

// The middle ring turns against the others.
void QVXSpinButton::Rotated(float angle) {
  // With rest angles of 10, 20 and 5 degrees and an inner angle of 40, the middle ring goes to -10
  // and the outer to 35. Reckoning from rest keeps errors from piling up.
  const glm::vec3 turned(0, 0, angle - anglesAtRest[0].z);
  dummyWheelMiddlePivot->SetLocalAngles(anglesAtRest[1] - turned);
  dummyWheelOuterPivot->SetLocalAngles(anglesAtRest[2] + turned);
}

void QVXSpinButton::Grabbed() {
  StopAutoSpinDelay();
  nagController->StopNag();
}

void QVXSpinButton::LetGo() {
  StartAutoSpinDelay();
  nagController->StartNag();
}

// What covers them when the time is over only puts it off.
void QVXSpinButton::OnSpinButtonPressed() {
  // The deferred call comes back here and asks again, so the press is put off and not lost.
  if (!GameLoadUtility::GameHasControl()) {
    return GameLoadUtility::RunAfterGameReceivesControl({this, &QVXSpinButton::OnSpinButtonPressed});
  }
  if (WaitsForThePlayer()) ResetDummyWheelRotation();
  WheelSpinButton::OnSpinButtonPressed();
}

void QVXSpinButton::OnButtonPressed() {
  if (!spinButtonPressed) PlayAudio(AudioType::ButtonPress);
  WheelSpinButton::OnButtonPressed();
}

void QVXSpinScreenController::ActivateSpinButton() {
  spinButton->ActivateSpinButton();
  spinButton->StartAutoSpinDelay();
}

void QVXSpinScreenController::DeactivateSpinPanel() {
  // The delay ends first, so that it cannot run out on a button that is being taken away.
  spinButton->StopAutoSpinDelay();
  spinButton->DeactivateSpinButton();
}

}  // namespace Games::SharedBonuses::QVX
