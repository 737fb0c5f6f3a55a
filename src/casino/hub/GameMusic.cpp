#include "GameMusic.h"

#include "foundation/audio/GameMusicVolume.h"

namespace Vorq::Casino {

static const Registered<GameMusic> registeredGameMusic;

void GameMusic::Play(float share) {
  Foundation::GameMusicVolume::SetShare(share);
  if (share > 0 && !Foundation::GameMusicVolume::IsClaimed()) {
    MusicPlayer::Play(casinoMusic, share * fullVolume);
  } else {
    FadeOut();
  }
}

}  // namespace Vorq::Casino
