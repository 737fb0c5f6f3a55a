/*
 * Fills in the step of DelayedAnimationBase for one clip of a ClipPlayer. The base asks
 * EnsureAnimationPresent first, which settles clip and name, and the other methods rely on both.
 */
#include "DelayedAnimation.h"

#include "AnimationExtensions.h"

namespace Games::Shared {

static const Registered<DelayedAnimation> registeredDelayedAnimation;

void DelayedAnimation::Describe(Fields& fields) {
  DelayedAnimationBase::Describe(fields);
  fields(NAMED(animationComponent, animationClip, animationClipName, playbackSpeed, resetOnPlay));
}

void DelayedAnimation::OnCreated() { EnsureAnimationPresent(); }

bool DelayedAnimation::EnsureAnimationPresent() {
  if (!animationComponent) return false;
  // A clip is looked up by name, or a name taken from the clip. If the lookup finds nothing,
  // EnsureClip returns false and the step has nothing to play.
  if (!animationClip) {
    animationClip = animationComponent->Find(animationClipName);
  } else if (animationClipName.empty()) {
    animationClipName = animationClip->name;
  }
  return AnimationExtensions::EnsureClip(animationComponent, animationClip);
}

// A clip that stands still has no end to wait for.
float DelayedAnimation::Duration() const {
  // The sign only gives the direction: 3 seconds at speed -1.5 take 2.
  return playbackSpeed == 0 ? 0 : std::abs(animationClip->length / playbackSpeed);
}

bool DelayedAnimation::PlayAnimation() {
  if (resetOnPlay) {
    animationComponent->SwitchOn(false);
    animationComponent->SwitchOn(true);
  }
  const Ref<ClipState> state = animationComponent->State(animationClipName);
  if (!state || !animationComponent->Running()) return false;
  state->speed = playbackSpeed;
  // Set before Play, so a clip of 3 seconds that runs backwards starts at 3 and not at 0, where it
  // would already be over.
  state->time = AnimationStartTime();
  return animationComponent->Play(animationClipName);
}

void DelayedAnimation::PlayFirstFrame() {
  AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, animationClipName, 0);
}

void DelayedAnimation::PlayLastFrame() {
  AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, animationClipName);
}

}  // namespace Games::Shared
