#include "AppTest.h"
#include "casino/lobby/ICarouselController.h"
#include "practice/server/Json.h"

// Every game that the practice server has a table for, from its tile in the lobby to the coins of its last outcome. A
// new game needs nothing here. To be looked at: build/road/game *.png.
class EveryGameTest : public AppTest, public testing::WithParamInterface<std::string> {
 public:
  static std::vector<std::string> Names() {
    std::vector<std::string> names;
    std::error_code isMissing;
    for (const auto& table : std::filesystem::directory_iterator(tables, isMissing)) {
      if (table.path().extension() == ".json") names.push_back(table.path().stem());
    }
    return names;
  }

 protected:
  static constexpr char tables[] = "practice/server/data/machines";
};

TEST_P(EveryGameTest, PaysWhatTheServerSays) {
  const std::string game = GetParam();
  Start();
  player.emplace(*world, 0.05f);  // somebody in a hurry
  EnterTheLobby();
  Vorq::Casino::ICarouselController::Instance()->MoveTo(game, false);
  player->Watch(2);
  OpenTheGame(game);
  Look("game " + game);
  const auto table = Practice::Json::Read(std::filesystem::path(tables) / (game + ".json"));
  for (const auto& outcome : table["outcomes"].Items()) {
    if (outcome["feature"]) continue;  // there is no scene for it yet
    SCOPED_TRACE(outcome["name"].Text());
    Spin(outcome["name"].Text());
    ExpectTheBalanceOfTheServer();
  }
}

INSTANTIATE_TEST_SUITE_P(Games, EveryGameTest, testing::ValuesIn(EveryGameTest::Names()),
                         [](const auto& game) { return game.param; });
