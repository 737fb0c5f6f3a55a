#include "ProgramaticAnimation.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<ProgramaticAnimation> registeredProgramaticAnimation;
static const Registered<ProgramaticArcAnimation> registeredProgramaticArcAnimation;
static const Registered<ProgramaticAnimationGroup> registeredProgramaticAnimationGroup;
static const Registered<DelayedProgramaticAnimation> registeredDelayedProgramaticAnimation;

void ProgramaticAnimation::Describe(Fields& fields) {
  fields(NAMED(objectToAnimate, duration, snapToLastFrameOnDisable, position, scale, rotation, fade, animateScale,
               animateRotation, useLocalPosition, debugMode));
}

void ProgramaticAnimation::Initialize(glm::vec3 endPos, bool useLocalPos) {
  Initialize(useLocalPos ? objectToAnimate->localPosition : objectToAnimate->WorldPosition(), endPos, useLocalPos);
}

void ProgramaticAnimation::Initialize(glm::vec3 startPos, glm::vec3 endPos, bool useLocalPos) {
  useLocalPosition = useLocalPos;
  position = {startPos, endPos};
}

void ProgramaticAnimation::Play() {
  if (!Owner().ActiveInScene()) return AnimationFinished();
  flight.Stop();  // both would count the same time
  if (const RoutineHandle started = StartRoutine(AnimateObject())) flight = started;
}

void ProgramaticAnimation::Stop(bool snapToLastFrame) {
  StopRoutines();
  if (snapToLastFrame) Snap(&Vector3Range::end);
  AnimationFinished();
}

Routine ProgramaticAnimation::AnimateObject() {
  for (elapsed = 0; elapsed < duration;) {
    elapsed += Clock::FrameTime();
    const float share = std::min(elapsed / duration, 1.0f);
    Show(glm::mix(position.start, position.end, share), share);
    co_await NextFrame();
  }
  Finish();
}

void ProgramaticAnimation::Show(glm::vec3 place, float share) {
  const glm::vec3 size = glm::mix(scale.start, scale.end, share);
  if (debugMode) trace += Format("\n{0} s: at {1}, {2}, {3}, scale {4}", elapsed, place.x, place.y, place.z, size.x);
  SetPosition(place);
  if (animateScale) objectToAnimate->localScale = size;
  if (const auto sprite = objectToAnimate->Get<SpriteRenderer>())
    sprite->color.a = glm::mix(fade.start, fade.end, share);
}

void ProgramaticAnimation::SetPosition(glm::vec3 place) {
  useLocalPosition ? void(objectToAnimate->localPosition = place) : objectToAnimate->SetWorldPosition(place);
}

void ProgramaticAnimation::Finish() {
  Snap(&Vector3Range::end);
  StopRoutines();
  if (debugMode)
    Platform::Log::Write(Platform::LogLevel::Log,
                         "Programatic Animation - " + Owner().name + " Animate" + std::exchange(trace, ""));
  AnimationFinished();
}

void ProgramaticAnimation::Snap(glm::vec3 Vector3Range::*side) {
  if (!objectToAnimate) return;
  SetPosition(position.*side);
  if (animateScale) objectToAnimate->localScale = scale.*side;
  if (animateRotation) {
    objectToAnimate->localRotation = objectToAnimate->localRotation * glm::quat(glm::radians(rotation.*side));
  }
}

void ProgramaticArcAnimation::Describe(Fields& fields) {
  ProgramaticAnimation::Describe(fields);
  fields(NAMED(midPoint));
}

void ProgramaticArcAnimation::OnStarted() {
  if (midPoint) MidPoint = midPoint->WorldPosition();
}

Routine ProgramaticArcAnimation::AnimateObject() {
  if (!MidPoint) {
    co_await ProgramaticAnimation::AnimateObject();
    co_return;
  }
  const glm::vec3 bend = *MidPoint;
  elapsed = 0;
  do {
    elapsed += Clock::FrameTime();
    const float share = duration > 0 ? std::min(elapsed / duration, 1.0f) : 1;
    Show(glm::mix(glm::mix(position.start, bend, share), glm::mix(bend, position.end, share), share), share);
    co_await NextFrame();
  } while (elapsed < duration);
  Finish();
}

float ProgramaticAnimationGroup::Duration() const {
  float sum = 0;
  for (const GroupInfo& each : animationGroup) sum += each.animationObjects->Duration();
  return sum;
}

// Each takes as much of the way as it has of the time.
void ProgramaticAnimationGroup::ShareWay(std::optional<glm::vec3> startPos, glm::vec3 endPos) {
  float all = 0, before = 0;
  for (const GroupInfo& each : animationGroup) all += each.translate ? each.animationObjects->Duration() : 0;
  for (const GroupInfo& each : animationGroup) {
    const float after = before + (each.translate ? each.animationObjects->Duration() : 0);
    const glm::vec3 start = startPos.value_or(each.animationObjects->ObjectToAnimate()->WorldPosition());
    const auto at = [&](float time) { return all > 0 ? glm::mix(start, endPos, std::min(time / all, 1.0f)) : start; };
    each.animationObjects->Initialize(at(before), at(after));
    before = after;
  }
}

Routine ProgramaticAnimationGroup::PlayAll() {
  animating = true;
  for (size_t i = 0; i < animationGroup.size(); ++i) {
    animationGroup[i].animationObjects->Play();
    co_await Seconds(animationGroup[i].animationObjects->Duration());
  }
  animating = false;
  AnimationFinished();
}

void ProgramaticAnimationGroup::Stop() {
  StopRoutines();
  for (const GroupInfo& each : std::vector(animationGroup)) each.animationObjects->Stop();
  animating = false;
  AnimationFinished();
}

void ProgramaticAnimationGroup::Cleanup() {
  if (!animationGroup.empty()) animationGroup.front().animationObjects->Cleanup();
}

void DelayedProgramaticAnimation::Describe(Fields& fields) {
  DelayedAnimationBase::Describe(fields);
  fields(NAMED(programaticAnimation, objectToAnimate, endPosition));
}

bool DelayedProgramaticAnimation::EnsureAnimationPresent() {
  if (!programaticAnimation) return false;
  if (objectToAnimate) programaticAnimation->SetObjectToAnimate(objectToAnimate);
  if (endPosition) programaticAnimation->Initialize(endPosition->WorldPosition());
  return bool(programaticAnimation->ObjectToAnimate());
}

bool DelayedProgramaticAnimation::PlayAnimation() {
  programaticAnimation->Play();
  return true;
}

void DelayedProgramaticAnimation::PlayFirstFrame() {
  programaticAnimation->Stop();
  programaticAnimation->Cleanup();
}

}  // namespace Games::Shared
