/*
 * Plans a spin as a chain of phases and plays it back on the z angle of wheelCenter. The phases of
 * speeding up, slowing down and creeping are worked out first, then the coast is made long enough
 * for the sum to end on the stop angle. FixedUpdate moves the time on and changes phases, while
 * Update draws the moments between steps. Both take the angle from AngleIn, which computes it from
 * the start of the phase. SetupData must run before the planning, which reads its signed speeds.
 */
#include "WheelRotationController.h"

#include "engine/bodies/Body.h"

namespace Games::Shared {

static const Registered<WheelSpinInfo> registeredWheelSpinInfo;
static const Registered<WheelRotationController> registeredWheelRotationController;

void SpinStateInfo::SetupAccelerateAtSpeed(double start, double end, double acceleration) {
  startSpeed = start;
  accelerationSpeed = acceleration;
  // Negative if the acceleration points away from the end speed; then both signs are turned. From
  // 300 to 200 at 50 gives -2, so it becomes 2 seconds at -50 and a way of 600 - 100 = 500
  // degrees. The acceleration must not be 0.
  StateDuration = (end - start) / acceleration;
  if (StateDuration < 0) {
    StateDuration = -StateDuration;
    accelerationSpeed = -acceleration;
  }
  SpinDistance = CalculateCurrentAngle(StateDuration);
}

void SpinStateInfo::SetupAccelerateForDuration(double start, double end, double duration) {
  startSpeed = start;
  // A duration of 0 or less gets no acceleration, which spares the division by 0.
  accelerationSpeed = duration > 0 ? (end - start) / duration : 0;
  StateDuration = duration;
  SpinDistance = CalculateCurrentAngle(duration);
}

void WheelSpinInfo::Describe(Fields& fields) {
  fields(NAMED(maxRotationSpeed, acceleration, maxCreepSegments, creepSpeed, randomizeCreepDistance, wheelInfo));
}

void WheelSpinInfo::SetupData(WheelRotation rotation, bool enableCreep) {
  const float sign = rotation == WheelRotation::Clockwise ? 1.0f : -1.0f;
  SegmentsToCreep = !enableCreep             ? 0
                    : randomizeCreepDistance ? Random::Shared().Range(0, maxCreepSegments)
                                             : maxCreepSegments;
  CreepSpeed = enableCreep ? sign * creepSpeed : 0;
  // Slowing down ends at the very speed with which the creep begins, so there is no jolt between
  // them. Without a creep it ends at 0.
  SpeedToDecelerateTo = SegmentsToCreep > 0 ? CreepSpeed : 0;
  MaxRotationSpeed = sign * maxRotationSpeed;
  Acceleration = sign * acceleration;
}

void WheelRotationController::Describe(Fields& fields) {
  fields(NAMED(wheelCenter, wheelPointer, wheelSpinInfo, numberOfWheelSegments));
}

void WheelRotationController::LoadAudio() {
  if (wheelPointer) wheelPointer->LoadAudio();
}

void WheelRotationController::UnloadAudio() {
  if (wheelPointer) wheelPointer->UnloadAudio();
}

void WheelRotationController::Spin(int stopIndex, float initialSpeed, WheelRotation rotation, bool enableCreep) {
  if (wheelPointer) wheelPointer->SetAllowPointerFlick(true);
  spinStartingAngle = CurrentAngle();
  savedRotation = rotation;
  // Must come before the planning: SetupCoastState would take a coast still running from an
  // earlier spin for part of this one.
  running = SpinStateInfo();
  wheelSpinInfo->SetupData(rotation, enableCreep);
  SetupStateInfo(stopIndex, initialSpeed, rotation, wheelSpinInfo->SegmentsToCreep);
  currentStateStartingAngle = spinStartingAngle;
  ChangeStates(SpinState::Accelerate, true);
  // The picture may be ahead of the last step by up to one step. The phase starts that much below
  // 0, so the time drawn now is its time 0 and the wheel sets off from where it is seen.
  currentStateTime = -std::clamp(ahead, 0.0, double(Body::step));
}

void WheelRotationController::UpdateSpin(int stopIndex) {
  if (running.State != SpinState::Accelerate && running.State != SpinState::Coast) return;
  SetupPostAccelStates(stopIndex, savedRotation, wheelSpinInfo->SegmentsToCreep);
  // running is a copy, so the new coast has to be put in its place. Its time and starting angle go
  // on as they were. While the wheel still speeds up this isn't needed, as ChangeStates fetches
  // the coast later.
  if (running.State == SpinState::Coast) running = coastStateInfo;
}

void WheelRotationController::SpinForever(float initialSpeed, WheelRotation rotation) {
  if (wheelPointer) wheelPointer->SetAllowPointerFlick(true);
  currentStateStartingAngle = spinStartingAngle = CurrentAngle();
  wheelSpinInfo->SetupData(rotation, false);
  infiniteStateInfo = SpinStateInfo(SpinState::Infinite);
  // The duration of -1 is never compared, because FixedUpdate and AngleIn ask for Infinite first.
  infiniteStateInfo.SetupSpeedForDuration(initialSpeed, -1);
  ChangeStates(SpinState::Infinite, false);
  currentStateTime = -std::clamp(ahead, 0.0, double(Body::step));
}

void WheelRotationController::SetupStateInfo(int stopIndex, float initialSpeed, WheelRotation rotation,
                                             int segmentsToCreep) {
  accelerationStateInfo = SpinStateInfo(SpinState::Accelerate, SpinState::Coast);
  accelerationStateInfo.SetupAccelerateAtSpeed(initialSpeed, wheelSpinInfo->MaxRotationSpeed,
                                               wheelSpinInfo->Acceleration);
  SetupPostAccelStates(stopIndex, rotation, segmentsToCreep);
}

void WheelRotationController::SetupPostAccelStates(int stopIndex, WheelRotation rotation, int segmentsToCreep) {
  const WheelSpinInfo& info = *wheelSpinInfo;
  // With 16 wedges, index 4 lies at 360 - 22.5 * 4 = 270 degrees.
  endAngle = 360 - 360.0 / numberOfWheelSegments * stopIndex;
  decelerationStateInfo =
      SpinStateInfo(SpinState::Decelerate, segmentsToCreep > 0 ? SpinState::Creep : SpinState::Stopped);
  decelerationStateInfo.SetupAccelerateForDuration(info.MaxRotationSpeed, info.SpeedToDecelerateTo,
                                                   info.wheelInfo.decelerationTime);
  SetupCreepState(segmentsToCreep);
  SetupCoastState(stopIndex, rotation);
}

void WheelRotationController::SetupCreepState(int segmentsToCreep) {
  creepStateInfo = SpinStateInfo(SpinState::Creep);
  // Without a creep its distance and duration stay 0 and add nothing to the sums in
  // SetupCoastState.
  if (segmentsToCreep <= 0) return;
  const double speed = wheelSpinInfo->CreepSpeed;
  // Two of 16 wedges are 45 degrees, which take 3 seconds at a speed of 15.
  creepStateInfo.SetupSpeedForDuration(speed, std::abs(360.0 / numberOfWheelSegments * segmentsToCreep / speed));
}

// It runs for as long as it takes that the rest of the way ends on the wedge, and whole turns more if that is too
// short.
void WheelRotationController::SetupCoastState(int stopIndex, WheelRotation rotation) {
  static constexpr double forEver = 1e9;
  const SpinStateInfo* const others[] = {&accelerationStateInfo, &decelerationStateInfo, &creepStateInfo};
  double angle = spinStartingAngle, otherTime = 0;
  for (const SpinStateInfo* each : others) {
    angle += each->SpinDistance;
    otherTime += each->StateDuration;
  }
  // The same place, named from below 0: 270 becomes -90. SetupPostAccelStates sets endAngle afresh
  // each time, so this doesn't add up.
  if (rotation == WheelRotation::CounterClockwise) endAngle -= 360;
  const double speed = wheelSpinInfo->MaxRotationSpeed, turn = std::abs(360 / speed);
  // Say the wheel starts at 0, needs 200 degrees in 2 seconds to reach a speed of 200, and 400
  // degrees in 4 seconds to stop. That makes 600, or 240 within a turn. To 270 it lacks 30
  // degrees, 0.15 seconds. If minSpinTime is 7, then 6.15 is too short and a turn of 1.8 seconds
  // is added. The whole way is 990 degrees, which is 270 and two turns.
  double time = std::abs(GetAngleDifference(std::fmod(angle, 360), endAngle, rotation) / speed);
  // A coast that is planned again can't end before the time it has already run, or the wheel would
  // jump back. One step more is counted because Update may have drawn that far.
  const double hasRun = running.State == SpinState::Coast ? currentStateTime + Body::step : 0;
  while (time < hasRun || wheelSpinInfo->wheelInfo.minSpinTime > time + otherTime) time += turn;
  coastStateInfo = SpinStateInfo(SpinState::Coast, SpinState::Decelerate);
  coastStateInfo.SetupSpeedForDuration(speed, stopIndex < 0 ? forEver : time);
}

// How far it is in the direction of the spin, within a turn.
double WheelRotationController::GetAngleDifference(double currentAngle, double endAngle, WheelRotation rotation) const {
  // fmod keeps the sign. From 300 to 270 it gives -30: a clockwise spin goes 330 degrees, a
  // counterclockwise one -30.
  const double difference = std::fmod(endAngle - currentAngle, 360);
  if (rotation == WheelRotation::Clockwise) return difference < 0 ? difference + 360 : difference;
  return difference > 0 ? difference - 360 : difference;
}

const SpinStateInfo& WheelRotationController::InfoOf(SpinState state) const {
  static const SpinStateInfo stopped;
  switch (state) {
    case SpinState::Accelerate:
      return accelerationStateInfo;
    case SpinState::Coast:
      return coastStateInfo;
    case SpinState::Decelerate:
      return decelerationStateInfo;
    case SpinState::Creep:
      return creepStateInfo;
    case SpinState::Infinite:
      return infiniteStateInfo;
    case SpinState::Stopped:
      break;
  }
  return stopped;
}

void WheelRotationController::ChangeStates(SpinState newState, bool fireWheelSpinComplete) {
  running = InfoOf(newState);
  currentStateTime = 0;
  if (newState != SpinState::Stopped) return;
  if (wheelPointer) wheelPointer->AllowPegColliders(false);
  if (fireWheelSpinComplete) FireWheelSpinComplete();
}

void WheelRotationController::Slam(bool fireWheelSpinComplete) {
  // A wheel at rest ignores this, so a second slam doesn't report the end of the spin again.
  if (running.State == SpinState::Stopped) return;
  Show(endAngle);
  ChangeStates(SpinState::Stopped, fireWheelSpinComplete);
}

void WheelRotationController::FixedUpdate() {
  ahead -= Body::step;
  if (running.State == SpinState::Stopped) return;
  const double angle = AngleIn(Body::step);
  // The mean speed over the step, taken from the way itself, so it also holds where one phase
  // passes into the next.
  if (wheelPointer) wheelPointer->UpdatePointerLimits(static_cast<float>(std::abs(angle - AngleIn(0)) / Body::step));
  Show(angle);
  currentStateTime += Body::step;
  // A loop, since a phase may last 0 seconds or end within the same step as the one before.
  while (running.State != SpinState::Infinite && currentStateTime >= running.StateDuration) {
    const double rest = currentStateTime - running.StateDuration;
    // Adds the planned distance, not the angle last shown, so that no error builds up. It has to
    // be read before ChangeStates replaces running.
    currentStateStartingAngle += running.SpinDistance;
    // Leaves at once, so nothing here overwrites what a listener starts when it hears of the end.
    if (running.NextState == SpinState::Stopped) return ChangeStates(SpinState::Stopped, true);
    ChangeStates(running.NextState, true);
    // ChangeStates has set the time to 0; what was left of the step belongs to the new phase.
    currentStateTime = rest;
  }
}

// Screens show more pictures than there are steps. The next step will be at least as far.
void WheelRotationController::Update() {
  // No more than a step, so a slow frame can't show the wheel beyond the place where the next step
  // will put it.
  ahead = std::clamp(ahead + Clock::FrameTime(), 0.0, double(Body::step));
  if (running.State != SpinState::Stopped) Show(AngleIn(ahead));
}

// Goes through as many phases as that takes: a wheel that waited for the next one would be seen to jerk.
double WheelRotationController::AngleIn(double seconds) const {
  // Only reads. With 0.01 seconds of coast left and 0.02 asked for, it adds what the coast covers
  // in all and takes the slow-down at 0.01.
  const SpinStateInfo* phase = &running;
  double start = currentStateStartingAngle, time = currentStateTime + seconds;
  while (phase->State != SpinState::Infinite && time > phase->StateDuration) {
    // Past the last phase the angle stays at the end of the plan, however much time is asked for.
    if (phase->NextState == SpinState::Stopped) return start + phase->SpinDistance;
    start += phase->SpinDistance;
    time -= phase->StateDuration;
    phase = &InfoOf(phase->NextState);
  }
  return start + phase->CalculateCurrentAngle(time);
}

void WheelRotationController::Show(double angle) {
  glm::vec3 angles = wheelCenter->LocalAngles();
  angles.z = static_cast<float>(std::fmod(angle, 360));
  wheelCenter->SetLocalAngles(angles);
}

}  // namespace Games::Shared
