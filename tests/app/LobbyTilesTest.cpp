#include <fmt/format.h>

#include <fstream>

#include "AppTest.h"
#include "casino/lobby/CarouselItem.h"

namespace fs = std::filesystem;

// The practice casino with a lobby of one room, in which six games stand.
static fs::path SixGames() {
  static const TemporaryFolder home;
  const fs::path casino = home.path / "six games";
  fs::create_directories(casino / "server");
  fs::copy("practice/server/data", casino / "server/data", fs::copy_options::recursive);
  fs::create_directory_symlink(fs::absolute("practice/content"), casino / "content");
  std::string tiles;
  for (const char* game : {"IvrKss_5R", "KlVnr_5R", "IvrKss_5R", "KlVnr_5R", "TrpOstrano7", "ZnKra_5R"}) {
    std::string bundle = game;
    std::transform(bundle.begin(), bundle.end(), bundle.begin(), ::tolower);
    tiles += fmt::format(R"({}{{ "type": "Slot", "id": "{}", "assetId": "casino_games_{}/Carousel_Game_{}",
                                 "iconSize": "Default", "data": {{ "state": "Playable", "unlockLevel": 1 }} }})",
                         tiles.empty() ? "" : ",", game, bundle, game);
  }
  std::ofstream(casino / "server/data/play/carousel.json")
      << R"({ "assetId": "casino_carousel/Carousel", "rooms": [ { "type": "lobby", "unlockLevel": 1,
              "assetId": "casino_carousel/Room_Lobby", "slots": [)"
      << tiles << "] } ] }";
  return casino;
}

class LobbyTilesTest : public AppTest {
 protected:
  void StartWithSixGames() {
    world.emplace();
    app.emplace(App::CasinoApp::Options{.data = folder.path, .gameServer = casino.Url()});
    player.emplace(*world);
    app->Start();
  }

 private:
  Practice::PracticeServer casino{SixGames()};
};

// The pictures of the first four are there when the lobby opens.
TEST_F(LobbyTilesTest, EveryGameShowsItsOwnTileInTheEnd) {
  StartWithSixGames();
  EnterTheLobby();
  const auto waiting = [&] { return world->Root().AllBelow<Vorq::Casino::CarouselItemLoading>(true).size(); };
  EXPECT_TRUE(player->WaitUntil([&] { return waiting() == 0; })) << waiting() << " are still placeholders";
}
