#include "HubTest.h"
#include "casino/events/ClientEvents.h"
#include "foundation/audio/AudioManager.h"
#include "games/core/media/GameLayerAudio.h"

using namespace Vorq::Casino;
using Foundation::AudioManager;

// Wherever the player is, one piece of music plays, and nothing else is left over.
class MusicTest : public HubTest {
 protected:
  // Its volume; -1 when it does not play.
  static float VolumeOf(const std::string& piece) {
    const auto& sounds = AudioManager::GetGrouping();
    const size_t slash = piece.find('/');
    const int clip = Bundle::Loaded(piece.substr(0, slash))->Get<AudioClip>(piece.substr(slash + 1))->SoundId();
    const std::vector<int> playbacks = sounds.GetPlaybackInstances(clip);
    EXPECT_LE(playbacks.size(), 1u);
    return playbacks.empty() ? -1 : sounds.GetPlaybackVolume(clip, playbacks[0]);
  }
  void ExpectMusic(const char* place, float inLobby, float inGame) {
    const auto is = [](const char* piece, float volume) { return std::abs(VolumeOf(piece) - volume) < 0.01f; };
    EXPECT_TRUE(player->WaitUntil([&] { return is("casino_shared_audio/lobby_music", inLobby); }, 60)) << place;
    EXPECT_TRUE(player->WaitUntil([&] { return is("application/game_music", inGame); })) << place;
    player->Watch(1);
    EXPECT_TRUE(is("casino_shared_audio/lobby_music", inLobby) && is("application/game_music", inGame)) << place;
  }
  void ShowPopup() {
    ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
        MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
  }
};

TEST_F(MusicTest, FollowsThePlayer) {
  player->Watch(0.5f);
  EXPECT_EQ(VolumeOf("application/loading_music"), -1);
  ExpectMusic("lobby", 1, -1);
  ShowPopup();
  ExpectMusic("popup in the lobby", 0.5f, -1);
  ASSERT_TRUE(player->Tap("Okay"));
  ExpectMusic("lobby again", 1, -1);

  OpenTheGame();
  ExpectMusic("game", -1, 0.4f);
  ShowPopup();
  ExpectMusic("popup in a game", -1, 0.2f);
  ASSERT_TRUE(player->Tap("Okay"));
  ExpectMusic("game again", -1, 0.4f);
  Spin("loss");
  ExpectMusic("after a spin", -1, 0.4f);

  GoHome();
  ExpectMusic("home", 1, -1);
  for (const char* sound : {"reels_turn", "spin_start", "reel_stop"}) {
    const int clip = Bundle::Loaded("games_shared")->Get<AudioClip>(sound)->SoundId();
    EXPECT_FALSE(Games::Shared::GameLayerAudio::Grouping().IsClipPlaying(clip)) << sound;
  }
}

TEST_F(MusicTest, IsThatOfTheGameWhereItBringsSome) {
  OpenTheGame("KlVnr_5R");
  EXPECT_TRUE(player->WaitUntil([] { return std::abs(VolumeOf("game_klvnr_5r/game_music") - 0.4f) < 0.01f; }));
  EXPECT_EQ(VolumeOf("application/game_music"), -1);
  GoHome();
  ExpectMusic("home", 1, -1);
  OpenTheGame();
  ExpectMusic("another game", -1, 0.4f);
}

TEST_F(MusicTest, StaysInTheBackgroundBetweenTheSpinsOfAutoPlay) {
  OpenTheGame();
  server.DealAlways("loss");
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  player->Watch(1);
  float loudest = 0;
  for (int i = 0; i < 100; ++i) {
    player->Watch(0.1f);
    loudest = std::max(loudest, VolumeOf("application/game_music"));
  }
  EXPECT_LT(server.Coins(), 100'000 - 2 * bet) << "some spins have been played";
  EXPECT_NEAR(loudest, 0.2f, 0.01f);
}

// The music is still being loaded when the player has changed his mind.
TEST_F(MusicTest, AGameLeftAtOnceIsNotHeard) {
  ASSERT_TRUE(player->Tap(game));
  ASSERT_TRUE(player->WaitUntil(InGame));
  server.EndSessions("ForcedToLobby");
  player->Watch(5);
  ExpectMusic("home", 1, -1);
  TakeLog();
}

TEST_F(MusicTest, StaysMuted) {
  AudioManager::SetMasterVolume(0);
  OpenTheGame();
  Spin("line");
  GoHome();
  EXPECT_EQ(AudioManager::GetMasterVolume(), 0);
}
