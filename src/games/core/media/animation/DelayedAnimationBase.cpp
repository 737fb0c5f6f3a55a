/*
 * Runs the step around an animation that derived classes supply. PerformDelayAction stores the
 * callback and starts the animation, and each way of ending goes through InterruptReset, which
 * sets the final pose before it hands the callbacks on.
 */
#include "DelayedAnimationBase.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

void DelayedAnimationBase::Describe(Fields& fields) {
  fields(NAMED(playType, resetAnimationOnDisable, waitForAnimationEnd));
}

bool DelayedAnimationBase::AnimationPresent() {
  // A false answer is remembered as well.
  if (!animationPresent) animationPresent = EnsureAnimationPresent();
  return *animationPresent;
}

void DelayedAnimationBase::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  if (AnimationPresent() && Running()) {
    if (waitForAnimationEnd) {
      StartRoutine(PlayAnimations());
      return;
    }
    PlayAnimation();
  }
  InterruptReset(true);
}

// What it plays may have gone since it was first there. That ends the step, too.
Routine DelayedAnimationBase::PlayAnimations() {
  try {
    // A looping animation starts here but isn't waited for, and InterruptReset lets it play on.
    if (AnimationPresent() && playType == PlayType::Normal && PlayAnimation() && Duration() > 0 && !Loop()) {
      co_await Seconds(Duration());
      while (IsPlaying()) co_await NextFrame();
    }
  } catch (...) {
    // The failure is only reported, so that the step still finishes and the flow behind it goes
    // on.
    ReportFailure(*this, "PlayAnimations");
  }
  InterruptReset(true);
}

void DelayedAnimationBase::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  Guard(*this, "InterruptReset", [this] {
    if (!AnimationPresent()) return;
    if (playType == PlayType::FirstFrame) {
      PlayFirstFrame();
    } else if (playType == PlayType::LastFrame) {
      PlayLastFrame();
    } else if (waitForAnimationEnd && !Loop()) {
      // Played backwards, an animation ends on its first frame.
      PlayBackwards() ? PlayFirstFrame() : PlayLastFrame();
    }
  });
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

void DelayedAnimationBase::Cleanup() {
  if (!waitForAnimationEnd && AnimationPresent()) StopAnimation();
  StopRoutines();
  // With the other play types the frame they show stays. Callbacks that still wait are not told
  // here.
  if (AnimationPresent() && playType == PlayType::Normal) PlayFirstFrame();
}

void DelayedAnimationBase::OnDisabled() {
  if (resetAnimationOnDisable) Cleanup();
}

}  // namespace Games::Shared
