/*
 * Steps that load, play and cross-fade sounds directly by their ids. The loading step counts
 * callbacks until its list is complete, and holds the clips until its clean-up. The playing step
 * expects its clip to be loaded already and otherwise just finishes. The cross-fading step loads
 * only the sound that comes, and its isFading flag tells the ending methods whether the old sound
 * still has to be stopped.
 */
#include "AudioClipSteps.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DelayedLoadAudioClips> registeredDelayedLoadAudioClips;
static const Registered<DelayedPlayAudioClip> registeredDelayedPlayAudioClip;
static const Registered<DelayedCrossfadeAudio> registeredDelayedCrossfadeAudio;

static Foundation::AudioGrouping& Sounds() { return GameLayerAudio::Grouping(); }

// Loading

void DelayedLoadAudioClips::Perform() {
  // An empty list counts as loaded, so the step finishes at once.
  if (AllClipsLoaded()) return Finish();
  if (!clipIds.empty()) return;  // they are on their way
  for (const auto& clip : clipsToLoad) {
    if (clip) {
      clipIds.push_back(Sounds().LoadAudioClip(clip, {this, &DelayedLoadAudioClips::OnClipLoaded}));
    } else {
      // An empty entry gets no callback, so it is counted here; otherwise the count would never
      // reach the size of the list.
      ++clipsLoaded;
    }
  }
  if (AllClipsLoaded()) Finish();
}

// After a clean-up they are nobody's any more.
void DelayedLoadAudioClips::OnClipLoaded(int, bool) {
  if (clipIds.empty()) return Finish();
  // Counts whether or not the load succeeded.
  ++clipsLoaded;
  if (AllClipsLoaded()) Finish();
}

void DelayedLoadAudioClips::Cleanup() {
  clipsLoaded = 0;
  // The list is emptied before unloading, so a second clean-up gives nothing back twice.
  for (const int clipId : std::exchange(clipIds, {})) Sounds().UnloadAudioClip(clipId);
}

// Playing

void DelayedPlayAudioClip::Describe(Fields& fields) {
  fields(NAMED(clip, stopOnInterrupt, loop, volumeLevel, fadeInSettings, fadeOutSettings));
}

void DelayedPlayAudioClip::Perform() { Play(); }

void DelayedPlayAudioClip::Play() {
  const bool canPlay =
      clip && Foundation::AudioGrouping::IsClipLoaded(clip->SoundId()) && !Sounds().IsClipPlaying(clip->SoundId());
  // Here the step stays open until FadeInComplete; without a fade it ends right away, while the
  // sound plays on.
  if (canPlay && fadeInSettings.fade && Owner().ActiveInScene()) {
    StopRoutines();
    StartRoutine(FadeMusic(fadeInSettings, true));
    return;
  }
  if (canPlay) playbackIndex = Sounds().PlayClip(clip->SoundId(), {.volume = volumeLevel, .loop = loop});
  // Calls the base method on purpose: the override would stop the sound just begun when
  // stopOnInterrupt is set.
  Step::InterruptReset(true);
}

// The sound goes on with the last volume. One that has faded out is over, and may be played again.
Routine DelayedPlayAudioClip::FadeMusic(FadeInfo fadeSettings, bool fadesIn) {
  const int id = clip->SoundId();
  if (!Sounds().IsClipPlaying(id, playbackIndex)) {
    const std::vector<int> playing = Sounds().GetPlaybackInstances(id);  // by another step
    // Joins a playback that already runs, so a fade-out also works on a sound that another step
    // began.
    playbackIndex =
        playing.empty() ? Sounds().PlayClip(id, {.volume = fadeSettings.startVol, .loop = loop}) : playing.front();
  }
  for (float elapsed = 0; elapsed < fadeSettings.fadeDuration; elapsed += Clock::FrameTime()) {
    const float share = elapsed / fadeSettings.fadeDuration;
    // From 0 to 1 over 0.5 seconds, 0.125 seconds in gives 0.25.
    Sounds().SetPlaybackVolume(id, playbackIndex, std::lerp(fadeSettings.startVol, fadeSettings.endVol, share));
    co_await NextFrame();
  }
  // The loop ends short of the full share, so the end volume is set exactly. With a duration of 0
  // this is the only change of volume.
  Sounds().SetPlaybackVolume(id, playbackIndex, fadeSettings.endVol);
  if (!fadesIn && fadeSettings.endVol <= 0) Sounds().StopPlayback(id, playbackIndex);
  fadesIn ? FadeInComplete() : FadeOutComplete();
}

void DelayedPlayAudioClip::Stop() {
  if (!clip || !Sounds().IsClipPlaying(clip->SoundId())) return;
  // Ends a fade-in first, or two routines would set the same volume against each other.
  StopRoutines();
  if (fadeOutSettings.fade && Owner().ActiveInScene()) {
    StartRoutine(FadeMusic(fadeOutSettings, false));
  } else {
    Sounds().StopAllPlayback(clip->SoundId());
  }
}

// Who waits for a fade-in waits no longer.
void DelayedPlayAudioClip::Cleanup() {
  Stop();
  Step::InterruptReset(true);
}

