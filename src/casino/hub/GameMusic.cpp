#include "GameMusic.h"

#include "foundation/audio/GameMusicVolume.h"

namespace Vorq::Casino {

void GameMusic::Play(float share) {
  Foundation::GameMusicVolume::SetShare(share);
  const float wanted = Foundation::GameMusicVolume::IsClaimed() ? 0 : share * fullVolume;
  fadeTime = 1 / std::max(std::abs(wanted - volume), 0.01f);
  if (wanted > 0) {
    MusicPlayer::Play(casinoMusic, wanted);
  } else {
    FadeOut();
  }
}

}  // namespace Vorq::Casino
