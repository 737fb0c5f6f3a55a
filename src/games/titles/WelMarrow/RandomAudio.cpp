/*
 * Plays one clip drawn at random from a list, as a step that either finishes at once or holds the
 * flow until the sound has ended. The clips are held from the time the game has loaded until the
 * object is disabled. Play notes the clip and its playback, so that Cleanup can stop that very
 * sound later.
 */
#include "RandomAudio.h"

#include "games/core/GameLoadUtility.h"

namespace Games::WelMarrow {

static const Registered<DelayedOneShotRandomAudio> registeredDelayedOneShotRandomAudio;
static const Registered<DelayedRandomAudio> registeredDelayedRandomAudio;

void RandomAudioBase::OnEnabled() { GameLoadUtility::RunAfterGameLoaded({this, &RandomAudioBase::AfterGameLoaded}); }

void RandomAudioBase::AfterGameLoaded() {
  // The object may have been disabled while the game was still loading, and clips held now would
  // have missed the release in OnDisabled.
  if (!Running()) return;
  for (const auto& clip : audioClips) heldClips.Hold(clip);
}

void RandomAudioBase::OnDisabled() {
  heldClips.ReleaseAll();
  audioClipId = playbackInstance = -1;
}

Ref<AudioClip> RandomAudioBase::ChooseClip() const {
  if (audioClips.empty()) return {};
  return audioClips[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(audioClips.size())))];
}

void RandomAudioBase::Play(const Ref<AudioClip>& clip, const Foundation::AudioPlaybackParameters& parameters) {
  audioClipId = clip->SoundId();
  playbackInstance = GameLayerAudio::Grouping().PlayClip(audioClipId, parameters);
}

void RandomAudioBase::Cleanup() {
  if (audioClipId != -1) GameLayerAudio::Grouping().StopPlayback(audioClipId, playbackInstance);
  playbackInstance = -1;
}

void DelayedOneShotRandomAudio::Perform() {
  PlayAudio();
  Finish();
}

void DelayedOneShotRandomAudio::PlayAudio() {
  if (const Ref<AudioClip> clip = ChooseClip()) Play(clip, {.volume = volumeLevel, .loop = loop});
}

void DelayedRandomAudio::Describe(Fields& fields) {
  RandomAudioBase::Describe(fields);
  fields(NAMED(useDefaultPlaybackParameters));
}

void DelayedRandomAudio::Perform() {
  if (playingAudio) return;
  StartRoutine(PlayAudio());
}

// What it takes to load the sound belongs to its time. One that is damaged is never loaded, and the flow goes on.
Routine DelayedRandomAudio::PlayAudio() {
  const Ref<AudioClip> clip = ChooseClip();
  if (!clip) {
    Finish();
    co_return;
  }
  playingAudio = true;
  float loadingTime = 0;
  for (; clip->DataState() == AudioClip::State::Loading; loadingTime += Clock::FrameTime()) co_await NextFrame();
  Play(clip, {.volume = useDefaultPlaybackParameters ? volumeLevel : 1, .loop = loop});
  // Frames spent loading are taken off the wait: a clip of 3 seconds that took 1 second to load
  // holds the flow for 2 more.
  if (!loop) co_await Seconds(std::max(0.0f, clip->Length() - loadingTime));
  Finish();
}

// A looping sound outlasts its step and plays on until Cleanup or OnDisabled.
void DelayedRandomAudio::Rest() {
  if (!loop) Cleanup();
}

void DelayedRandomAudio::Cleanup() {
  StopRoutines();
  if (playingAudio) RandomAudioBase::Cleanup();
  playingAudio = false;
}

// Finish comes first, because Cleanup stops the routine that would have called it. The base comes
// last, because it forgets the ids that Cleanup needs to stop the sound.
void DelayedRandomAudio::OnDisabled() {
  if (playingAudio) Finish();
  Cleanup();
  RandomAudioBase::OnDisabled();
}

}  // namespace Games::WelMarrow
