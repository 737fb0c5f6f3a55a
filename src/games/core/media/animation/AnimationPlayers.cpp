/*
 * Plays clips by name or by kind and calls back once their length has passed. AnimationPlayer
 * follows one clip at a time, and its own wait ends through Stop, so a clip that runs out and one
 * that is cut short share the same path. AnimationHandler keeps a wait for each kind of clip and
 * remembers whether its object was active, so that Cleanup can restore that. AnimationClipResetter
 * only poses an object when it is enabled.
 */
#include "AnimationPlayers.h"

#include "AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<AnimationPlayer> registeredAnimationPlayer;
static const Registered<AnimationHandler> registeredAnimationHandler;
static const Registered<AnimationClipResetter> registeredAnimationClipResetter;

void AnimationPlayer::Describe(Fields& fields) {
  fields(NAMED(animationComponent));
  fields("CallBack", &AnimationPlayer::CallBack);
}

void AnimationPlayer::Play(const std::string& clipName, const Event<>& callBack) {
  // The wait of the clip before must end first, or it would stop the new clip and call the new
  // callback too early.
  StopRoutines();
  currentCallBack = callBack;
  if (!animationComponent || clipName.empty()) return;
  currentClip = animationComponent->Find(clipName);
  if (!currentClip) return;
  animationComponent->Play(clipName);
  StartRoutine(WaitForEnd());
}

Routine AnimationPlayer::WaitForEnd() {
  co_await Seconds(currentClip->length);
  Stop(currentClip->name);
}

void AnimationPlayer::Stop(const std::string& clipName) {
  if (!animationComponent || clipName.empty()) return;
  StopRoutines();
  animationComponent->Stop(clipName);
  // Taking currentClip out means that a second Stop only stops and calls back, without posing the
  // object again.
  if (const Ref<Clip> ended = std::exchange(currentClip, nullptr)) animationComponent->Pose(clipName, ended->length);
  CallBack();
}

void AnimationPlayer::Reset(const std::string& clipName, float time) {
  if (animationComponent && animationComponent->Find(clipName)) animationComponent->Pose(clipName, time);
}

float AnimationPlayer::ClipDuration(const std::string& clipName) const {
  const Ref<Clip> clip = animationComponent ? animationComponent->Find(clipName) : nullptr;
  return clip ? clip->length : 0;
}

void AnimationHandler::Describe(Fields& fields) {
  fields(NAMED(enableOnPlay, resetEnabledStateOnCleanup, animationComponent, intro, outro, loop, reset));
}

Ref<Clip> AnimationHandler::ClipFor(AnimationClips clip) const {
  switch (clip) {
    case AnimationClips::Intro:
      return intro;
    case AnimationClips::Outro:
      return outro;
    case AnimationClips::Loop:
      return loop;
    case AnimationClips::Reset:
      return reset;
  }
  return nullptr;
}

float AnimationHandler::PlayClip(AnimationClips clip, const Event<>& callback) {
  // This has to be read before the object is switched on below, since Cleanup puts this state
  // back.
  previousEnabledState = IsAnimationObjectActive();
  if (enableOnPlay) animationComponent->Owner().SetActive(true);
  const Ref<Clip> clipToPlay = ClipFor(clip);
  if (!IsAnimationObjectActive() || !clipToPlay) {
    if (IsAnimationObjectActive()) {
      Platform::Log::Error("ZenKora - AnimationHandler - clipToPlay is NULL.  Looking for type \"" +
                           std::string(NameOf(clip)) + "\" but the asset was null");
    }
    // Here the callback runs before PlayClip returns, so the caller doesn't have the 0 yet.
    callback();
    return 0;
  }
  // Switching the player off and on stops whatever else plays on it.
  animationComponent->SwitchOn(false);
  animationComponent->SwitchOn(true);
  animationComponent->Play(clipToPlay->name);
  if (callback) {
    // A second Intro replaces the wait of the first, while a wait for Loop goes on beside it. The
    // wait counts seconds, so a looping clip calls back after its first pass.
    activeWaits[clip].Stop();
    activeWaits[clip] = StartRoutine(CallAfter(clipToPlay->length, callback));
  }
  return clipToPlay->length;
}

Routine AnimationHandler::CallAfter(float seconds, Event<> callback) {
  co_await Seconds(seconds);
  callback();
}

void AnimationHandler::StopClip(AnimationClips clip) {
  if (const Ref<Clip> stopped = ClipFor(clip)) animationComponent->Stop(stopped->name);
  activeWaits[clip].Stop();
}

void AnimationHandler::StopAllClips() {
  StopRoutines();
  animationComponent->Stop();
}

void AnimationHandler::ResetClip(AnimationClips clip, float time) {
  AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, ClipFor(clip), time);
}

// The waits end without their callbacks. With no PlayClip since the last Cleanup the remembered
// state is false, and the object is switched off.
void AnimationHandler::Cleanup() {
  StopAllClips();
  if (resetEnabledStateOnCleanup) animationComponent->Owner().SetActive(previousEnabledState);
  previousEnabledState = false;
}

void AnimationClipResetter::OnEnabled() {
  if (!animationComponent) animationComponent = Get<ClipPlayer>();
  // A player that is already busy keeps its pose and its default clip.
  if (!animationComponent || animationComponent->IsPlaying()) return;
  animationComponent->defaultClip = defaultClip;
  AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, defaultClip, 0);
}

}  // namespace Games::Shared
