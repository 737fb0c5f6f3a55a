#include "DelayedAudio.h"

#include "games/core/GameLoadUtility.h"

namespace Games::Shared {

static const Registered<DelayedAudio> registeredDelayedAudio;
static const Registered<LegacyDelayedFadeAudio> registeredLegacyDelayedFadeAudio;
static const Registered<DelayedSequentialAudio> registeredDelayedSequentialAudio;

static bool IsLoading(const Ref<AudioClip>& clip) { return clip && clip->DataState() == AudioClip::State::Loading; }

// One sound

void DelayedAudio::Describe(Fields& fields) {
  fields(NAMED(audioClip, loop, volumeLevel, useDefaultPlaybackParameters));
}

void DelayedAudio::OnEnabled() { GameLoadUtility::RunAfterGameLoaded({this, &DelayedAudio::AfterGameLoaded}); }

void DelayedAudio::AfterGameLoaded() {
  if (Running()) heldClips.Hold(audioClip);
}

void DelayedAudio::OnDisabled() {
  if (isStarted) InterruptReset(true);
  if (!playingAudio) Cleanup();  // one that loops is heard on
  heldClips.ReleaseAll();
}

void DelayedAudio::Perform() {
  const bool hasEnded = playingAudio && !GameLayerAudio::Grouping().IsClipPlaying(playingClipId, playbackInstance);
  if (loop && hasEnded) Silence();  // somebody has faded it out
  const bool playsOn = playingAudio && loop;
  if (playsOn || (!isStarted && (!Running() || !audioClip))) return Finish();
  if (isStarted) return;
  isStarted = true;
  StartRoutine(PlayAudio());
}

Routine DelayedAudio::PlayAudio() {
  const double end = Clock::Now() + audioClip->Length();
  while (IsLoading(audioClip)) co_await EndOfFrame();
  playingClipId = ClipId();
  playingAudio = true;
  const float volume = useDefaultPlaybackParameters ? volumeLevel : 1;
  playbackInstance = GameLayerAudio::Grouping().PlayClip(ClipId(), {.volume = volume, .loop = loop});
  if (!loop && end > Clock::Now()) co_await Seconds(end - Clock::Now());
  Finish();
}

void DelayedAudio::Rest() {
  if (!loop) Silence();
}

void DelayedAudio::Cleanup() {
  Silence();
  if (IsAwaited()) Finish();
}

void DelayedAudio::Silence() {
  StopRoutines();
  isStarted = false;
  if (std::exchange(playingAudio, false))
    GameLayerAudio::Grouping().StopPlayback(playingClipId, std::exchange(playbackInstance, -1));
}

// The fade

void LegacyDelayedFadeAudio::Describe(Fields& fields) {
  fields(NAMED(initiatingAudio, clipToFade, startVolume, endVolume, fadeDuration, stopAudioWhenFadeComplete));
}

void LegacyDelayedFadeAudio::SetVolume(float volume) const {
  if (initiatingAudio && initiatingAudio->IsPlaying()) {
    GameLayerAudio::Grouping().SetPlaybackVolume(initiatingAudio->ClipId(), initiatingAudio->PlaybackInstance(),
                                                 volume);
  } else if (clipToFade) {
    GameLayerAudio::Grouping().SetAllPlaybackVolume(clipToFade->SoundId(), volume);
  }
}

void LegacyDelayedFadeAudio::Perform() {
  const bool isHeard = initiatingAudio ? initiatingAudio->IsPlaying() : bool(clipToFade);
  if (!isHeard) return Finish();
  StopRoutines();
  StartRoutine(Fade());
}

Routine LegacyDelayedFadeAudio::Fade() {
  for (float elapsed = 0; elapsed < fadeDuration; elapsed += Clock::FrameTime()) {
    SetVolume(std::lerp(startVolume, endVolume, elapsed / fadeDuration));
    co_await NextFrame();
  }
  Finish();
}

void LegacyDelayedFadeAudio::Rest() {
  StopRoutines();
  SetVolume(endVolume);
  if (stopAudioWhenFadeComplete) Cleanup();
}

void LegacyDelayedFadeAudio::Cleanup() {
  StopRoutines();
  if (initiatingAudio) {
    initiatingAudio->Cleanup();
  } else if (clipToFade) {
    GameLayerAudio::Grouping().StopAllPlayback(clipToFade->SoundId());
  }
}

// Several

void DelayedSequentialAudio::Describe(Fields& fields) { fields(NAMED(audioClips, loop, useDefaultPlaybackParameters)); }

void DelayedSequentialAudio::OnEnabled() {
  GameLoadUtility::RunAfterGameLoaded({this, &DelayedSequentialAudio::AfterGameLoaded});
}

void DelayedSequentialAudio::AfterGameLoaded() {
  for (const auto& clip : audioClips) {
    if (Running()) heldClips.Hold(clip);
  }
}

void DelayedSequentialAudio::OnDisabled() {
  if (playingAudio) InterruptReset(true);
  heldClips.ReleaseAll();
}

bool DelayedSequentialAudio::AllLoaded() const { return std::none_of(audioClips.begin(), audioClips.end(), IsLoading); }

void DelayedSequentialAudio::Perform() {
  if (playingAudio) return;
  const bool isHeard = std::any_of(audioClips.begin(), audioClips.end(),
                                   [](const Ref<AudioClip>& clip) { return clip && clip->Length() > 0; });
  if (!Running() || !isHeard) return Finish();
  playingAudio = true;
  StartRoutine(PlayAudio());
}

// The time that it takes to load them is taken from the end of the first round.
Routine DelayedSequentialAudio::PlayAudio() {
  const double begun = Clock::Now();
  co_await Until([this] { return AllLoaded(); });
  double late = Clock::Now() - begun;
  do {
    for (size_t i = 0; i < audioClips.size(); ++i) {
      if (!audioClips[i]) continue;
      const int clip = audioClips[i]->SoundId();
      playback = {clip, GameLayerAudio::Grouping().PlayClip(clip)};
      const bool isLast = i + 1 == audioClips.size();
      co_await Seconds(audioClips[i]->Length() - (isLast ? std::exchange(late, 0) : 0));
    }
  } while (loop);
  Finish();
}

void DelayedSequentialAudio::Cleanup() {
  Silence();
  if (IsAwaited()) Finish();
}

void DelayedSequentialAudio::Silence() {
  StopRoutines();
  if (std::exchange(playingAudio, false)) GameLayerAudio::Grouping().StopPlayback(playback.first, playback.second);
}

}  // namespace Games::Shared
