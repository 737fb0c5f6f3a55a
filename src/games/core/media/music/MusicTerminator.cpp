/*
 * Ends a piece of music known by its sound id, in a routine that runs on after the step has
 * finished. TerminateMusic notes the id and picks a fade or a wait for the natural end; both lead
 * to StopMusic, which may also unload the clip. ForceStop cuts either short.
 */
#include "MusicTerminator.h"

namespace Games::Shared {

static const Registered<MusicTerminator> registeredMusicTerminator;

void MusicTerminator::StopMusic(bool unload) {
  GameLayerAudio::Grouping().StopAllPlayback(musicId);
  if (unload) GameLayerAudio::Grouping().UnloadAudioClip(musicId);
}

void MusicTerminator::Perform() {
  TerminateMusic();
  Finish();
}

void MusicTerminator::TerminateMusic() {
  musicId = musicToTerminate ? musicToTerminate->SoundId() : 0;
  if (!IsPlaying()) return;
  // Asked again, it begins the ending afresh instead of running two routines on one sound.
  StopRoutines();
  Component::StartRoutine(fadeOutDuration > 0 ? FadeOutMusic() : StopSummaryMusicWhenComplete());
}

// A music that plays more than once is in the hands of somebody else.
Routine MusicTerminator::FadeOutMusic() {
  const int music = musicId;
  const std::vector<int> playbacks = GameLayerAudio::Grouping().GetPlaybackInstances(music);
  if (playbacks.size() != 1) co_return;
  const float volume = GameLayerAudio::Grouping().GetPlaybackVolume(music, playbacks[0]);
  for (float remaining = fadeOutDuration; remaining > 0;) {
    remaining -= Clock::FrameTime();
    // The last frame may overshoot, say from 0.01 to -0.01 seconds left, so the volume is held at
    // 0.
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
  // Unloads whatever unloadWhenComplete says. Music that has already stopped is left alone, so it
  // isn't unloaded a second time here.
  if (IsPlaying()) StopMusic(true);
}

}  // namespace Games::Shared
