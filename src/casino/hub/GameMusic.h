#pragma once

#include "foundation/audio/Sound.h"

namespace Vorq::Casino {

// The music that accompanies every game. It steps back while the reels turn and while a popup is open.
class GameMusic : public Component {
 public:
  static constexpr float fullVolume = 0.4f;

  void Describe(Fields& fields) override { fields("audioGameMusic", music.clip); }

  // To that share of the full volume, from wherever the music stands. Silence ends it, and later it begins anew.
  void Play(float share);

 private:
  void ClipLoadedHandler(int clipId, bool loaded);
  void ChangeVolume();
  Routine Fade();

  Foundation::Sound music;
  int playback = -1;
  float volume = 0;  // the last that was asked for
  RoutineHandle fade;
};

}  // namespace Vorq::Casino
