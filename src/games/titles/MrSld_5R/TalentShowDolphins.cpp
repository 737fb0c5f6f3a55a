/*
 * Plays swimming and trick clips for the picked dolphin and lets a step wait until they are done.
 * The step asks the controller, the controller finds the player for the picked index, and the
 * player runs its clips in coroutines: a trick passes through DoTrick into the intro and then into
 * Swim. Word of a completed loop goes the other way, from LoopAnimationCycled through LoopFinished
 * to a queued step. Durations in seconds come back along the call path, and 0 makes the step
 * finish at once.
 */
#include "TalentShowDolphins.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::MrSld_5R {

static const Registered<TalentShowDolphinAnimationPlayer> registeredTalentShowDolphinAnimationPlayer;
static const Registered<TalentShowDolphinAnimationController> registeredTalentShowDolphinAnimationController;
static const Registered<DelayedPlayDolphinAnimation> registeredDelayedPlayDolphinAnimation;

// One dolphin

Ref<Clip> TalentShowDolphinAnimationPlayer::ClipOf(Ref<Clip> AnimationWithSound::*ofTrick,
                                                   const Ref<Clip>& usual) const {
  // The index may be -1 or past the end, since UpdataCurrentCycleIndex stores the cycle unchecked.
  // Such an index, like a trick without a clip of its own, leads to the usual clip.
  const bool isTrick = lastTrickIndex >= 0 && lastTrickIndex < static_cast<int>(dolphinTricks.size());
  const Ref<Clip> own = isTrick ? dolphinTricks[lastTrickIndex].*ofTrick : nullptr;
  return own ? own : usual;
}

float TalentShowDolphinAnimationPlayer::Play(const Ref<Clip>& clip) const {
  return AnimationExtensions::Play(animationComponent, clip);
}

void TalentShowDolphinAnimationPlayer::StopSwimming() {
  StopRoutines();
  isLooping = false;
}

float TalentShowDolphinAnimationPlayer::PlayIntroAnimation(bool stopFirst) {
  // DoTrick passes false because it is itself a running routine: StopSwimming would stop the very
  // routine that is making this call.
  if (stopFirst) StopSwimming();
  const float length = Play(LoopIn());
  // Swim waits for the length of the intro, so the loop does not cut it off.
  StartRoutine(Swim(length));
  return length;
}

void TalentShowDolphinAnimationPlayer::PlayNextLoopAnimation(int trickIndex) {
  // Just the routine is replaced. isLooping keeps its value, so a dolphin that was looping still
  // counts as looping while the new Swim starts.
  StopRoutines();
  lastTrickIndex = trickIndex;
  StartRoutine(Swim(0));
}

float TalentShowDolphinAnimationPlayer::PlayOutroAnimation(bool stopFirst) {
  // No routine is started afterwards, so once stopped the dolphin does not swim again until an
  // intro, a loop or a trick is asked for.
  if (stopFirst) StopSwimming();
  return Play(LoopOut());
}

Routine TalentShowDolphinAnimationPlayer::Swim(float wait) {
  co_await Seconds(wait);
  // The clip is looked up after the wait, so a trick index that changed during the intro still
  // counts.
  const Ref<Clip> loop = ClipOf(&AnimationWithSound::loopAnimation, defaultLoopClip);
  const bool isTrick = lastTrickIndex >= 0 && lastTrickIndex < static_cast<int>(dolphinTricks.size());
  if (isTrick) dolphinTricks[lastTrickIndex].loopDelay->PerformDelayAction({});
  if (!loop) co_return;
  // A loop that is already playing is left alone, as starting it again would make the movement
  // jump.
  if (animationComponent && !animationComponent->IsPlaying(loop->name)) Play(loop);
  isLooping = true;
  while (true) {
    // The lower bound of 0.1 seconds keeps a clip of zero length from raising the event over and
    // over without a pause.
    co_await Seconds(std::max(loop->length, 0.1f));
    LoopAnimationCycled();
  }
}

float TalentShowDolphinAnimationPlayer::PlayTrickAnimation(int trickIndex, bool playOutro) {
  if (trickIndex < 0 || trickIndex >= static_cast<int>(dolphinTricks.size())) return 0;
  const std::string who = Owner().name + " at trickIndex: " + std::to_string(trickIndex);
  const AnimationWithSound trick = dolphinTricks[trickIndex];
  if (!trick.trickAnimation) {
    Platform::Log::Error("Mari Solde - Missing trickAnimation for animation player: " + who);
    return 0;
  }
  trick.trickDelay->PerformDelayAction({});
  StopSwimming();
  // Must come before DoTrick starts and before LoopIn and LoopOut below, since both look up their
  // clips by this index. The outro before a trick is thus already that of the new trick.
  lastTrickIndex = trickIndex;
  StartRoutine(DoTrick(playOutro, trick.trickAnimation));
  const Ref<Clip> in = LoopIn(), out = LoopOut();
  // This is the whole time until the loop starts: a trick of 3 seconds, an intro of 1.5 and an
  // outro of 1 give 5.5, or 4.5 without the outro. If a needed clip is missing, 0 is returned
  // although the routine has been started, so the caller does not wait for it.
  if (in && (out || !playOutro)) return trick.trickAnimation->length + in->length + (playOutro ? out->length : 0);
  const auto exists = [](const Ref<Clip>& clip) { return clip ? "True" : "False"; };
  Platform::Log::Error(playOutro ? "Mari Solde - Missing clip on animation player: " + who +
                                       " loopInClip: " + exists(in) + " loopOutClip: " + exists(out)
                                 : "Mari Solde - Missing loopInClip on animation player: " + who);
  return 0;
}

