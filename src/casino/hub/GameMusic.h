#pragma once

#include "foundation/audio/MusicPlayer.h"

namespace Vorq::Casino {

// The music that accompanies the games. It steps back while the reels turn and while a popup is open. A game may play
// its own, which then does the same.
class GameMusic : public Foundation::MusicPlayer {
 public:
  static constexpr float fullVolume = 0.4f;

  // To that share of the full volume, in a second from wherever the music stands. Silence ends it, and later it begins
  // anew.
  void Play(float share);

  Ref<AudioClip> casinoMusic;
};

}  // namespace Vorq::Casino
