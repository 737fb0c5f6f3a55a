/*
 * Moves a wheel's pointers and makes them click. The wheel's speed comes in through
 * UpdatePointerLimits, which advances two timers and hands over to FlickThePointer. Below 60 the
 * pegs are solid and the hinges free; from 60 on it is the other way round, and pushes and clicks
 * come from the timers. The direction that UpdatePointerDirection stored last decides to which
 * side a push goes.
 */
#include "WheelPointerController.h"

namespace Games::Shared {

static const Registered<WheelPointerController> registeredWheelPointerController;

void WheelPointerController::Describe(Fields& fields) {
  fields(NAMED(wheelPointers, pegColliders, forceLevels, pointerClickAudio, loadOnEnable));
  fields.Formerly("doNotUse", wheelPointers);
}

// Content that names a single pointer may have it in the list, too. It would be flicked twice as hard.
void WheelPointerController::OnCreated() {
  // The old list is taken out and the member filled again, so the count sees just the pointers
  // kept so far. Each body gets one Touched listener, and nulls are dropped.
  for (const auto& pointer : std::exchange(wheelPointers, {})) {
    if (!pointer || std::ranges::count(wheelPointers, pointer)) continue;
    wheelPointers.push_back(pointer);
    pointer->Touched.Add({this, [this](Body&) { PlayPointerSound(); }});
  }
}

void WheelPointerController::OnStarted() {
  for (const auto& pointer : wheelPointers) {
    // Pose i belongs to pointer i, so wheelPointers must keep its order and length from here on.
    wheelPointerDefaultValues.push_back({pointer->Owner().localPosition, pointer->Owner().localRotation});
  }
}

void WheelPointerController::OnEnabled() {
  if (loadOnEnable) LoadAudio();
}

void WheelPointerController::OnDisabled() {
  // Runs over the poses, not the pointers: before OnStarted there are none, and nothing is moved.
  for (size_t i = 0; i < wheelPointerDefaultValues.size(); ++i) {
    if (!wheelPointers[i]) continue;
    wheelPointers[i]->velocity = wheelPointers[i]->spin = glm::vec3(0);
    wheelPointers[i]->Owner().localPosition = wheelPointerDefaultValues[i].position;
    wheelPointers[i]->Owner().localRotation = wheelPointerDefaultValues[i].rotation;
  }
  if (loadOnEnable) UnloadAudio();
}

void WheelPointerController::UpdatePointerDirection(WheelRotation rotation, float wheelSpeed) {
  if (rotation != std::exchange(currentRotation, rotation)) {
    SetPointerLimits(rotation == WheelRotation::Clockwise ? glm::vec2(-90, 0) : glm::vec2(0, 90));
  }
  UpdatePointerLimits(wheelSpeed);
}

void WheelPointerController::UpdatePointerLimits(float wheelSpeed) {
  tempTime += Body::step;
  tempClickTime += Body::step;
  FlickThePointer(wheelSpeed);
}

void WheelPointerController::FlickThePointer(float wheelSpeed) {
  static constexpr float tooFastForPegs = 60;
  const float speed = std::abs(wheelSpeed);
  AllowPegColliders(speed < tooFastForPegs);
  // The comparison is strict and the first hit wins. With limits 300, 200 and 100 a speed of 250
  // takes the level of 200, and a speed of exactly 200 takes that of 100.
  const auto level = std::find_if(forceLevels.begin(), forceLevels.end(),
                                  [speed](const ForceLevels& each) { return each.speedLimit < speed; });
  if (level == forceLevels.end() || !allowPointerFlick) return;
  if (tempTime >= level->timeFlickLimit) {
    const bool isClockwise = currentRotation == WheelRotation::Clockwise;
    AddPointerForce({isClockwise ? 1 : -1, 0, 0}, level->forceToApply);
    tempTime = 0;
  }
  if (tempClickTime >= level->timeClickLimit) {
    PlayPointerSound();
    tempClickTime = 0;
  }
}

void WheelPointerController::AllowPegColliders(bool allow) {
  // Slow steps hold both timers at 0, so the waits count from the last slow step.
  if (allow) tempTime = tempClickTime = 0;
  // pegsAllowed is empty at first and equals neither value, so the first call gets through and
  // sets pegs and hinges.
  if (pegsAllowed == allow) return;
  pegsAllowed = allow;
  SetPointerToUseLimits(!allow);
  for (const auto& peg : pegColliders) {
    if (peg) peg->isSolid = allow;
  }
}

void WheelPointerController::SetPointerLimits(glm::vec2 newLimits) {
  for (const auto& pointer : wheelPointers) {
    if (pointer) pointer->hinge.limits = newLimits;
  }
}

void WheelPointerController::SetPointerToUseLimits(bool useLimits) {
  for (const auto& pointer : wheelPointers) {
    if (pointer) pointer->hinge.isLimited = useLimits;
  }
}

void WheelPointerController::AddPointerForce(glm::vec3 directionOfForce, float force) {
  for (const auto& pointer : wheelPointers) {
    if (pointer) pointer->Push(directionOfForce * force);
  }
}

void WheelPointerController::LoadAudio() {
  if (audioLoadIndex < 0 && pointerClickAudio)
    audioLoadIndex = GameLayerAudio::Grouping().LoadAudioClip(pointerClickAudio);
}

void WheelPointerController::UnloadAudio() {
  // The index goes back to -1, so a second call unloads nothing and LoadAudio can load again.
  if (const int loaded = std::exchange(audioLoadIndex, -1); loaded >= 0)
    GameLayerAudio::Grouping().UnloadAudioClip(loaded);
}

void WheelPointerController::PlayPointerSound() {
  if (audioLoadIndex >= 0) GameLayerAudio::Grouping().PlayClip(audioLoadIndex);
}

}  // namespace Games::Shared