Routine TalentShowDolphinAnimationPlayer::DoTrick(bool playOutro, Ref<Clip> trick) {
  if (playOutro) co_await Seconds(Play(LoopOut()));
  co_await Seconds(Play(trick));
  PlayIntroAnimation(false);
}

// The one that was picked

void TalentShowDolphinAnimationController::OnStarted() {
  for (const auto& [index, dolphin] : listOfDolphinAnimations) {
    if (!dolphin) continue;
    // Listening to the whole list at the start means that a later change of the pick needs no new
    // subscription.
    dolphin->LoopAnimationCycled.Add(this, &TalentShowDolphinAnimationController::OnLoopAnimationCycled);
  }
}

Ref<TalentShowDolphinAnimationPlayer> TalentShowDolphinAnimationController::GetSelectedDolphinAnimationPlayer() const {
  const auto picked = DolphinOf(pickedDolphinIndexController);
  if (!picked) return {};
  // Entries are matched by their DolphinIndex and not by their position, and the first match wins.
  // Null comes back when nothing matches.
  const auto found =
      std::ranges::find(listOfDolphinAnimations, picked->GetPickedIndex(), &DolphinIndexAnimationPair::DolphinIndex);
  return found == listOfDolphinAnimations.end() ? nullptr : found->DolphinAnimations;
}

float TalentShowDolphinAnimationController::PlaySelectedDolphinAnimationIn(bool interruptLoop, int round) const {
  const auto dolphin = GetSelectedDolphinAnimationPlayer();
  if (!dolphin) return 0;
  // A dolphin that is not looping gets the intro whatever interruptLoop says. One that is looping
  // and may not be interrupted just changes its loop, which takes no time to wait for.
  if (!dolphin->IsLooping() || interruptLoop) return dolphin->PlayIntroAnimation(true);
  dolphin->PlayNextLoopAnimation(round);
  return 0;
}

float TalentShowDolphinAnimationController::PlayNextSelectedDolphinTrick(int round, bool playOutro) const {
  const auto dolphin = GetSelectedDolphinAnimationPlayer();
  return dolphin ? dolphin->PlayTrickAnimation(round, playOutro) : 0;
}

float TalentShowDolphinAnimationController::PlaySelectedDolphinAnimationOut() const {
  const auto dolphin = GetSelectedDolphinAnimationPlayer();
  return dolphin ? dolphin->PlayOutroAnimation(true) : 0;
}

bool TalentShowDolphinAnimationController::DolphinLooping() const {
  const auto dolphin = GetSelectedDolphinAnimationPlayer();
  return dolphin && dolphin->IsLooping();
}

// As a step

void DelayedPlayDolphinAnimation::Describe(Fields& fields) {
  fields(NAMED(animationController, pickDataHolder, animationType, waitForAnimation, manualTrickIndex,
               playOutroAnimationBeforeTrick, queueAnimation, interruptLoop));
}

void DelayedPlayDolphinAnimation::Perform() {
  // Queueing makes sense just while the dolphin loops, because otherwise no end of a cycle would
  // come to release the step.
  if (!animationController || !queueAnimation || !animationController->DolphinLooping()) return PlayNow();
  animationController->LoopFinished.AddUnique(this, &DelayedPlayDolphinAnimation::OnLoopCycleFinished);
}

void DelayedPlayDolphinAnimation::OnLoopCycleFinished() {
  // Removed before playing, so that later cycles do not start the animation again.
  animationController->LoopFinished.Remove(this, &DelayedPlayDolphinAnimation::OnLoopCycleFinished);
  PlayNow();
}

void DelayedPlayDolphinAnimation::PlayNow() {
  duration = animationController ? PlayDolphinAnimation() : 0;
  // TimedStep::Perform is reached just when there is a duration to wait for; DelayForTime then
  // uses the value stored here.
  if (duration <= 0 || !waitForAnimation) return Finish();
  TimedStep::Perform();
}

float DelayedPlayDolphinAnimation::PlayDolphinAnimation() const {
  // The cycle is shifted by one: cycle 0 asks for entry 1 of dolphinTricks, and so does a missing
  // holder. ManualTrick uses its own index unshifted, so it can reach entry 0.
  const int round = pickDataHolder ? pickDataHolder->GetCurrentCycle() + 1 : 1;
  switch (animationType) {
    case DolphinAniamtionType::Intro:
      return animationController->PlaySelectedDolphinAnimationIn(interruptLoop, round);
    case DolphinAniamtionType::Trick:
      return animationController->PlayNextSelectedDolphinTrick(round, playOutroAnimationBeforeTrick);
    case DolphinAniamtionType::Outro:
      return animationController->PlaySelectedDolphinAnimationOut();
    case DolphinAniamtionType::ManualTrick:
      return animationController->PlayNextSelectedDolphinTrick(manualTrickIndex, playOutroAnimationBeforeTrick);
  }
  return 0;
}

void DelayedPlayDolphinAnimation::Rest() {
  TimedStep::Rest();
  if (!animationController) return;
  // Without this, a step that was put to rest while queued would still play its animation at the
  // end of the next cycle.
  animationController->LoopFinished.Remove(this, &DelayedPlayDolphinAnimation::OnLoopCycleFinished);
}

}  // namespace Games::MrSld_5R
