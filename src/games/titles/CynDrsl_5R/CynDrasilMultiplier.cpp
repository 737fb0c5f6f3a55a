/*
 * Two steps for a multiplier that grows: one plays the next sound of a list each time it is
 * performed, the other freezes a looping colour clip at a settled moment. The sound step silences
 * what is still playing, starts the next sound and reports its end either at once or when that
 * sound is over. Its counters last from one step to the next until Cleanup sets them back.
 */
#include "CynDrasilMultiplier.h"

#include <cmath>

#include "games/core/steps/FlowUtility.h"

namespace Games::CynDrsl_5R {

static const Registered<CynDrasilIncrementalMultiplierAudio> registeredCynDrasilIncrementalMultiplierAudio;
static const Registered<CynDrasilMultiplierColorAnimation> registeredCynDrasilMultiplierColorAnimation;

void CynDrasilIncrementalMultiplierAudio::Describe(Fields& fields) {
  fields(NAMED(MultAudioHolders, BuildUpAudioHolders, WaitForAudio));
}

void CynDrasilIncrementalMultiplierAudio::StopSounds() const {
  for (const auto* sounds : {&MultAudioHolders, &BuildUpAudioHolders}) {
    for (const Ref<AudioHolder>& sound : std::vector(*sounds)) {
      if (sound) sound->Stop(true);
    }
  }
}

Ref<AudioHolder> CynDrasilIncrementalMultiplierAudio::Next(const std::vector<Ref<AudioHolder>>& sounds, size_t& index) {
  if (sounds.empty()) return {};
  const Ref<AudioHolder> sound = sounds[index % sounds.size()];
  index = (index + 1) % sounds.size();
  return sound;
}

void CynDrasilIncrementalMultiplierAudio::Complete() {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, true);
}

void CynDrasilIncrementalMultiplierAudio::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  ++totalIndex;
  StopSounds();
  StopRoutines();
  const Ref<AudioHolder> sound = Next(MultAudioHolders, currentSoundIndex);
  if (!sound) return Complete();
  if (WaitForAudio) return sound->Play({this, &CynDrasilIncrementalMultiplierAudio::SoundOver});
  sound->Play();
  StartRoutine(BuildUp());
  Complete();
}

Routine CynDrasilIncrementalMultiplierAudio::BuildUp() {
  co_await Seconds(1);
  // totalIndex was raised before this routine started, so the 4th, 8th and 12th step since Cleanup
  // build up. A new step within the second stops the routine before it gets here.
  if (totalIndex % 4 != 0) co_return;
  if (const Ref<AudioHolder> sound = Next(BuildUpAudioHolders, buildUpIndex)) sound->Play();
}

void CynDrasilIncrementalMultiplierAudio::InterruptReset(bool callDelayFinished) {
  const DelayCallback waiting = DelayFinished.Take();  // the sounds that stop would answer in any case
  StopSounds();
  if (callDelayFinished) waiting(*this);
}

void CynDrasilMultiplierColorAnimation::StopAnimation() {
  const Ref<ClipState> state = animationComponent->State(animationClipName);
  if (!state || !animationComponent->IsPlaying()) return;
  timeStopped = static_cast<float>(std::fmod(state->time, animationClip->length));
  for (const float change : {0.3f, 0.7f, 1.1f, 1.5f, 1.9f}) {
    // A change lasts 0.1 seconds from each of these times. A clip halted at 0.35 is within the
    // first one and moves on to 0.45; at 0.5 it is in none and stays there.
    if (timeStopped <= change || timeStopped >= change + 0.1f) continue;
    state->time = timeStopped += 0.1f;
    animationComponent->Sample();
    break;
  }
  state->speed = 0;
}

}  // namespace Games::CynDrsl_5R
