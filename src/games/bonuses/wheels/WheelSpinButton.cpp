/*
 * Turns a press, a throw by hand or a timeout into a spin request, which goes out as
 * ButtonPressEvent with a speed and a direction. The touch state decides what moves the pivot:
 * FixedUpdate follows the finger while Held and eases back while Returning, Update turns it on
 * while Spinning. Grab and release switch between these states, and they do nothing until
 * ActivateSpinButton has set inputEnabled. After the request the pivot keeps turning at
 * rotationSpeed until it is slammed or reset, or until StopFixedUpdateAfterSpin hands the turning
 * over.
 */
#include "WheelSpinButton.h"

#include "engine/input/Collider2D.h"
#include "engine/input/Input.h"
#include "games/core/GameLoadUtility.h"

namespace Games::Shared {

using Rotation = Shared::WheelRotation;

static const Registered<MouseClickDetector> registeredMouseClickDetector;
static const Registered<WheelSpinButton> registeredWheelSpinButton;
static const Registered<MultiCameraWheelSpinButton> registeredMultiCameraWheelSpinButton;

void WheelSpinButton::Describe(Fields& fields) {
  fields(
      NAMED(dummyWheelObject, dummyWheelPivot, mainCamera, wheelPointer, allowRandomSpinDirection, autoSpinDelayTime));
}

void WheelSpinButton::OnStarted() {
  MouseClickDetector* detector = dummyWheelObject->Get<MouseClickDetector>();
  // Without the detector no grab or release would arrive, so a scene set up without one ends here
  // with an exception.
  if (!detector) {
    throw std::logic_error(dummyWheelObject->name +
                           " must have a MouseClickDetector component in order for the spin button to work.");
  }
  detector->MouseDownEvent.Add(this, &WheelSpinButton::OnWheelGrabbed);
  detector->MouseUpEvent.Add(this, &WheelSpinButton::OnWheelReleased);
  if (!inputEnabled) DeactivateSpinButton();  // the scene may have been quicker
}

void WheelSpinButton::AllowTouch(bool allow) const {
  if (Collider2D* collider = dummyWheelObject->Get<Collider2D>()) collider->SwitchOn(allow);
}

void WheelSpinButton::ActivateSpinButton() {
  // The marks of the last spin must go first: spinButtonPressed would make OnButtonPressed return
  // at once, and wheelSlammable would let a touch stop the next spin before its answer is there.
  spinButtonPressed = wheelSlammable = false;
  AllowTouch(true);
  ResetDummyWheelRotation();
  dummyWheelObject->SetActive(true);
  inputEnabled = true;
}

void WheelSpinButton::DeactivateSpinButton() {
  inputEnabled = false;
  AllowTouch(false);
  ResetDummyWheelRotation();
}

void WheelSpinButton::ResetDummyWheelRotation() {
  if (wheelPointer) wheelPointer->AllowPegColliders(false);
  spinButtonRotating = false;
  rotationSpeed = 0;
  handSpeed.Reset();
  if (!pivotDefaultAngle) pivotDefaultAngle = PivotAngle();  // nobody has turned it yet
  // With a rest angle of 10 and the pivot at 40 this turns by -30. At rest already, TurnPivot
  // returns without an event.
  TurnPivot(*pivotDefaultAngle - PivotAngle());
  spinButtonTouchState = TouchState::Idle;
}

void WheelSpinButton::SetWheelRotation(Rotation value) {
  // Listeners hear only of a change, and by then releasedRotation holds the new value.
  if (std::exchange(releasedRotation, value) != value) WheelRotationDirectionChanged(value);
}

void WheelSpinButton::StartAutoSpinDelay() {
  autoSpin.Stop();
  autoSpin = StartRoutine(AutoSpinDelay());
}

Routine WheelSpinButton::AutoSpinDelay() {
  co_await Seconds(autoSpinDelayTime);
  OnSpinButtonPressed();
}

void WheelSpinButton::OnSpinButtonPressed() {
  if (!inputEnabled) return;
  // A press that comes while the wheel is held or swinging back, or before the game has control,
  // starts the delay anew, so it is tried again after autoSpinDelayTime.
  const bool canSpin = spinButtonTouchState == TouchState::Idle && GameLoadUtility::GameHasControl();
  canSpin ? OnButtonPressed() : StartAutoSpinDelay();
}

void WheelSpinButton::OnButtonPressed() {
  if (spinButtonPressed) return;
  StopAutoSpinDelay();
  spinButtonPressed = true;
  rotationSpeed = static_cast<float>(Random::Shared().Range(180, 360));
  SetWheelRotation(Rotation::Clockwise);
  if (allowRandomSpinDirection && Random::Shared().Range(0, 2) == 1) {
    rotationSpeed = -rotationSpeed;
    SetWheelRotation(Rotation::CounterClockwise);
  }
  spinButtonRotating = true;
  spinButtonTouchState = TouchState::Spinning;
  if (wheelPointer) wheelPointer->UpdatePointerDirection(releasedRotation, rotationSpeed);
  InvokeButtonPressEvent({rotationSpeed, releasedRotation});
}

// The numbers on the wheel can be touched even while the wheel itself can't.
void WheelSpinButton::OnWheelGrabbed() {
  if (!inputEnabled || !GameLoadUtility::GameHasControl()) return;
  if (wheelPointer) wheelPointer->SetAllowPointerFlick(false);
  // A touch on a spinning wheel stops it only after HandleServerResponseReceived. Before that the
  // state stays as it is, though WheelGrabbedEvent still fires.
  const bool hasSpun = spinButtonTouchState == TouchState::Spinning || spinButtonTouchState == TouchState::Stopped;
  if (spinButtonTouchState == TouchState::Idle || spinButtonTouchState == TouchState::Returning) {
    toFingerLastFrame.reset();
    handSpeed.Reset();
    rotationSpeed = 0;
    spinButtonTouchState = TouchState::Held;
  } else if (hasSpun && wheelSlammable) {
    spinButtonTouchState = TouchState::Stopped;
    ButtonSlammedEvent();
  }
  WheelGrabbedEvent();
}

void WheelSpinButton::OnWheelReleased() {
  static constexpr float slowestThrow = 100, atRest = 1;
  if (!inputEnabled || spinButtonTouchState == TouchState::Stopped || spinButtonTouchState == TouchState::Spinning)
    return;
  const bool hasControl = GameLoadUtility::GameHasControl();
  // Speed is checked first, so a quick throw let go near the rest angle is still a throw. At 99
  // degrees a second, half a degree off rest counts as a tap, and 5 degrees off swings back.
  // Without control even a fast throw swings back.
  if (hasControl && std::abs(rotationSpeed) >= slowestThrow) {
    Throw();
  } else if (hasControl && std::abs(PivotAngle() - *pivotDefaultAngle) < atRest) {
    OnButtonPressed();
  } else if (spinButtonTouchState == TouchState::Held) {
    spinButtonTouchState = TouchState::Returning;
    WheelReleasedEvent();
  }
}

void WheelSpinButton::Throw() {
  // A speed this high comes from WheelRotationHelper, which has also set spinButtonRotating, so
  // Update carries on in the hand's speed without a break.
  spinButtonTouchState = TouchState::Spinning;
  spinButtonPressed = true;
  SetWheelRotation(rotationSpeed < 0 ? Rotation::CounterClockwise : Rotation::Clockwise);
  if (wheelPointer) wheelPointer->UpdatePointerDirection(releasedRotation, rotationSpeed);
  InvokeButtonPressEvent({rotationSpeed, releasedRotation});
}

void WheelSpinButton::FixedUpdate() {
  if (spinButtonTouchState == TouchState::Held) {
    UpdateManualWheelRotation();
  } else {
    toFingerLastFrame.reset();
  }
  if (spinButtonTouchState == TouchState::Returning) SpringButtonBackToNeutral();
  if (spinButtonTouchState == TouchState::Spinning && spinButtonRotating && wheelPointer)
    wheelPointer->UpdatePointerDirection(releasedRotation, rotationSpeed);
}

void WheelSpinButton::Update() {
  // At 180 degrees a second, a frame of 1/60 second turns the pivot by 3 degrees.
  if (spinButtonTouchState == TouchState::Spinning && spinButtonRotating) TurnPivot(rotationSpeed * Clock::FrameTime());
}

void WheelSpinButton::UpdateManualWheelRotation() {
  if (const Camera* camera = mainCamera ? mainCamera.Get() : Camera::Main()) FollowFinger(*camera);
}

bool WheelSpinButton::FollowFinger(const Camera& camera) {
  const glm::vec2 finger = Input::Position();
  if (!camera.PixelRect().Contains(finger)) return false;
  const glm::vec2 away = camera.ScreenToWorld({finger, 0}) - dummyWheelObject->WorldPosition();
  // A finger right on the centre gives no direction, and a zero vector can't be normalized. The
  // camera still counts as seeing it.
  if (away != glm::vec2(0)) WheelRotationHelper(glm::normalize(away));
  return true;
}

void WheelSpinButton::WheelRotationHelper(glm::vec2 toFinger) {
  const std::optional<glm::vec2> before = std::exchange(toFingerLastFrame, toFinger);
  // The first frame of a hold has nothing to compare with and only stores its direction.
  if (!before) return;
  const float counterclockwise = before->x * toFinger.y - before->y * toFinger.x;
  // The cross product gives the sign and the dot product the rest. From (1, 0) to (0, 1) they are
  // 1 and 0, so atan2 yields 90 degrees and the angle is -90: counterclockwise is negative, as in
  // SpinButtonPressedEventArgs.
  const float angle = -glm::degrees(std::atan2(counterclockwise, glm::dot(*before, toFinger)));
  rotationSpeed = handSpeed.After(angle);
  if (wheelPointer) {
    wheelPointer->SetAllowPointerFlick(false);
    if (rotationSpeed != 0)
      wheelPointer->UpdatePointerDirection(rotationSpeed > 0 ? Rotation::Clockwise : Rotation::CounterClockwise,
                                           rotationSpeed);
  }
  spinButtonRotating = true;
  TurnPivot(angle);
}

void WheelSpinButton::SpringButtonBackToNeutral() {
  static constexpr float shareOfTheWay = 0.15f, closeEnough = 0.05f;
  // Each physics step covers 15 percent of what is left: 40 degrees off becomes 34, then 28.9.
  // That alone would never arrive, so the last 0.05 degrees are left to the reset, which also
  // makes the state Idle.
  TurnPivot((*pivotDefaultAngle - PivotAngle()) * shareOfTheWay);
  if (std::abs(PivotAngle() - *pivotDefaultAngle) <= closeEnough) ResetDummyWheelRotation();
}

float WheelSpinButton::PivotAngle() const { return dummyWheelPivot->LocalAngles().z; }

void WheelSpinButton::TurnPivot(float degrees) {
  if (degrees == 0) return;
  // The 720 keeps the dividend positive, since fmod takes its sign. From -170, a turn by -30 gives
  // 520 and so 160.
  const float angle = std::fmod(PivotAngle() + degrees + 720, 360.0f);
  glm::vec3 angles = dummyWheelPivot->LocalAngles();
  angles.z = angle;
  dummyWheelPivot->SetLocalAngles(angles);
  ButtonRotatedEvent(angle);
}

void MultiCameraWheelSpinButton::Describe(Fields& fields) {
  WheelSpinButton::Describe(fields);
  fields(NAMED(wheelCameras));
}

void MultiCameraWheelSpinButton::OnCreated() {
  if (mainCamera && std::find(wheelCameras.begin(), wheelCameras.end(), mainCamera) == wheelCameras.end())
    wheelCameras.push_back(mainCamera);
}

void MultiCameraWheelSpinButton::UpdateManualWheelRotation() {
  if (wheelCameras.empty()) return WheelSpinButton::UpdateManualWheelRotation();
  for (const auto& camera : wheelCameras) {
    // The first running camera that sees the finger wins, so one movement isn't applied twice. If
    // none does, the wheel stays put for this step.
    if (camera && camera->Running() && FollowFinger(*camera)) return;
  }
}

}  // namespace Games::Shared
