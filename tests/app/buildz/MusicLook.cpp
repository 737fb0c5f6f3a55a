#include "casino/hub/HubTest.h"
#include "casino/events/ClientEvents.h"
#include "foundation/audio/AudioManager.h"
#include "games/core/media/GameLayerAudio.h"
using namespace Vorq::Casino;
using Foundation::AudioManager;
class ZMusic : public HubTest {
 public:
  static float VolumeOf(const std::string& piece, const Foundation::AudioGrouping& sounds = AudioManager::GetGrouping()) {
    const size_t slash = piece.find('/');
    const auto bundle = Bundle::Loaded(piece.substr(0, slash));
    if (!bundle) return -1;
    const int clip = bundle->Get<AudioClip>(piece.substr(slash + 1))->SoundId();
    const std::vector<int> playbacks = sounds.GetPlaybackInstances(clip);
    float sum = 0;
    for (int p : playbacks) sum += sounds.GetPlaybackVolume(clip, p);
    return sum;
  }
  void Track(const char* what, int steps = 24) {
    std::printf("%s\n", what);
    for (int i = 0; i < steps; ++i) {
      player->Watch(0.25f);
      const auto& g = Games::Shared::GameLayerAudio::Grouping();
      std::printf("%5.2f lobby %.2f casino-game %.2f calm %.2f lively %.2f dialog %d scene %d loaded %d\n", i * 0.25, VolumeOf("casino_shared_audio/lobby_music"),
                  VolumeOf("application/game_music"), VolumeOf("games_shared/music_calm", g), VolumeOf("games_shared/music_lively", g), int(Dialog()), int(State()->CurrentScene()), int(Integration::IGameLayer::Instance()->Loaded()));
    }
  }
};
TEST_F(ZMusic, Fail) {
  player->Watch(2);
  server.RefuseNext("machine/info");
  player->Tap(game);
  Track("from lobby");
  player->Tap("Accept");
  player->Watch(2);
  OpenTheGame();
  player->Watch(3);
  server.RefuseNext("machine/info");
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(MakeCounted<LaunchGameEvent>("IvrKss_5R"), true);
  Track("from game", 40);
  player->Tap("Accept");
  Track("after", 8);
  TakeLog();
}
