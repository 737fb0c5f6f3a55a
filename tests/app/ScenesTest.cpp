#include <fstream>

#include "AppTest.h"
#include "casino/lobby/ICarouselController.h"

namespace fs = std::filesystem;

// The practice casino, in which a game has a second scene for its free games, and a way there and back.
static fs::path CasinoWithFreeGames() {
  static const TemporaryFolder home;
  const fs::path casino = home.path / "free games", game = casino / "content/game_ivrkss_5r";
  fs::create_directories(casino / "content");
  fs::create_directory_symlink(fs::absolute("practice/server"), casino / "server");
  for (const auto& bundle : fs::directory_iterator("practice/content")) {
    if (!bundle.is_directory() || bundle.path().filename() == game.filename()) continue;
    fs::create_directory_symlink(fs::absolute(bundle.path()), casino / "content" / bundle.path().filename());
  }
  fs::copy("practice/content/game_ivrkss_5r", game, fs::copy_options::recursive);
  const std::string symbols =
      R"({ "name": "Symbols", "children": [ { "name": "Symbol",
             "copies": [ "M1", "M2", "M3", "F1", "F2", "F3", "F4", "WD", "SC", "FG", "BN", "JP" ] } ] })";
  std::ofstream(game / "BaseGame.scene.json") << R"({ "template": "games_shared/Game", "children": [
      { "name": "GameController", "components": [
          { "Games.Shared.LoadedScenesManager": { "scenesToLoad": [ "BaseGame", "FreeGames", "Transitions" ] } } ] },
      { "name": "BaseGame", "children": [ )" << symbols
                                              << " ] } ] }";
  std::ofstream(game / "FreeGames.scene.json") << R"({ "children": [
      { "name": "FreeGames", "template": "games_shared/ReelScene",
        "components": [ { "Games.Shared.ReelSceneController": {
            "sceneName": "FreeGames", "featureName": "FreeGames", "startAutoPlay": true } } ],
        "children": [ )" << symbols << " ] } ] }";
  std::ofstream(game / "Transitions.scene.json") << R"({ "template": "games_shared/Transitions" })";
  return casino;
}

class GameWithFreeGamesTest : public AppTest {
 protected:
  void Start() {
    world.emplace();
    app.emplace(App::CasinoApp::Options{.data = folder.path, .gameServer = casino.Url()});
    player.emplace(*world);
    app->Start();
  }
  static bool IsShown(const char* scene) { return Scenes::Instance().Find(scene)->Child(scene)->Active(); }

  Practice::PracticeServer casino{CasinoWithFreeGames()};
};

// To be looked at: build/road/scenes *.png.
TEST_F(GameWithFreeGamesTest, GoesThereAndBackBehindACurtain) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  EXPECT_FALSE(IsShown("FreeGames"));
  casino.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  const char* const scenes[] = {"FreeGames", "BaseGame"};
  for (const char* scene : scenes) {
    SCOPED_TRACE(scene);
    const char* const other = scene == scenes[0] ? scenes[1] : scenes[0];
    ASSERT_TRUE(player->WaitUntil([&] { return IsShown(scene) && !IsShown(other); }, 60));
    EXPECT_TRUE(player->Find("Curtain"));
    Look(std::string("scenes on the way to ") + scene);
    EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Curtain"); }, 5));
    player->Watch(0.5f);
    Look(std::string("scenes ") + scene);
  }
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(Player()->CoinBalance(), casino.Coins());
  casino.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(Player()->CoinBalance(), casino.Coins());
}

// An extension comes in a bundle of its own. Without it there is still the game.
TEST_F(AppTest, GamesOpenWithoutTheirExtensions) {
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
    Vorq::Casino::ICarouselController::Instance()->MoveTo("TrpOstrano7", false);
    player->Watch(2);
    OpenTheGame("TrpOstrano7");
    EXPECT_EQ(player->Find("Sparks0") != nullptr, !prevent);
    Look(std::string("extension ") + name);
    Spin("loss");
    Quit();
    EXPECT_EQ(TakeLog().empty(), !prevent);
  }
}
