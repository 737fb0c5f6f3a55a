#pragma once

#include "Sound.h"

namespace Foundation {

// Plays one piece of music over and over, and changes its volume smoothly.
class MusicPlayer : public Component {
 public:
  // From silence up to the volume. Goes on when it is this piece already.
  void Play(Ref<AudioClip> clip, float volume);
  void FadeTo(float volume);
  // Silent and stopped after a moment.
  void FadeOut() { FadeTo(0); }
  bool IsPlaying() const { return playback != -1; }

 protected:
  void Update() override;
  void OnDisabled() override;

  float fadeTime = 1.5f;  // seconds from silence to full volume
  float volume = 0;       // as it is heard now

 private:
  void Stop();

  Sound music;
  int playback = -1;
  float targetVolume = 0;
};

}  // namespace Foundation
