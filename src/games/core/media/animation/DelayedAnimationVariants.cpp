/*
 * Three variations of DelayedAnimation. The sequential one plays the next clip of a list at each
 * run, and the looping one repeats its clip until something interrupts the step. The synced one
 * takes its start time from a player that is already under way, which it finds either in
 * syncedAnimations or among the entries that PlayAnimation leaves in animationTimeReferences.
 */
#include "DelayedAnimationVariants.h"

namespace Games::Shared {

static const Registered<DelayedAnimationSequential> registeredDelayedAnimationSequential;
static const Registered<DelayedLoopAnimation> registeredDelayedLoopAnimation;
static const Registered<DelayedSyncedAnimation> registeredDelayedSyncedAnimation;

void DelayedAnimationSequential::Describe(Fields& fields) {
  DelayedAnimation::Describe(fields);
  fields(NAMED(sequentialAnimationClips));
}

bool DelayedAnimationSequential::EnsureAnimationPresent() {
  auto& clips = sequentialAnimationClips;
  const Ref<Clip> first = animationClip;
  // Uses animationClip as a scratch variable, because the base method checks that field and gives
  // its clip to the player. The clip set at first is kept aside for this reason. Clips that fail
  // are dropped.
  std::erase_if(clips, [this](const Ref<Clip>& clip) {
    animationClip = clip;
    return !clip || !DelayedAnimation::EnsureAnimationPresent();
  });
  const auto listed = std::find(clips.begin(), clips.end(), first);
  // Counted after the dropping: with A, B and C left and B set at first, the sequence begins at 1.
  // A clip that isn't listed means 0.
  animationClipIndex = first && listed != clips.end() ? static_cast<size_t>(listed - clips.begin()) : 0;
  animationClip = clips.empty() ? nullptr : clips[animationClipIndex];
  return bool(animationClip);
}

void DelayedAnimationSequential::PerformDelayAction(const DelayCallback& delayFinished) {
  // While a clip is under way, another call keeps it instead of moving on.
  if (AnimationPresent() && !animationClipPlaying) {
    animationClip = sequentialAnimationClips[animationClipIndex];
    animationClipName = animationClip->name;
    animationClipPlaying = true;
  }
  DelayedAnimation::PerformDelayAction(delayFinished);
}

void DelayedAnimationSequential::InterruptReset(bool callDelayFinished) {
  if (AnimationPresent() && animationClipPlaying) {
    // Moves on as the step ends, so three clips run 0, 1, 2, 0. animationClip itself stays until
    // the next run, since the base call below still has to pose the clip that has just ended.
    animationClipIndex = (animationClipIndex + 1) % sequentialAnimationClips.size();
    // A looping clip plays on after the step, so it stays the current one until Cleanup clears the
    // flag.
    animationClipPlaying = playType == PlayType::Normal && Loop();
  }
  DelayedAnimation::InterruptReset(callDelayFinished);
}

void DelayedAnimationSequential::Cleanup() {
  // The index is kept, so the next run goes on with the following clip.
  animationClipPlaying = false;
  DelayedAnimation::Cleanup();
}

void DelayedLoopAnimation::Describe(Fields& fields) {
  DelayedAnimation::Describe(fields);
  fields(NAMED(delayBeforeRepeat));
}

Routine DelayedLoopAnimation::PlayAnimations() {
  while (true) {
    const bool plays = AnimationPresent() && animationComponent->Play(animationClipName) && animationClip->length > 0;
    if (plays) co_await Seconds(animationClip->length);
    while (plays && IsPlaying()) co_await NextFrame();
    // When nothing can be played, neither wait above is reached, and this one keeps the loop from
    // running without a pause. A clip of 2 seconds with a delay of 0.5 starts about every 2.5
    // seconds.
    if (delayBeforeRepeat > 0 || !plays) co_await Seconds(delayBeforeRepeat);
  }
}

void DelayedSyncedAnimation::Describe(Fields& fields) {
  DelayedAnimation::Describe(fields);
  fields(NAMED(syncedAnimations, syncSameClips, clearOnDestroy));
}

Ref<ClipState> DelayedSyncedAnimation::GetFirstPlayingState() const {
  if (syncSameClips) {
    for (const Started& each : animationTimeReferences) {
      if (each.player && each.clip == animationClip) return each.player->State(animationClipName);
    }
    return nullptr;
  }
  for (const auto& other : syncedAnimations) {
    // Other players count only while they play, and it is the time of their default clip that is
    // used.
    if (other && other != animationComponent && other->IsPlaying() && other->defaultClip)
      return other->State(other->defaultClip->name);
  }
  return nullptr;
}

float DelayedSyncedAnimation::AnimationStartTime() const {
  // If the other clip stands at 1.2 seconds, this one starts at 1.2 too. The base asks for this
  // time just before it plays.
  const auto playing = GetFirstPlayingState();
  return playing ? static_cast<float>(playing->time) : DelayedAnimation::AnimationStartTime();
}

bool DelayedSyncedAnimation::PlayAnimation() {
  if (!DelayedAnimation::PlayAnimation()) return false;
  const auto isThis = [this](const Started& each) {
    return each.clip == animationClip && each.player == animationComponent;
  };
  auto& all = animationTimeReferences;
  // Entered only after the clip has really started, and once for each pair of clip and player.
  if (syncSameClips && std::none_of(all.begin(), all.end(), isThis)) all.push_back({animationClip, animationComponent});
  return true;
}

void DelayedSyncedAnimation::Forget() {
  std::erase_if(animationTimeReferences, [this](const Started& each) {
    // Entries whose player is gone are dropped in either mode.
    return !each.player || (syncSameClips && each.clip == animationClip && each.player == animationComponent);
  });
}

void DelayedSyncedAnimation::StopAnimation() {
  DelayedAnimation::StopAnimation();
  // A clip that stands still must not give its time to others, so stopping and posing both end in
  // Forget.
  Forget();
}

void DelayedSyncedAnimation::PlayFirstFrame() {
  DelayedAnimation::PlayFirstFrame();
  Forget();
}

void DelayedSyncedAnimation::PlayLastFrame() {
  DelayedAnimation::PlayLastFrame();
  Forget();
}

void DelayedSyncedAnimation::Cleanup() {
  DelayedAnimation::Cleanup();
  // The base shows the first frame only for the normal play type, so the entry is also removed
  // here.
  Forget();
}

void DelayedSyncedAnimation::OnDestroyed() {
  // Clears the entries of other players as well, so clips that start later find no time to follow.
  if (syncSameClips && clearOnDestroy) animationTimeReferences.clear();
  Forget();
}

}  // namespace Games::Shared
