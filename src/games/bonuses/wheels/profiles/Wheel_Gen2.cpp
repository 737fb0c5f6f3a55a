/*
 * Turns an object frame by frame through a row of profiles. A spin queues them and starts a
 * routine, which adds the frame's time to the running element, moves on when that is over and
 * turns the object. The first profile holds its last element until SetWheelStop() has given an
 * angle; then the one marked for adjustment is fitted so that everything after it ends there. The
 * angle at a moment is currentAngle, where the running element began, moved by
 * currentElementDistance in the direction of the active profile.
 */
#include "Wheel_Gen2.h"

#include "games/core/GameLoadUtility.h"

namespace Games::Shared {

static const Registered<Wheel_Gen2> registeredWheel_Gen2;

void Wheel_Gen2::Describe(Fields& fields) {
  fields(NAMED(wedgeCount, axis, rotationOffset, useInvertedDirection, spinForeverProfile, stopAngleAdjustment,
               spinToStopProfile, _pointerController));
}

void Wheel_Gen2::Spin(float wheelSpeed, WheelRotation rotation) {
  if (spinning) return;  // what turns already keeps its profiles
  spinForeverProfile->AdjustForSpin(wheelSpeed, rotation);
  if (stopAngleAdjustment) stopAngleAdjustment->AdjustForSpin(wheelSpeed, rotation);
  spinToStopProfile->AdjustForSpin(wheelSpeed, rotation);
  SpinWithoutStop(spinForeverProfile, stopAngleAdjustment, spinToStopProfile);
}

void Wheel_Gen2::SpinWithoutStop(const Ref<IWheelSpinProfile>& bufferProfile,
                                 const Ref<IWheelSpinProfile>& angleAdjustmentProfile,
                                 const Ref<IWheelSpinProfile>& toStopProfile) {
  if (spinning) return;
  if (_pointerController) _pointerController->SetAllowPointerFlick(true);
  for (const auto& profile : {bufferProfile, angleAdjustmentProfile, toStopProfile}) {
    // This changes the profile itself. Spin() sets the direction anew just before, so its
    // inversions don't add up from one spin to the next.
    if (useInvertedDirection && profile) profile->SetClockwise(!profile->Clockwise());
  }
  currentAngle = AngleOfObject();
  currentElementDistance = 0;
  WheelSpinStarted(*this);
  currentSpeed = previousElementsDistance = 0;
  activeSpinProfile = bufferProfile;
  spinning = spinningForever = true;
  // Below 0 means that there is no earlier frame to compare with.
  previousAngle = -1;
  // One profile of the queue is marked for adjustment: the middle one, or the last when there is
  // no middle one.
  queuedSpinProfiles = {{toStopProfile, !angleAdjustmentProfile}};
  if (angleAdjustmentProfile) queuedSpinProfiles.insert(queuedSpinProfiles.begin(), {angleAdjustmentProfile, true});
  currentElementIndex = 0;
  currentElementDuration = currentElementDistance = 0;
  // After Slam() the old routine still waits for its next frame. It would find the wheel spinning
  // again and advance the new spin a second time.
  StopRoutines();
  StartRoutine(SpinRoutine());
}

void Wheel_Gen2::SetWheelStop(float angle) {
  // With 8 wedges and an offset of 15, wedge 2 is at 270 and stops at 285; wedge 0 is at 360 and
  // stops at 15.
  stopAngle = std::fmod(rotationOffset + angle, 360.0f);
  spinningForever = false;
}

Routine Wheel_Gen2::SpinRoutine() {
  // Slam() ends this through the flag, a full spin through Advance(). Both lead to CompleteSpin(),
  // so the end is announced either way.
  while (spinning && !Advance(Clock::FrameTime())) {
    CheckEventAngles();
    TurnObject(CurrentAngle());
    co_await NextFrame();
  }
  CompleteSpin();
}

bool Wheel_Gen2::Advance(float seconds) {
  const float before = previousElementsDistance + currentElementDistance;
  currentElementDuration += seconds;
  bool isOver = false;
  // One long frame can finish several elements, and even a profile. The loop goes on until an
  // element isn't over yet or nothing is queued any more.
  while (!isOver && AdvanceElement()) {
    isOver = currentElementIndex == activeSpinProfile->Count() && !StartNextProfile();
  }
  // Measured over all elements that the frame has touched. A frame without time keeps the last
  // speed instead of dividing by 0.
  if (seconds > 0) currentSpeed = (previousElementsDistance + currentElementDistance - before) / seconds;
  if (_pointerController) _pointerController->UpdatePointerLimits(currentSpeed);
  return isOver;
}

// True when it is over.
bool Wheel_Gen2::AdvanceElement() {
  const IWheelSpinElement& element = (*activeSpinProfile)[currentElementIndex];
  const bool isLast = currentElementIndex == activeSpinProfile->Count() - 1;
  currentElementDistance = element.GetDistance(currentElementDuration);
  const bool isOver = currentElementDistance > element.Angle() || currentElementDuration > element.Duration();
  if (!isOver || (isLast && spinningForever)) return false;
  // What is adjusted next begins where the wheel really is. All others begin where and when they were planned to.
  const bool keepsOvershoot = isLast && !queuedSpinProfiles.empty() && queuedSpinProfiles.front().adjust;
  // An element of 90 degrees in 2 seconds that is seen at 2.1 counts as 90, and the next one
  // starts with the 0.1 left over. Before an adjusted profile the 94.5 degrees really turned stay,
  // and the time starts at 0.
  if (!keepsOvershoot) currentElementDistance = element.Angle();
  currentElementDuration = keepsOvershoot ? 0 : std::max(0.0f, currentElementDuration - element.Duration());
  previousElementsDistance += currentElementDistance;
  // Turned() asks the active profile for the direction, so this has to happen before
  // StartNextProfile() changes it.
  currentAngle = Turned(currentAngle, currentElementDistance);
  currentElementDistance = 0;
  ++currentElementIndex;
  WheelElementComplete(*this, element);
  return true;
}

bool Wheel_Gen2::StartNextProfile() {
  if (queuedSpinProfiles.empty()) return false;
  // A copy, since the erase below destroys the entry.
  const Queued next = queuedSpinProfiles.front();
  queuedSpinProfiles.erase(queuedSpinProfiles.begin());
  activeSpinProfile = next.profile;
  currentElementIndex = 0;
  if (!next.adjust) return true;
  // What comes after it is played as it is, so this one has to end before the stop by as much.
  float start = CurrentAngle();
  // At 100, with 70 degrees clockwise still to come afterwards, the start counts as 30. For a stop
  // at 10 this profile then turns 20: 100 - 20 - 70 = 10. The later ones are taken to turn the
  // same way as this one.
  for (const Queued& later : queuedSpinProfiles) start = Turned(start, later.profile->TotalAngle());
  activeSpinProfile->AdjustForFinalAngle(start, stopAngle);
  return true;
}

void Wheel_Gen2::CompleteSpin() {
  // Cleared before Snap(), which otherwise would treat the angle as a point in the middle of an
  // element.
  spinning = false;
  Snap(stopAngle);
  currentElementDuration = currentElementDistance = 0;
  GameLoadUtility::RunAfterGameReceivesControl({this, [this] { WheelSpinComplete(*this); }});
}

void Wheel_Gen2::Slam() {
  // While the wheel waits for its result, stopAngle is still that of an earlier spin.
  if (!spinning || spinningForever) return;
  spinning = false;
  Snap(stopAngle);
}

void Wheel_Gen2::Snap(float angle) {
  // Snapped to 50 after 20 degrees clockwise, the element is said to have begun at 70, so that
  // CurrentAngle() gives 50.
  currentAngle = spinning ? Turned(angle, -currentElementDistance) : angle;  // what turns goes on from there
  if (!spinning) currentElementDistance = 0;
  TurnObject(angle);
}

void Wheel_Gen2::TurnObject(float angle) {
  glm::vec3 angles(0);
  angles[static_cast<int>(axis)] = angle;
  Owner().SetLocalAngles(angles);
}

float Wheel_Gen2::CurrentAngle() const {
  const float angle =
      std::fmod(activeSpinProfile ? Turned(currentAngle, currentElementDistance) : currentAngle, 360.0f);
  // fmod keeps the sign, and turning clockwise leads below 0: -30 becomes 330.
  return angle < 0 ? angle + 360 : angle;
}

void Wheel_Gen2::AddEventAngle(float angle) {
  if (std::find(eventAngles.begin(), eventAngles.end(), angle) == eventAngles.end()) eventAngles.push_back(angle);
}

void Wheel_Gen2::AddEventAngles(const std::vector<float>& angles) {
  for (const float angle : angles) AddEventAngle(angle);
}

void Wheel_Gen2::RemoveEventAngles(const std::vector<float>& angles) {
  for (const float angle : angles) RemoveEventAngle(angle);
}

void Wheel_Gen2::CheckEventAngles() {
  const float now = CurrentAngle(), before = std::exchange(previousAngle, now);
  if (before < 0) return;
  const float low = std::min(now, before), high = std::max(now, before);
  // Clockwise lowers the angle, so a rise means that it went through 0. From 10 to 350 the angles
  // up to 10 and from 350 on have gone by, not those between. This holds for steps of less than a
  // full turn.
  const bool passesZero = activeSpinProfile->Clockwise() ? now > before : now < before;
  // Goes through a copy, because a listener may add or remove event angles while it is called.
  for (const float angle : std::vector(eventAngles)) {
    const bool isBetween = angle >= low && angle <= high;
    if (passesZero ? angle <= low || angle >= high : isBetween) AngleReached(angle);
  }
}

}  // namespace Games::Shared
