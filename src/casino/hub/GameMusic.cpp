#include "GameMusic.h"

#include "integration/games/IAvailableGames.h"

namespace Vorq::Casino {

static const Registered<GameMusic> registeredGameMusic;

void GameMusic::ChooseFor(const std::string& gameId) {
  piece = casinoMusic;
  const auto* game = Integration::IAvailableGames::Instance()->Find(gameId);
  for (const std::string& name : game ? game->AssetBundles : std::vector<std::string>()) {
    const Bundle* bundle = Bundle::Loaded(name);
    if (const auto own = bundle ? bundle->Get<AudioClip>("game_music") : nullptr) piece = own;
  }
}

void GameMusic::Play(float share) {
  if (share > 0) {
    MusicPlayer::Play(piece, share * fullVolume);
  } else {
    FadeOut();
  }
}

}  // namespace Vorq::Casino
