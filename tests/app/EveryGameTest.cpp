#include "AppTest.h"
#include "casino/lobby/ICarouselController.h"
#include "practice/server/Message.h"

// Every game that the practice server has a table for, from its tile in the lobby to the coins of its last outcome. A
// new game needs nothing here. To be looked at: build/road/game *.png.
class EveryGameTest : public AppTest, public testing::WithParamInterface<std::string> {
 public:
  static std::vector<std::string> Names() {
    std::vector<std::string> names;
    std::error_code isMissing;
    for (const auto& table : std::filesystem::directory_iterator(tables, isMissing))
      names.push_back(table.path().stem());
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
  const auto table = Practice::ReadTable(std::filesystem::path(tables) / (game + ".json"));
  for (const auto& outcome : table["outcomes"].ChildData()) {
    if (outcome["feature"]) continue;  // there is no scene for it yet
    SCOPED_TRACE(outcome["name"].GetStringData());
    Spin(outcome["name"].GetStringData());
    ExpectTheBalanceOfTheServer();
  }
}

INSTANTIATE_TEST_SUITE_P(Games, EveryGameTest, testing::ValuesIn(EveryGameTest::Names()),
                         [](const auto& game) { return game.param; });
