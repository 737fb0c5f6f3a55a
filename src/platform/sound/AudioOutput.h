#pragma once

#include <cstdint>
#include <vector>

namespace Platform {

// Where all sounds of the app come out: the loudspeakers, when there is a window by the time of the first sound.
//
// Otherwise they play all the same, only unheard and with the frames of the app: they move on and end when they should,
// and a test plays a minute of music in milliseconds.
class AudioOutput {
 public:
  // Of all sounds together, from 0 to 1.
  static float Volume();
  static void SetVolume(float volume);

  // What the last frame would have sounded like, left and right in turn. Empty with loudspeakers, and while nothing
  // plays.
  static const std::vector<std::int16_t>& Unheard();

  // Nobody listens. Sounds that are loaded from then on play as long as ever, but needn't be unpacked, which is a third
  // of all work where the app plays without a window.
  static inline bool isSilent = false;

 private:
  friend class AudioSource;
  friend class Sound;
  // Everything that has to do with the output begins with this.
  static void Open();
};

}  // namespace Platform
