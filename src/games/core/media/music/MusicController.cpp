/*
 * Plays the music of a game through two slots, the piece that is heard and the piece that comes,
 * and moves volume from one to the other. Enabling loads the listed clips; until the load
 * callbacks have counted them in, a request is only remembered. After that requests go through
 * CrossFadeMusic, which starts the fade routine or redirects the one that runs. The remaining fade
 * time is shared by both and also tells whether a fade is on. Disabling gives the loaded clips
 * back.
 */
#include "MusicController.h"

#include "foundation/audio/GameMusicVolume.h"

namespace Games::Shared {

using Foundation::GameMusicVolume;

static const Registered<MusicController> registeredMusicController;

static Foundation::AudioGrouping& Sounds() { return GameLayerAudio::Grouping(); }

void MusicController::OnEnabled() {
  GameMusicVolume::Claim(*this);
  allowedShare = AllowedShare();
  clipsLoaded = 0;
  for (const auto& clip : allPossibleClipsToLoad) {
    if (clip) clipsToUnload.push_back(Sounds().LoadAudioClip(clip, {this, &MusicController::OnLoadComplete}));
  }
}

// What plays plays on, also into the next scene.
void MusicController::OnDisabled() {
  // A fade cut off here would leave two pieces sounding, so it is brought to its end first. The
  // slot is then emptied without stopping its playback.
  if (remainingCrossFade > 0) EndCrossFade();
  currentMusic = {};
  for (const int clipId : std::exchange(clipsToUnload, {})) Sounds().UnloadAudioClip(clipId);
}

// A piece that an earlier scene has left playing goes on as it is.
void MusicController::OnLoadComplete(int, bool) {
  // A failed load counts too, so one bad clip doesn't hold back the others.
  ++clipsLoaded;
  if (!IsLoaded() || !currentMusic.clip) return;
  const std::vector<int> playing = Sounds().GetPlaybackInstances(currentMusic.clip->SoundId());
  if (playing.empty()) {
    currentMusic = Start(currentMusic.clip, true);
  } else {
    currentMusic.playback = playing.front();
  }
}

void MusicController::PlayMusic(const Ref<AudioClip>& newMusic, bool loop) {
  if (IsLoaded()) {
    CrossFadeMusic(newMusic, loop);
  } else {
    // The last request before loading is done wins, and an empty clip takes back an earlier one.
    currentMusic.clip = newMusic;
  }
}

void MusicController::TerminateMusic(const Ref<AudioClip>& musicTerminator) {
  if (!IsLoaded()) return PlayMusic({}, false);
  terminatingMusic = true;
  CrossFadeMusic(musicTerminator, false);
}

MusicController::Music MusicController::Start(const Ref<AudioClip>& clip, bool loop) const {
  if (!clip) return {};
  return {clip, Sounds().PlayClip(clip->SoundId(), {.volume = maxMusicVolume * allowedShare, .loop = loop})};
}

void MusicController::Stop(Music& music) {
  if (music.clip) Sounds().StopPlayback(music.clip->SoundId(), music.playback);
  music = {};
}

// Of two that are fading into each other, the louder one makes room for the third.
void MusicController::CrossFadeMusic(const Ref<AudioClip>& music, bool loop) {
  // A piece that has run out is forgotten, so that asking for it again starts it anew instead of
  // counting as already playing.
  const bool hasEnded =
      currentMusic.clip && !Sounds().IsClipPlaying(currentMusic.clip->SoundId(), currentMusic.playback);
  if (hasEnded) currentMusic = {};
  const bool isFading = remainingCrossFade > 0;
  if (!isFading && music == currentMusic.clip) return;
  // With a duration of 2 and 1.5 remaining, the old piece is at 0.75 and the coming one at 0.25.
  // They swap places and 0.5 remains, so the third piece takes over at 0.75 and the quiet one
  // fades on from 0.25.
  if (isFading && remainingCrossFade > crossFadeDuration / 2) {
    std::swap(currentMusic, crossFadingMusic);
    remainingCrossFade = crossFadeDuration - remainingCrossFade;
  }
  Stop(crossFadingMusic);
  crossFadingMusic = Start(music, loop);
  // Versions of one piece are equally long, but for what packing adds.
  constexpr float tolerance = 0.05f;  // in seconds
  const bool isVersion =
      music && currentMusic.clip && std::abs(music->Length() - currentMusic.clip->Length()) < tolerance;
  if (isVersion && MatchPositionOnMusicChange()) {
    const float time = Sounds().GetPlaybackTime(currentMusic.clip->SoundId(), currentMusic.playback);
    Sounds().SetPlaybackTime(music->SoundId(), crossFadingMusic.playback, time);
  }
  // The running routine reads the changed remaining time in its next frame; a second one would
  // count it down twice as fast.
  if (isFading) {
    SetVolumes(1 - remainingCrossFade / crossFadeDuration);
  } else {
    StartRoutine(CrossFade());
  }
}

Routine MusicController::CrossFade() {
  // A duration of 0 skips the loop, and with it the division by zero.
  for (remainingCrossFade = crossFadeDuration; remainingCrossFade > 0;) {
    SetVolumes(1 - remainingCrossFade / crossFadeDuration);
    co_await NextFrame();
    remainingCrossFade -= Clock::FrameTime();
  }
  EndCrossFade();
}

void MusicController::EndCrossFade() {
  remainingCrossFade = 0;
  SetVolumes(1);
  Stop(currentMusic);
  currentMusic = std::exchange(crossFadingMusic, {});
  terminatingMusic = false;
}

void MusicController::SetVolumes(float share) const {
  const auto set = [this](const Music& music, float volume) {
    if (!music.clip) return;
    Sounds().SetPlaybackVolume(music.clip->SoundId(), music.playback, volume * maxMusicVolume * allowedShare);
  };
  set(currentMusic, 1 - share);
  set(crossFadingMusic, share);
}

float MusicController::AllowedShare() const {
  const float share = GameMusicVolume::Share();
  // Without softerDuringSpins only silence is obeyed: a share of 0.4 becomes 1, while 0 stays 0.
  return softerDuringSpins || share <= 0 ? share : 1;
}

void MusicController::Update() {
  static constexpr float secondsToFull = 1;
  const float allowed = AllowedShare(), step = Clock::RealFrameTime() / secondsToFull;
  if (allowedShare == allowed) return;
  // Moves by at most one frame's step, so a full change takes a second: from 1 towards 0.5 with a
  // frame of 0.02 gives 0.98.
  allowedShare = std::clamp(allowed, allowedShare - step, allowedShare + step);
  // Share 0 means the current piece at full volume. During a fade the routine sets the volumes
  // itself.
  if (remainingCrossFade <= 0) SetVolumes(0);
}

}  // namespace Games::Shared