// A fade goes on.
void DelayedPlayAudioClip::InterruptReset(bool callDelayFinished) {
  if (stopOnInterrupt && clip) Sounds().StopAllPlayback(clip->SoundId());
  Step::InterruptReset(callDelayFinished);
}

// One after the other

void DelayedCrossfadeAudio::Describe(Fields& fields) {
  fields(NAMED(crossFadeTime, fadeFromAudioClip, fadeToAudioClip, elementsToCleanUp));
}

void DelayedCrossfadeAudio::OnEnabled() {
  // Loaded on enabling, so that it can be ready when the step runs. OnDisabled gives this load
  // back.
  if (fadeToAudioClip) Sounds().LoadAudioClip(fadeToAudioClip);
}

void DelayedCrossfadeAudio::OnDisabled() {
  StopRoutines();
  if (std::exchange(isFading, false) && fadeFromAudioClip) Sounds().StopAllPlayback(fadeFromAudioClip->SoundId());
  if (!fadeToAudioClip) return;
  // The index goes back to -1, so that a later fade-out doesn't reach for a playback that is gone.
  Sounds().StopPlayback(fadeToAudioClip->SoundId(), std::exchange(fadeToPlayback, -1));
  Sounds().UnloadAudioClip(fadeToAudioClip->SoundId());
}

void DelayedCrossfadeAudio::Perform() {
  // A second call during a fade must not start the new sound again.
  if (isFading) return;
  if (!Owner().ActiveInScene()) return Finish();
  isFading = true;
  StartRoutine(CrossFade());
}

Routine DelayedCrossfadeAudio::CrossFade() {
  if (fadeToAudioClip) fadeToPlayback = Sounds().PlayClip(fadeToAudioClip->SoundId(), {.volume = 0});
  const int from = fadeFromAudioClip ? fadeFromAudioClip->SoundId() : -1;
  const std::vector<int> leaving = Sounds().GetPlaybackInstances(from);
  // The old sound fades from the volume it has now, not from 1. At 0.8 and a quarter of the way it
  // is at 0.6, while the new one is at 0.25.
  const float volume = leaving.empty() ? 0 : Sounds().GetPlaybackVolume(from, leaving[0]);
  for (float elapsed = 0; elapsed < crossFadeTime; elapsed += Clock::FrameTime()) {
    const float share = elapsed / crossFadeTime;
    if (fadeToAudioClip) Sounds().SetPlaybackVolume(fadeToAudioClip->SoundId(), fadeToPlayback, share);
    Sounds().SetAllPlaybackVolume(from, volume * (1 - share));
    co_await NextFrame();
  }
  // The flag isFading is still set here. Rest relies on it to stop the old sound and bring the new
  // one to full volume.
  Finish();
}

// Cut short, it is where the fade would have led.
void DelayedCrossfadeAudio::Rest() {
  StopRoutines();
  // Clears the flag while reading it, so the sounds are settled once per fade. The elements are
  // cleaned up either way.
  if (std::exchange(isFading, false)) {
    if (fadeFromAudioClip) Sounds().StopAllPlayback(fadeFromAudioClip->SoundId());
    if (fadeToAudioClip) Sounds().SetPlaybackVolume(fadeToAudioClip->SoundId(), fadeToPlayback, 1);
  }
  CleanUpElements();
}

void DelayedCrossfadeAudio::Cleanup() {
  // Finishes the step first, so that whoever waits for it isn't held up by the fade-out that
  // follows.
  if (isFading) Finish();
  StopRoutines();
  if (std::exchange(isFading, false) && fadeFromAudioClip) Sounds().StopAllPlayback(fadeFromAudioClip->SoundId());
  Component::StartRoutine(FadeOut());
}

Routine DelayedCrossfadeAudio::FadeOut() {
  const int id = fadeToAudioClip ? fadeToAudioClip->SoundId() : -1;
  const float volume = Sounds().GetPlaybackVolume(id, fadeToPlayback);
  // Starts from the present volume, and also ends early if the sound runs out by itself.
  for (float left = crossFadeTime; left > 0 && Sounds().IsClipPlaying(id, fadeToPlayback);) {
    left -= Clock::FrameTime();
    Sounds().SetPlaybackVolume(id, fadeToPlayback, volume * std::max(0.0f, left / crossFadeTime));
    co_await NextFrame();
  }
  Sounds().StopPlayback(id, std::exchange(fadeToPlayback, -1));
  CleanUpElements();
}

void DelayedCrossfadeAudio::CleanUpElements() const {
  // Gathered in full before the first call, so a clean-up that changes an object's components
  // doesn't disturb the loop over them.
  std::vector<Ref<ICleanup>> all;
  for (const auto& object : elementsToCleanUp) {
    if (!object) continue;
    for (const auto& component : object->Components()) all.emplace_back(dynamic_cast<ICleanup*>(component.get()));
  }
  TellEach(all, "Cleanup", [](ICleanup& element) { element.Cleanup(); });
}

}  // namespace Games::Shared
