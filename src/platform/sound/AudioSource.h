#pragma once

#include <memory>

#include "Sound.h"

namespace Platform {

// Plays one sound at a time. There may be as many sources as there is use for, and several may play the same sound.
class AudioSource {
 public:
  AudioSource();
  ~AudioSource() { Stop(); }
  AudioSource(const AudioSource&) = delete;
  AudioSource& operator=(const AudioSource&) = delete;

  // No other source ever has the same. Never 0 or -1.
  int Id() const { return id; }

  // The sound to play, which must be loaded by then; nullptr for none. Stops the last one.
  void SetSound(const Sound* sound);
  // From the beginning, or from the time that was set before.
  void Play();
  void Pause();
  // Goes on after a pause.
  void Resume();
  void Stop();
  // True from Play() on, until the sound ends. False during a pause.
  bool IsPlaying() const;

  // All of these may change while it plays, and never click.
  void SetVolume(float value);  // 0 to 1
  float Pitch() const { return pitch; }
  void SetPitch(float value);  // 2 is an octave higher and twice as fast
  bool Loops() const { return loops; }
  void SetLoops(bool value);
  float Time() const;  // in seconds from the beginning of the sound
  void SetTime(float seconds);

 private:
  int id;
  std::shared_ptr<const Sound::Data> data;
  unsigned voice = 0;  // in the output; there is one from Play() to Stop()
  float volume = 1;
  float pitch = 1;
  bool loops = false;
  float startTime = 0;
};

}  // namespace Platform
