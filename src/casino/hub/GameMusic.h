#pragma once

#include "foundation/audio/MusicPlayer.h"

namespace Vorq::Casino {

// The music that accompanies the games: the casino's, or what a game brings as "game_music". It steps back while the
// reels turn and while a popup is open.
class GameMusic : public Foundation::MusicPlayer {
 public:
  static constexpr float fullVolume = 0.4f;

  GameMusic() { fadeTime = 1 / fullVolume; }
  void Describe(Fields& fields) override { fields("audioGameMusic", casinoMusic); }

  void ChooseFor(const std::string& gameId);
  // To that share of the full volume, from wherever the music stands. Silence ends it, and later it begins anew.
  void Play(float share);

 private:
  Ref<AudioClip> casinoMusic, piece;
};

}  // namespace Vorq::Casino
