#include "MusicPlayer.h"

namespace Foundation {

static const Registered<MusicPlayer> registeredMusicPlayer;

void MusicPlayer::Play(Ref<AudioClip> clip, float newVolume) {
  if (music.clip != clip) {
    Stop();
    music.clip = clip;
  }
  music.Load();
  targetVolume = newVolume;
}

void MusicPlayer::FadeTo(float newVolume) { targetVolume = newVolume; }

// The piece may still be loading when it is asked for. After a frame that took long it doesn't leap.
void MusicPlayer::Update() {
  static constexpr float longestStep = 0.1f;  // seconds
  if (playback == -1 && targetVolume > 0) playback = music.Play({.volume = 0, .loop = true});
  if (playback == -1 || volume == targetVolume) return;
  const float step = std::min(Clock::RealFrameTime(), longestStep) / fadeTime;
  volume = volume < targetVolume ? std::min(targetVolume, volume + step) : std::max(targetVolume, volume - step);
  AudioManager::GetGrouping().SetPlaybackVolume(music.Id(), playback, volume);
  if (volume == 0) Stop();
}

void MusicPlayer::OnDisabled() { Stop(); }

void MusicPlayer::Stop() {
  music.Stop();
  music.Unload();
  playback = -1;
  volume = 0;
}

}  // namespace Foundation
