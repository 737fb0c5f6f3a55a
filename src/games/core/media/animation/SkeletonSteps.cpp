#include "SkeletonSteps.h"

#include "games/core/steps/FlowUtility.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<DelayedPlaySkeletonAnimation> registeredDelayedPlaySkeletonAnimation;
static const Registered<DelayedPlaySkeletonCanvasAnimation> registeredDelayedPlaySkeletonCanvasAnimation;

void DelayedPlaySkeletonAnimation::Describe(Fields& fields) {
  DelayedAnimationBase::Describe(fields);
  fields(NAMED(resetAnimationOnComplete, skeletonAnimation, animationStateToPlay, playbackSpeed, trackIndex));
}

Ref<Clip> DelayedPlaySkeletonAnimation::Animation() const {
  return skeletonAnimation ? skeletonAnimation->FindAnimation(animationStateToPlay) : nullptr;
}

// One that stands still has no end to wait for.
float DelayedPlaySkeletonAnimation::Duration() const {
  return playbackSpeed == 0 ? 0 : std::abs(Animation()->length / playbackSpeed);
}

bool DelayedPlaySkeletonAnimation::IsPlaying() const {
  if (!skeletonAnimation || !skeletonAnimation->Running()) return false;
  const auto entry = skeletonAnimation->Current(trackIndex);
  return entry && entry->clip == Animation() && (!entry->IsComplete() || Loop());
}

bool DelayedPlaySkeletonAnimation::PlayAnimation() {
  TrackEntry& entry = skeletonAnimation->SetAnimation(trackIndex, Animation(), Loop());
  if (resetAnimationOnComplete) skeletonAnimation->AddEmptyAnimation(trackIndex);
  skeletonAnimation->timeScale = playbackSpeed;
  entry.time = PlayBackwards() ? entry.Length() : 0;
  skeletonAnimation->Advance(0);
  return true;
}

void DelayedPlaySkeletonAnimation::Hold(float time) {
  skeletonAnimation->timeScale = 0;
  skeletonAnimation->SetAnimation(trackIndex, Animation(), false).time = time;
  skeletonAnimation->Advance(0);
}

void DelayedPlaySkeletonAnimation::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  if (AnimationPresent() && playType == PlayType::FirstFrame) PlayFirstFrame();
  if (AnimationPresent() && playType == PlayType::LastFrame) PlayLastFrame();
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

void DelayedPlaySkeletonAnimation::Cleanup() {
  StopRoutines();
  if (!skeletonAnimation) return;
  skeletonAnimation->SetEmptyAnimation(trackIndex);
  skeletonAnimation->Advance(0);
  StopAnimation();
}

void DelayedPlaySkeletonCanvasAnimation::Describe(Fields& fields) {
  DelayedPlaySkeletonAnimation::Describe(fields);
  fields(NAMED(loopMode, debugMode));
}

bool DelayedPlaySkeletonCanvasAnimation::Loop() const {
  return loopMode == LoopMode::UseAnimation ? DelayedPlaySkeletonAnimation::Loop() : loopMode == LoopMode::Loop;
}

void DelayedPlaySkeletonCanvasAnimation::OnCreated() {
  if (!debugMode || !skeletonAnimation) return;
  const auto log = [this](Event<TrackEntry&>& event, const char* what) {
    event.Add({this, [this, what](TrackEntry& entry) { Log(what, entry); }});
  };
  log(skeletonAnimation->Started, "starts");
  log(skeletonAnimation->Interrupted, "is interrupted");
  log(skeletonAnimation->Ended, "ends");
  log(skeletonAnimation->Completed, "is complete");
}

void DelayedPlaySkeletonCanvasAnimation::Log(const char* what, const TrackEntry& entry) const {
  Platform::Log::Write(Platform::LogLevel::Log,
                       Owner().name + ": " + (entry.clip ? entry.clip->name : "the empty animation") + " " + what);
}

}  // namespace Games::Shared
