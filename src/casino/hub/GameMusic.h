#pragma once

#include "foundation/audio/Sound.h"

namespace Vorq::Casino {

// The music that accompanies the games: the casino's, or what a game brings as "game_music". It steps back while the
// reels turn and while a popup is open.
class GameMusic : public Component {
 public:
  static constexpr float fullVolume = 0.4f;

  void Describe(Fields& fields) override { fields("audioGameMusic", casinoMusic); }

  void ChooseFor(const std::string& gameId);
  // To that share of the full volume, from wherever the music stands. Silence ends it, and later it begins anew.
  void Play(float share);

 private:
  void ClipLoadedHandler(int clipId, bool loaded);
  void ChangeVolume();
  Routine Fade();

  Ref<AudioClip> casinoMusic;
  Foundation::Sound music;
  int playback = -1;
  float volume = 0;  // the last that was asked for
  RoutineHandle fade;
};

}  // namespace Vorq::Casino
