/*
 * Steps that play, end or freeze clips. DelayedAnimations starts its pairs together, waits until
 * none plays and poses them all at their ends in Rest. The terminator does its work in Rest too,
 * while the pause holds a clip's speed from Perform to Cleanup.
 */
#include "ClipSteps.h"

#include "AnimationExtensions.h"

namespace Games::Shared {

static const Registered<DelayedAnimations> registeredDelayedAnimations;
static const Registered<DelayedAnimationTerminator> registeredDelayedAnimationTerminator;
static const Registered<DelayedPauseAnimation> registeredDelayedPauseAnimation;

void DelayedAnimations::OnCreated() {
  // The code below reads clip->name without a test, so pairs added later must bring a clip. The
  // player is tested each time.
  std::erase_if(animationsToPlay, [](const AnimationPairing& each) { return !each.animation || !each.clip; });
}

void DelayedAnimations::Perform() {
  if (animationsToPlay.empty()) return Finish();
  if (IsDelaying()) PlayClips();  // some may have been added meanwhile
  TimedStep::Perform();
}

float DelayedAnimations::PlayClips() const {
  float longest = 0;
  // Works on a copy, so the list may change while clips start. With clips of 1.5 and 2 seconds the
  // result is 2; one that cannot be played doesn't count.
  for (const auto& [animation, clip] : std::vector(animationsToPlay)) {
    if (animation && animation->Play(clip->name)) longest = std::max(longest, clip->length);
  }
  return longest;
}

Routine DelayedAnimations::PlayAnimations() {
  const float longest = PlayClips();
  if (longest > 0) co_await Seconds(longest);
  // Clips added during the wait can outlast it: one of 1 second added at 1.5 still plays after a
  // wait of 2, and these frames cover the rest.
  const auto plays = [](const AnimationPairing& each) {
    return each.animation && each.animation->IsPlaying(each.clip->name);
  };
  while (longest > 0 && std::any_of(animationsToPlay.begin(), animationsToPlay.end(), plays)) co_await NextFrame();
}

void DelayedAnimations::Rest() {
  StopRoutines();
  JumpToEndOfAnimations(true);
}

void DelayedAnimations::JumpToEndOfAnimations(bool applyToStoppedAnimations) {
  for (const auto& [animation, clip] : std::vector(animationsToPlay)) {
    if (!animation || (!applyToStoppedAnimations && !animation->IsPlaying(clip->name))) continue;
    AnimationExtensions::SampleAnimationWithoutPlaying(animation, clip);
  }
}

bool DelayedAnimationTerminator::EnsureAnimationClipPresent() {
  return AnimationExtensions::EnsureClip(animationComponent, animationClip);
}

void DelayedAnimationTerminator::Rest() {
  // A clip that isn't playing keeps its pose.
  if (!animationPresent || !animationComponent || !animationComponent->IsPlaying(animationClip->name)) return;
  AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, animationClip);
}

void DelayedPauseAnimation::OnCreated() {
  if (componentToPause && clipToPause) stateToPause = componentToPause->State(clipToPause->name);
}

void DelayedPauseAnimation::Perform() {
  // A second Perform must not store the speed again: it would read 0, and Cleanup would leave the
  // clip frozen.
  if (!resumeSpeed && stateToPause) resumeSpeed = std::exchange(stateToPause->speed, 0.0f);
  Finish();
}

void DelayedPauseAnimation::Cleanup() {
  if (resumeSpeed && stateToPause) stateToPause->speed = *resumeSpeed;
  resumeSpeed.reset();
}

}  // namespace Games::Shared
