#pragma once

#include "engine/Engine.h"

namespace Foundation {

// The music of the open game, as casino and game share it. The casino says how loud it may be: softer while the reels
// turn, or while a popup lies over the game. It accompanies a game with a piece of its own, unless the game plays one.
class GameMusicVolume {
 public:
  // In shares of the full volume.
  static float Share() { return share; }
  static void SetShare(float value) { share = value; }

  // The game plays music itself, for as long as that player is there.
  static void Claim(Object& gameMusicPlayer) { player = &gameMusicPlayer; }
  static bool IsClaimed() { return bool(player); }

 private:
  static inline float share = 1;
  static inline Ref<Object> player;
};

}  // namespace Foundation
