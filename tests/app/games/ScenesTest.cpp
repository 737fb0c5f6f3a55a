#include "app/AppTest.h"
#include "games/bonuses/jackpotmarks/JackpotMark.h"
#include "games/bonuses/overlays/Overlay.h"
#include "games/core/media/music/MultiLevelMusicController.h"

class ScenesTest : public AppTest {};

// An extension comes in a bundle of its own. Without it there is still the game.
TEST_F(ScenesTest, GamesOpenWithoutTheirExtensions) {
  const struct {
    const char* name;
    void (Practice::PracticeServer::*prevent)(const std::string& bundle);
  } cases[] = {{"damaged", &Practice::PracticeServer::DamageNextDownload},
               {"missing", &Practice::PracticeServer::FailNextDownload},
               {"there", nullptr}};
  for (const auto& [name, prevent] : cases) {
    SCOPED_TRACE(name);
    if (prevent) (server.*prevent)("extension_sparks");
    Start();
    EnterTheLobby();
    OpenTheGame("TrpOstrano7");
    EXPECT_EQ(player->Find("Sparks0") != nullptr, !prevent);
    Look(std::string("extension ") + name);
    Spin("loss");
    Quit();
    EXPECT_EQ(TakeLog().empty(), !prevent);
  }
}

// Orbs and marks of jackpots lie on the symbols as the player has left them.
TEST_F(ScenesTest, GamesOpenWithWhatLiesOnTheirSymbols) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  const struct {
    const char *game, *outcome;
    size_t lying;
  } cases[] = {{"MrSld_5R", "loss with five pearls", 5},
               {"TubbleNRoo_5R", "loss with five bubbles", 5},
               {"PemberQuin", "loss with a mark", 1}};
  for (const auto& [game, outcome, lying] : cases) {
    SCOPED_TRACE(game);
    OpenTheGame(game);
    Spin(outcome);
    GoHome();
    OpenTheGame(game);
    EXPECT_EQ(player->FindAll<Games::Shared::Overlay>().size() + player->FindAll<Games::Shared::JackpotMark>().size(),
              lying);
    Look(std::string("opened again ") + game);
    GoHome();
  }
}

// Whoever comes back into a feature hears its music. At home a game begins calmly.
TEST_F(ScenesTest, GamesOpenWithTheMusicOfTheirFeature) {
  const struct {
    const char *game, *outcome;
    int pick, music;
  } cases[] = {{"IvrKss_5R", "loss", -1, 1},
               {"IvrKss_5R", "pick", -1, 3},
               {"MarrOzzo_5R_720W", "the wheel, then the lures", -1, 3},
               {"MarrOzzo_5R_720W", "a small lure", 1, 3}};  // free games
  for (const auto& [game, outcome, pick, music] : cases) {
    SCOPED_TRACE(outcome);
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    OpenTheGame(game);
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    if (pick >= 0) {
      ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
      player->Tap(OpenPicks().at(static_cast<size_t>(pick))->GameObject());
    }
    player->Watch(12);
    Kill();
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    OpenTheGame(game);
    const auto controllers = player->FindAll<Games::Shared::MultiLevelMusicController>();
    ASSERT_FALSE(controllers.empty());
    EXPECT_EQ(controllers.front()->CurrentMusicLevel(), music);
    ComeHome();
    Kill();
  }
  TakeLog();  // the line broke when the app was closed
}

// Some features are played over the reels, and nobody enters a scene when they are over.
TEST_F(ScenesTest, GamesCalmDownOnceItIsThePlayersTurnAgain) {
  Start();
  player.emplace(*world, 0.05f);
  EnterTheLobby();
  for (const auto& [game, outcome] : {std::pair("GabbloWirth", "three calls"), {"DovCrestle_5R", "three houses"}}) {
    SCOPED_TRACE(game);
    OpenTheGame(game);
    PlayToTheEnd(outcome);
    const auto controllers = player->FindAll<Games::Shared::MultiLevelMusicController>();
    ASSERT_FALSE(controllers.empty());
    EXPECT_TRUE(player->WaitUntil([&] { return controllers.front()->CurrentMusicLevel() == 1; }, 12));
    GoHome();
  }
}
