#include "MusicTerminator.h"

namespace Games::Shared {

static const Registered<MusicTerminator> registeredMusicTerminator;

bool MusicTerminator::IsPlaying() const {
  return musicToTerminate && GameLayerAudio::Grouping().IsClipPlaying(musicToTerminate->SoundId());
}

void MusicTerminator::StopMusic(bool unload) {
  GameLayerAudio::Grouping().StopAllPlayback(musicToTerminate->SoundId());
  if (unload) GameLayerAudio::Grouping().UnloadAudioClip(musicToTerminate->SoundId());
}

void MusicTerminator::Perform() {
  TerminateMusic();
  Finish();
}

void MusicTerminator::TerminateMusic() {
  if (!IsPlaying()) return;
  StopRoutines();
  StartRoutine(fadeOutDuration > 0 ? FadeOutMusic() : StopSummaryMusicWhenComplete());
}

// A music that plays more than once is in the hands of somebody else.
Routine MusicTerminator::FadeOutMusic() {
  const int music = musicToTerminate->SoundId();
  const std::vector<int> playbacks = GameLayerAudio::Grouping().GetPlaybackInstances(music);
  if (playbacks.size() != 1) co_return;
  const float volume = GameLayerAudio::Grouping().GetPlaybackVolume(music, playbacks[0]);
  for (float remaining = fadeOutDuration; remaining > 0;) {
    remaining -= Clock::FrameTime();
    GameLayerAudio::Grouping().SetPlaybackVolume(music, playbacks[0],
                                                 volume * std::max(0.0f, remaining / fadeOutDuration));
    co_await NextFrame();
  }
  StopMusic(unloadWhenComplete);
}

Routine MusicTerminator::StopSummaryMusicWhenComplete() {
  co_await Until([this] { return !IsPlaying(); });
  StopMusic(unloadWhenComplete);
}

void MusicTerminator::ForceStop() {
  StopRoutines();
  if (IsPlaying()) StopMusic(true);
}

}  // namespace Games::Shared
