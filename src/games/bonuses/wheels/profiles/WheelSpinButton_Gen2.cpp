/*
 * Watches a player's hand on a Wheel_Gen2 and turns a tap, a throw or a timeout into one
 * ButtonPressEvent. Switching the button on arms the detectors and the auto-spin timer; Grab, Drag
 * and Release then share the finger's last direction, the measured speed and the angle turned so
 * far. Every way to a spin ends in Request, which switches the button off before it tells the
 * listeners, so it has to be switched on again for the next spin. The second class plays a step
 * when the wheel, or the hand turning it, passes one of its angles.
 */
#include "WheelSpinButton_Gen2.h"

#include "engine/input/Input.h"
#include "games/core/GameLoadUtility.h"

namespace Games::Shared {

static const Registered<WheelSpinButton_Gen2> registeredWheelSpinButton_Gen2;
static const Registered<WheelSpinAngleEventDelay> registeredWheelSpinAngleEventDelay;

void WheelSpinButton_Gen2::Describe(Fields& fields) {
  fields(NAMED(wheel, _spinInputDetector, _pointerController, autoSpinDelayTime, allowRandomSpinDirection,
               minButtonSpeed, maxButtonSpeed, touchCameras));
}

void WheelSpinButton_Gen2::OnCreated() {
  MouseClickDetector& detector = wheel->Owner().Ensure<MouseClickDetector>();
  detector.MouseDownEvent.Add(this, &WheelSpinButton_Gen2::Grab);
  detector.MouseDragEvent.Add(this, &WheelSpinButton_Gen2::Drag);
  detector.MouseUpEvent.Add(this, &WheelSpinButton_Gen2::Release);
}

void WheelSpinButton_Gen2::OnEnabled() {
  wheel->Owner().Get<MouseClickDetector>()->SwitchOn(true);
  if (_spinInputDetector) {
    _spinInputDetector->SlamInputReceived.Add(this, &WheelSpinButton_Gen2::Tap);
    _spinInputDetector->Initialize();
    _spinInputDetector->Enable(true);
  }
  StartRoutine(AutoSpin());
}

void WheelSpinButton_Gen2::OnDisabled() {
  StopRoutines();
  // The next turn starts from nothing: a speed left over from the last throw would make Release
  // take a plain tap for another throw.
  handSpeed.Reset();
  rotationSpeed = turned = 0;
  toFingerLastFrame = glm::vec2(0);
  // The wheel may already be gone when the scene is torn down.
  if (wheel) wheel->Owner().Get<MouseClickDetector>()->SwitchOn(false);
  if (!_spinInputDetector) return;
  _spinInputDetector->SlamInputReceived.Remove(this, &WheelSpinButton_Gen2::Tap);
  _spinInputDetector->Enable(false);
  _spinInputDetector->Cleanup();
}

Routine WheelSpinButton_Gen2::AutoSpin() {
  co_await Seconds(autoSpinDelayTime);
  // The time may run out while the game is without control, so the spin waits for it. By then the
  // player may have spun the wheel himself, hence the second look at Running.
  GameLoadUtility::RunAfterGameReceivesControl({this, [this] {
                                                  if (Running()) Tap();
                                                }});
}

std::optional<glm::vec2> WheelSpinButton_Gen2::ToFinger() const {
  if (!Running() || !GameLoadUtility::GameHasControl()) return {};
  const glm::vec2 finger = Input::Position();
  std::vector<Ref<Camera>> cameras = touchCameras;
  if (cameras.empty()) cameras = {Camera::Main()};
  for (const auto& camera : cameras) {
    // The first running camera whose picture holds the finger decides; the rest aren't asked.
    if (!camera || !camera->Running() || !camera->PixelRect().Contains(finger)) continue;
    const glm::vec2 away = finger - glm::vec2(camera->WorldToScreen(wheel->Owner().WorldPosition()));
    // Both points are in screen pixels. A finger on the very middle yields the zero vector as it
    // is, because normalizing it would divide by zero; no value at all means that no camera sees
    // the finger or the game has no control.
    return away == glm::vec2(0) ? away : glm::normalize(away);
  }
  return {};
}

void WheelSpinButton_Gen2::Grab() {
  const auto finger = ToFinger();
  if (!finger) return;
  // This ends the auto-spin timer, so the wheel can't start by itself in the player's hand.
  StopRoutines();
  toFingerLastFrame = *finger;
  turned = 0;
  previousRotation = wheel->Owner().LocalAngles()[static_cast<int>(wheel->Axis())];
  WheelGrabbedEvent();
}

void WheelSpinButton_Gen2::Drag() {
  const auto finger = ToFinger();
  if (!finger || toFingerLastFrame == glm::vec2(0)) return;
  const glm::vec2 before = std::exchange(toFingerLastFrame, *finger);
  const glm::mat4 seen = wheel->Owner().WorldMatrix();
  // The x and y parts of the wheel's first two axes form a determinant that is positive when it is
  // seen from the front. A scale of -1 in x makes it negative, so the side becomes -1.
  const bool isFront = seen[0].x * seen[1].y > seen[0].y * seen[1].x;
  const float side = isFront ? 1.0f : -1.0f;  // from behind, and in a mirror, it turns the other way
  // From (1, 0) to (0, 1) this is 90 degrees from the front and -90 from behind.
  const float step =
      side * glm::degrees(std::atan2(before.x * finger->y - before.y * finger->x, glm::dot(before, *finger)));
  rotationSpeed = handSpeed.After(step);
  if (_pointerController) {
    _pointerController->SetAllowPointerFlick(true);
    _pointerController->UpdatePointerDirection(
        rotationSpeed > 0 ? WheelRotation::Clockwise : WheelRotation::CounterClockwise, rotationSpeed);
  }
  turned += step;
  // Adding 720 keeps the result from 0 to 360 when the step is negative: 10 with a step of -30
  // gives 700, and so 340.
  previousRotation = std::fmod(previousRotation + step + 720, 360.0f);
  glm::vec3 angles(0);
  angles[static_cast<int>(wheel->Axis())] = previousRotation;
  wheel->Owner().SetLocalAngles(angles);
  WheelRotatedEvent(previousRotation);
}

void WheelSpinButton_Gen2::Release() {
  static constexpr float slowestThrow = 100, atRest = 1;
  if (!Running() || !GameLoadUtility::GameHasControl()) return;
  // Only a wheel that is both slow and less than a degree from where it was taken counts as
  // tapped. Turned by 25 degrees and let go at -40, it is thrown at 100 with a falling angle.
  if (std::abs(rotationSpeed) < slowestThrow && std::abs(turned) < atRest) return Tap();
  // A wheel that is hardly thrown at all would never arrive.
  Request(std::max(std::abs(rotationSpeed), slowestThrow), rotationSpeed < 0);
}

void WheelSpinButton_Gen2::Tap() {
  const float speed = Random::Shared().Range(minButtonSpeed, maxButtonSpeed);
  // Without random directions a tap makes the angle fall.
  Request(speed, !allowRandomSpinDirection || Random::Shared().Range(0, 2) == 0);
}

// The wheel may turn all directions round.
void WheelSpinButton_Gen2::Request(float speed, bool isFalling) {
  // A falling angle means clockwise on a normal wheel and counterclockwise on an inverted one; a
  // rising angle is the reverse.
  const WheelRotation rotation =
      isFalling != wheel->DirectionInverted() ? WheelRotation::Clockwise : WheelRotation::CounterClockwise;
  // OnDisabled clears rotationSpeed here, which is why the speed comes in as an argument. A
  // listener that switches the button on again isn't undone afterwards.
  SwitchOn(false);
  if (_pointerController) _pointerController->UpdatePointerDirection(rotation, speed);
  ButtonPressEvent({speed, rotation});
}

void WheelSpinAngleEventDelay::Describe(Fields& fields) {
  fields(NAMED(spinController, spinButton, delay, eventAngles, eventRegisterTime));
}

void WheelSpinAngleEventDelay::OnCreated() {
  if (eventRegisterTime == RegisterTime::Awake) Register(true);
}

void WheelSpinAngleEventDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  // The step itself doesn't wait for an angle: it starts listening and reports its end at once.
  if (eventRegisterTime == RegisterTime::DelayCleanup) Register(true);
  delayFinished(*this);
}

