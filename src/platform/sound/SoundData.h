#pragma once

#include "Sound.h"

namespace Platform {

// What is heard of a sound, ready for the output. A source that plays it keeps it, also when the sound lets go.
struct Sound::Data {
  ~Data();

  State state = State::Loading;
  unsigned buffer = 0;
};

}  // namespace Platform
