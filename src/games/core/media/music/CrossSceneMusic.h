#pragma once

#include "games/core/media/GameLayerAudio.h"

namespace Games::Shared {

// Music that begins in one scene of a game and goes on in the next. There is one such piece at a time.
class CrossSceneMusicController final : public Object {
 public:
  // What plays already goes on: only StopMusic ends it.
  static void PlayMusic(const Ref<AudioClip>& clip, bool loop, float volume);
  static void SetMusicVolume(float volumeLevel);
  static bool CheckForIsPlaying();
  static float GetCurrentVolume();
  static void StopMusic();
  static void UnloadMusic();

 private:
  static CrossSceneMusicController& Instance();
  void Play(int clipId, bool loaded);

  int musicLoadedIndex = 0;  // the clip; 0 for none
  int musicPlayIndex = 0;    // and its playback
  bool isPlaying = false;
  Foundation::AudioPlaybackParameters audioParams;
};

}  // namespace Games::Shared
