#pragma once

#include "games/core/media/sounds/DelayedOneShotAudio.h"

// Music that begins in one scene of the game and goes on in the next.
namespace Games::WelMarrow {

using namespace Shared;

// There is one such piece at a time.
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
  static constexpr float loudest = 0.4f;  // all music stays behind the other sounds

  static CrossSceneMusicController& Instance();
  void Play(int clipId, bool loaded);

  int musicLoadedIndex = 0;  // the clip; 0 for none
  int musicPlayIndex = 0;    // and its playback
  bool isPlaying = false;
  Foundation::AudioPlaybackParameters audioParams;
};

// Begins it, as loud as it gets, and lets the flow go on.
class DelayedWMRAudio : public DelayedOneShotAudio {
 protected:
  void PlayAudio() override;
};

// Lets it become louder or softer. When it has become silent it ends.
class DelayedWMRAudioFade : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(fadeLength, startVolume, endVolume, waitForAudio)); }
  void PerformDelayAction(const DelayCallback& delayFinished) override;

  float fadeLength = 0;   // in seconds
  float startVolume = 0;  // below 0 it begins where the music is
  float endVolume = 0;
  bool waitForAudio = false;  // else the flow goes on meanwhile

 protected:
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

 private:
  Routine Fade();

  bool isFading = false;
};

}  // namespace Games::WelMarrow
