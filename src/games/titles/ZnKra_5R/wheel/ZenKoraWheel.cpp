/*
 * Lets the player turn and throw the wheel by hand, while a pointer clicks and glows in time with
 * its pegs. Activating the spin button makes the pointer solid, and its press event lights the
 * pointer up. From then on the pointer compares the wheel's angle with that of the frame before,
 * using the button's rotation speed to tell the direction.
 */
#include "ZenKoraWheel.h"

#include "engine/input/Input.h"
#include "games/core/GameLoadUtility.h"

namespace Games::ZnKra_5R {

static const Registered<ZenKoraWheelSpinButton> registeredZenKoraWheelSpinButton;
static const Registered<ZenKoraWheelPointer> registeredZenKoraWheelPointer;
static const Registered<DelayedWheelSlowdown> registeredDelayedWheelSlowdown;
static const Registered<ZenKoraWheel> registeredZenKoraWheel;
static const Registered<ZenKoraWheelRotationController> registeredZenKoraWheelRotationController;

// The hand

void ZenKoraWheelSpinButton::Describe(Fields& fields) {
  WheelSpinButton::Describe(fields);
  fields(NAMED(camerasToCheck, zenKoraPointer));
}

void ZenKoraWheelSpinButton::ActivateSpinButton() {
  WheelSpinButton::ActivateSpinButton();
  if (zenKoraPointer) zenKoraPointer->EnablePointerCollider(true);
}

void ZenKoraWheelSpinButton::OnWheelReleased() {
  // A wheel held while the game has control is thrown without asking the base class, which handles
  // the other releases.
  if (State() == TouchState::Held && GameLoadUtility::GameHasControl()) return Throw();
  WheelSpinButton::OnWheelReleased();
}

void ZenKoraWheelSpinButton::UpdateManualWheelRotation() {
  const Camera* const main = mainCamera ? mainCamera.Get() : Camera::Main();
  if (main && FollowFinger(*main)) return;
  for (const auto& camera : camerasToCheck) {
    if (camera && camera->Running() && FollowFinger(*camera)) return;
  }
}

// The pointer

void ZenKoraWheelPointer::Describe(Fields& fields) {
  fields(NAMED(spinningAssets, wheelSpinButton, pointerGlow, wheelClickSound, pegs));
}

void ZenKoraWheelPointer::OnStarted() {
  // With 12 pegs a wedge is 30 degrees wide. Without pegs the default of 1 stays, so that Update
  // doesn't divide by zero.
  if (!pegs.empty()) anglePerWedge = 360 / static_cast<float>(pegs.size());
}

void ZenKoraWheelPointer::OnEnabled() {
  wheelSpinButton->ButtonPressEvent.Add(this, &ZenKoraWheelPointer::WheelSpun);
  EnablePointerCollider(false);
  pointerAlpha = 0;
  currentRotation = Rotation();
}

void ZenKoraWheelPointer::OnDisabled() {
  wheelSpinButton->ButtonPressEvent.Remove(this, &ZenKoraWheelPointer::WheelSpun);
  EnablePointerCollider(false);
  useDynamicGlow = false;
}

void ZenKoraWheelPointer::EnablePointerCollider(bool enable) {
  if (Body* body = Get<Body>()) body->isSolid = enable;
}

void ZenKoraWheelPointer::WheelSpun(const SpinButtonPressedEventArgs&) {
  pointerAlpha = 1;
  StartRoutine(FollowWedgesSoon());
}

Routine ZenKoraWheelPointer::FollowWedgesSoon() {
  co_await Seconds(1.5);
  useDynamicGlow = true;
}

float ZenKoraWheelPointer::Rotation() const {
  const float angle = spinningAssets->LocalAngles().z;
  // Taking off half a wedge puts the pegs at multiples of anglePerWedge. The jump from 360 to 0
  // then falls in the middle of a wedge, where it causes no click.
  return (angle < 0 ? angle + 360 : angle) - anglePerWedge / 2;
}

void ZenKoraWheelPointer::Update() {
  const float before = std::exchange(currentRotation, Rotation());
  const bool isClockwise = wheelSpinButton->GetRotationSpeed() >= 0;
  const float wedge = std::floor(currentRotation / anglePerWedge);
  // With wedges of 30 degrees, a step from 25 to 35 ends in wedge 1, whose lower edge of 30 has
  // been crossed. A step back from 35 to 25 ends in wedge 0, so its upper edge counts, again 30.
  const float boundary = (isClockwise ? wedge : wedge + 1) * anglePerWedge;
  const auto [behind, ahead] = isClockwise ? std::pair(before, currentRotation) : std::pair(currentRotation, before);
  if (behind < boundary && boundary <= ahead) PlayPointerSound();

  const float way = currentRotation / anglePerWedge - wedge;  // through the wedge under the pointer
  if (pointerGlow) pointerGlow->color.a = !useDynamicGlow ? pointerAlpha : isClockwise ? 1 - way : way;
}

// A fast wheel is quicker than the click.
void ZenKoraWheelPointer::PlayPointerSound() {
  wheelClickSound->InterruptReset(true);
  wheelClickSound->PerformDelayAction({});
}

// A wheel that isn't spinning at all ends the wait at once.
Routine DelayedWheelSlowdown::DelayForTime() {
  while (wheel->SpinningForever() || (wheel->Spinning() && wheel->CurrentSpeed() > speed)) co_await NextFrame();
}

// The other wheel

void ZenKoraWheel::Describe(Fields& fields) {
  Wheel::Describe(fields);
  fields(NAMED(allowCreep));
}

Routine ZenKoraWheel::HandleWheelSummary(bool) {
  co_await NextFrame();
  FireSummaryComplete();
}

}  // namespace Games::ZnKra_5R
