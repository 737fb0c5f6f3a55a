/*
 * Plays one move of the cockroach with a sound that may start late and outlast it, and puts the
 * pose back afterwards. Callers wait for AnimationTime, then WaitTime, then call Stop. The step at
 * the end decides when a cell's win has been shown for long enough.
 */
#include "ZBRCockroachAnimation.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"

namespace Games::ZmBrll_5R {

static const Registered<ZBRCockroachAnimation> registeredZBRCockroachAnimation;
static const Registered<ZBRXandorCycleWinsStep> registeredZBRXandorCycleWinsStep;

void ZBRCockroachAnimation::Describe(Fields& fields) {
  fields(NAMED(animationParent, animationClip, audioHolder, resetAnimation, audioDelay));
}

void ZBRCockroachAnimation::OnCreated() { AnimationExtensions::EnsureClip(animationParent, animationClip); }

float ZBRCockroachAnimation::WaitTime() const {
  if (!audioHolder || !audioHolder->clip) return 0;
  // A sound of 2 s that starts after 0.5 s, with a move of 1.5 s, leaves 1 s to wait. A sound that
  // ends before the move leaves 0.
  return std::max(audioHolder->clip->Length() + audioDelay - AnimationTime(), 0.0f);
}

void ZBRCockroachAnimation::Play() {
  if (animationParent && animationClip) animationParent->Play(animationClip->name);
  if (audioHolder) StartRoutine(PlayAudio());
}

Routine ZBRCockroachAnimation::PlayAudio() {
  if (audioDelay > 0) co_await Seconds(audioDelay);
  audioHolder->Play();
}

void ZBRCockroachAnimation::Stop() {
  // Also cancels a sound still waiting for its delay, which isPlaying wouldn't show.
  StopRoutines();
  if (audioHolder && audioHolder->isPlaying) audioHolder->Stop(true);
  SnapClip();
}

void ZBRCockroachAnimation::SnapClip() {
  if (!resetAnimation || !animationParent || !animationParent->Owner().ActiveInScene()) return;
  AnimationExtensions::EnsureClip(animationParent, resetAnimation);
  animationParent->Stop();
  // Takes the first frame of the reset clip as the pose, without running it.
  AnimationExtensions::SampleAnimationWithoutPlaying(animationParent, resetAnimation, 0);
}

bool ZBRXandorCycleWinsStep::WinPresentationComplete() const {
  if (minDisplayTimeComplete && presentingElements.empty()) return true;
  // A symbol animation left as the only element doesn't hold up the walk.
  return presentingElements.size() == 1 && presentingElements.front().element.As<SymbolAnimationController>();
}

}  // namespace Games::ZmBrll_5R
