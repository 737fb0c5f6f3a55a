#include "CrossSceneMusic.h"

namespace Games::Shared {

static Foundation::AudioGrouping& GameSounds() { return GameLayerAudio::Grouping(); }

CrossSceneMusicController& CrossSceneMusicController::Instance() {
  static CrossSceneMusicController instance;
  return instance;
}

void CrossSceneMusicController::PlayMusic(const Ref<AudioClip>& clip, bool loop, float volume) {
  if (!clip) return;
  UnloadMusic();
  CrossSceneMusicController& music = Instance();
  music.audioParams = {.volume = volume, .loop = loop};
  music.musicLoadedIndex = GameSounds().LoadAudioClip(clip, {&music, &CrossSceneMusicController::Play});
}

// It may have been stopped before it was there, or two scenes have asked for it.
void CrossSceneMusicController::Play(int clipId, bool loaded) {
  if (!loaded || clipId != musicLoadedIndex || CheckForIsPlaying()) return;
  musicPlayIndex = GameSounds().PlayClip(clipId, audioParams);
  isPlaying = true;
}

void CrossSceneMusicController::SetMusicVolume(float volumeLevel) {
  GameSounds().SetPlaybackVolume(Instance().musicLoadedIndex, Instance().musicPlayIndex, volumeLevel);
}

// The game may have been closed meanwhile, and all its sounds with it.
bool CrossSceneMusicController::CheckForIsPlaying() {
  const CrossSceneMusicController& music = Instance();
  return music.isPlaying && GameSounds().IsClipPlaying(music.musicLoadedIndex, music.musicPlayIndex);
}

float CrossSceneMusicController::GetCurrentVolume() {
  return GameSounds().GetPlaybackVolume(Instance().musicLoadedIndex, Instance().musicPlayIndex);
}

void CrossSceneMusicController::StopMusic() {
  CrossSceneMusicController& music = Instance();
  GameSounds().StopPlayback(music.musicLoadedIndex, music.musicPlayIndex);
  UnloadMusic();
  music.musicPlayIndex = 0;
  music.isPlaying = false;
}

void CrossSceneMusicController::UnloadMusic() {
  if (const int clip = std::exchange(Instance().musicLoadedIndex, 0)) GameSounds().UnloadAudioClip(clip);
}

}  // namespace Games::Shared
