#include "GameMusic.h"

#include "integration/games/IAvailableGames.h"

namespace Vorq::Casino {

using Foundation::AudioManager;

static const Registered<GameMusic> registeredGameMusic;

static constexpr int fadeSteps = 10;
static constexpr float fadeInterval = 0.1f;  // seconds

void GameMusic::ChooseFor(const std::string& gameId) {
  music.Stop();
  music.Unload();
  music.clip = casinoMusic;
  const auto* game = Integration::IAvailableGames::Instance()->Find(gameId);
  for (const std::string& name : game ? game->AssetBundles : std::vector<std::string>()) {
    const Bundle* bundle = Bundle::Loaded(name);
    if (const auto own = bundle ? bundle->Get<AudioClip>("game_music") : nullptr) music.clip = own;
  }
}

// While the piece is still being loaded, the last wish counts.
void GameMusic::Play(float share) {
  volume = share * fullVolume;
  if (volume > 0) music.Load({this, &GameMusic::ClipLoadedHandler});
  if (music.Id() != 0 && Foundation::AudioGrouping::IsClipLoaded(music.Id())) ChangeVolume();
}

void GameMusic::ClipLoadedHandler(int, bool loaded) {
  if (loaded) ChangeVolume();
}

void GameMusic::ChangeVolume() {
  fade.Stop();
  if (!AudioManager::GetGrouping().IsClipPlaying(music.Id(), playback)) {
    if (volume == 0) return;
    playback = music.Play({.volume = 0, .loop = true});
  }
  fade = StartRoutine(Fade());
}

Routine GameMusic::Fade() {
  auto& sounds = AudioManager::GetGrouping();
  const float before = sounds.GetPlaybackVolume(music.Id(), playback);
  for (int step = 1; step <= fadeSteps; ++step) {
    co_await RealSeconds(fadeInterval);
    const float share = static_cast<float>(step) / fadeSteps;
    sounds.SetPlaybackVolume(music.Id(), playback, std::lerp(before, volume, share));
  }
  if (volume > 0) co_return;
  music.Stop();
  music.Unload();
}

}  // namespace Vorq::Casino