void WheelSpinAngleEventDelay::Cleanup() {
  if (eventRegisterTime == RegisterTime::DelayCleanup) Register(false);
}

void WheelSpinAngleEventDelay::Register(bool listen) {
  if (eventAngles.empty()) return;
  if (spinController) {
    // Removing first leaves a single subscription when the step is played again before its
    // clean-up.
    spinController->AngleReached.Remove(this, &WheelSpinAngleEventDelay::WheelPassed);
    listen ? spinController->AddEventAngles(eventAngles) : spinController->RemoveEventAngles(eventAngles);
    if (listen) spinController->AngleReached.Add(this, &WheelSpinAngleEventDelay::WheelPassed);
  }
  if (spinButton) {
    spinButton->WheelRotatedEvent.Remove(this, &WheelSpinAngleEventDelay::HandTurned);
    if (listen) spinButton->WheelRotatedEvent.Add(this, &WheelSpinAngleEventDelay::HandTurned);
  }
}

void WheelSpinAngleEventDelay::WheelPassed(float angle) {
  // The comparison is exact, and an angle outside this list plays nothing.
  if (std::find(eventAngles.begin(), eventAngles.end(), angle) != eventAngles.end()) Hit();
}

// A hand takes the shorter way. Where it started was heard already.
void WheelSpinAngleEventDelay::HandTurned(float angle) {
  const float before = std::exchange(lastSpinButtonAngle, angle);
  const float low = std::min(before, angle), high = std::max(before, angle);
  // From 350 to 10 the difference is 340, so the hand went through zero: 5 and 355 were passed,
  // 180 was not. From 20 to 50 the angles between count, with 50 but without 20.
  const bool passesZero = high - low > 180;
  const auto isPassed = [=](float each) {
    return each != before && (passesZero ? each <= low || each >= high : each >= low && each <= high);
  };
  if (std::any_of(eventAngles.begin(), eventAngles.end(), isPassed)) Hit();
}

// Once a frame, however many went by.
void WheelSpinAngleEventDelay::Hit() {
  // Wheel and hand share this mark. It starts at -1, which no frame has, so the first hit plays.
  if (std::exchange(lastHit, Clock::Frame()) != Clock::Frame()) delay->PerformDelayAction({});
}

}  // namespace Games::Shared
