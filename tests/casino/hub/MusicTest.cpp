#include "HubTest.h"
#include "casino/events/ClientEvents.h"
#include "casino/hub/GameMusic.h"
#include "casino/lobby/ICarouselModel.h"
#include "foundation/audio/AudioManager.h"
#include "games/core/media/GameLayerAudio.h"

using namespace Vorq::Casino;
using Foundation::AudioManager;

// Wherever the player is, one piece of music plays, and nothing else is left over.
class MusicTest : public HubTest {
 protected:
  // A game has a calm piece and a lively one, which may be fading into each other.
  static float VolumeOfGame(const std::string& bundle = "game_ivrkss_5r") {
    const auto& sounds = Games::Shared::GameLayerAudio::Grouping();
    if (!Bundle::Loaded(bundle)) return 0;
    return VolumeOf(bundle + "/music_calm", sounds) + VolumeOf(bundle + "/music_lively", sounds);
  }
  void ExpectMusic(const char* place, float inLobby, float inGame, const std::string& bundle = "game_ivrkss_5r") {
    const auto isRight = [&] {
      return std::abs(VolumeOf("casino_shared_audio/lobby_music") - inLobby) < 0.01f &&
             std::abs(VolumeOfGame(bundle) - inGame) < 0.01f;
    };
    EXPECT_TRUE(player->WaitUntil(isRight, 60)) << place;
    player->Watch(1);
    EXPECT_TRUE(isRight()) << place;
    EXPECT_EQ(VolumeOf("application/game_music"), 0) << place;
  }
  void ShowPopup() {
    ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
        MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
  }
};

TEST_F(MusicTest, FollowsThePlayer) {
  player->Watch(0.5f);
  EXPECT_EQ(VolumeOf("application/loading_music"), 0);
  ExpectMusic("lobby", 1, 0);
  ShowPopup();
  ExpectMusic("popup in the lobby", 0.5f, 0);
  ASSERT_TRUE(player->Tap("Okay"));
  ExpectMusic("lobby again", 1, 0);

  OpenTheGame();
  ExpectMusic("game", 0, 0.4f);
  ShowPopup();
  ExpectMusic("popup in a game", 0, 0.2f);
  ASSERT_TRUE(player->Tap("Okay"));
  ExpectMusic("game again", 0, 0.4f);
  Spin("loss");
  ExpectMusic("after a spin", 0, 0.4f);

  GoHome();
  ExpectMusic("home", 1, 0);
  for (const char* sound : {"reels_turn", "spin_start", "reel_stop"}) {
    const int clip = Bundle::Loaded("games_shared")->Get<AudioClip>(sound)->SoundId();
    EXPECT_FALSE(Games::Shared::GameLayerAudio::Grouping().IsClipPlaying(clip)) << sound;
  }
}

TEST_F(MusicTest, IsThatOfTheGameWhereItBringsSome) {
  OpenTheGame("KlVnr_5R");
  ExpectMusic("a game", 0, 0.4f, "game_klvnr_5r");
  EXPECT_EQ(VolumeOfGame("games_shared"), 0);
  GoHome();
  ExpectMusic("home", 1, 0);
  OpenTheGame();
  ExpectMusic("another game", 0, 0.4f);
}

TEST_F(MusicTest, ComesFromTheCasinoWhereAGameHasNone) {
  const auto music = Scenes::Instance().Find("Start")->Child("Casino")->Get<GameMusic>();
  music->Play(1);
  EXPECT_TRUE(player->WaitUntil([] { return std::abs(VolumeOf("application/game_music") - 0.4f) < 0.01f; }));
  music->Play(0.5f);
  player->Watch(0.5f);
  EXPECT_NEAR(VolumeOf("application/game_music"), 0.3f, 0.03f) << "it takes a second";
  music->Play(0);
  EXPECT_TRUE(player->WaitUntil([] { return VolumeOf("application/game_music") == 0; }));
}

TEST_F(MusicTest, StaysInTheBackgroundBetweenTheSpinsOfAutoPlay) {
  OpenTheGame();
  server.DealAlways("loss");
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  player->Watch(1);
  float loudest = 0;
  for (int i = 0; i < 100; ++i) {
    player->Watch(0.1f);
    loudest = std::max(loudest, VolumeOfGame());
  }
  EXPECT_LT(server.Coins(), 100'000 - 2 * bet) << "some spins have been played";
  EXPECT_NEAR(loudest, 0.2f, 0.01f);
}

// The music is still being loaded when the player has changed his mind.
TEST_F(MusicTest, AGameLeftAtOnceIsNotHeard) {
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitUntil(InGame));
  server.EndSessions("ForcedToLobby");
  player->Watch(5);
  ExpectMusic("home", 1, 0);
}

// The celebration has music of its own, which ends with it.
TEST_F(MusicTest, OfTheLobbyIsHeardAfterABigWinThatWasBrokenOff) {
  OpenTheGame();
  server.DealNext({"big win"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("CollectWin"));
  server.EndSessions("ForcedToLobby");
  player->Watch(2);
  ExpectMusic("home", 1, 0);
}

TEST_F(MusicTest, OfAGameThatDoesNotOpenEndsWithTheTry) {
  server.RefuseNext("machine/info");
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::GameLoadFailed; }));
  EXPECT_EQ(VolumeOfGame(), 0);
  ExpectMusic("home", 1, 0);
  TakeLog();
}

// An offer that comes or goes builds the rooms anew, which happens all the time.
TEST_F(MusicTest, GoesOnThroughTheRoomsOfTheLobby) {
  const int piece = Bundle::Loaded("casino_shared_audio")->Get<AudioClip>("lobby_music")->SoundId();
  const auto place = [&] {
    const auto& sounds = AudioManager::GetGrouping();
    return sounds.GetPlaybackTime(piece, sounds.GetPlaybackInstances(piece).at(0));
  };
  player->Watch(5);
  const float before = place();
  ASSERT_TRUE(player->Tap("Tournament"));
  player->Watch(1);
  const float inNextRoom = place();
  EXPECT_GT(inNextRoom, before + 1);
  ICasinoModel::Instance()->CarouselModel()->DataUpdateEvent();
  player->Watch(1);
  EXPECT_GT(place(), inNextRoom + 0.9f);
  ExpectMusic("lobby", 1, 0);
}

// News open behind the loading screen while its bar still fills.
TEST_F(MusicTest, OfTheLoadingScreenGivesWayToThatOfTheLobby) {
  Quit();
  server.DealAlways("bingo");
  Start();
  ASSERT_TRUE(player->WaitUntil([] { return Integration::ICasinoManager::Instance()->PopupActive(); }));
  player->Watch(0.8f);
  EXPECT_TRUE(player->Find("LoadingScreen/Root"));
  EXPECT_GT(VolumeOf("casino_shared_audio/lobby_music"), 0.4f);
  EXPECT_EQ(VolumeOf("application/loading_music"), 0);
}

TEST_F(MusicTest, StaysMuted) {
  AudioManager::SetMasterVolume(0);
  OpenTheGame();
  Spin("line");
  GoHome();
  EXPECT_EQ(AudioManager::GetMasterVolume(), 0);
}
