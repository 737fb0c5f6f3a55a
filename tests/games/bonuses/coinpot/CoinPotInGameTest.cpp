#include "PictureSheet.h"
#include "app/AppTest.h"
#include "games/bonuses/coinpot/CoinPotController.h"

// The jar of coins beside the reels, as players see it. Pictures are in build/road.
class CoinPotInGameTest : public AppTest {
 protected:
  void Open(const std::string& game = "IvrKss_5R") {
    Start();
    EnterTheLobby();
    OpenTheGame(game);
  }
  int Coins(const char* pot = "CoinPot") {
    const auto heap = player->Find(pot)->GetBelow<Games::Shared::CoinPotCoinList>();
    return heap ? heap->CoinCount() : 0;
  }
};

TEST_F(CoinPotInGameTest, FillsWithWildsUntilItBreaks) {
  Screen::Set({640, 360});
  Open();
  const int atFirst = Coins();
  EXPECT_EQ(atFirst, 9) << "a new player finds some in it";
  PictureSheet sheet(8);
  sheet.Add();
  for (int spin = 0; spin < 4; ++spin) {
    server.DealNext({"huge win"});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(2.1f);
    for (int picture = 0; spin == 0 && picture < 15; ++picture) {
      player->Watch(0.15f);
      sheet.Add();
    }
    AwaitTheEndOfTheSpin();
  }
  EXPECT_GT(Coins(), atFirst);
  const float back = player->Find("CoinPot/Back")->WorldPosition().z;
  const auto coins = player->Find("CoinPot/Coins")->AllBelow<Games::Shared::BonusSmartCoin>();
  const auto isSeen = [&](const auto& coin) {
    const SceneObject& object = coin->Owner();
    return object.WorldPosition().z <= back && (object.WorldRotation() * glm::vec3(0, 0, 1)).z > 0.9f;
  };
  EXPECT_TRUE(std::ranges::all_of(coins, isSeen)) << "others would float on one behind the jar, or on its edge";
  sheet.Add();
  const int left = Coins();

  Kill();  // before the game has saved the last ones: the server has seen them, too
  Open();
  EXPECT_EQ(Coins(), left);
  sheet.Add();
  server.DealNext({"the jar breaks"});
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(2.5f);
  for (int picture = 0; picture < 26; ++picture) {
    player->Watch(0.2f);
    sheet.Add();
  }
  sheet.Save("build/road/coin-pot.png");
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(Coins(), 0);
  Kill();
  Open();
  EXPECT_EQ(Coins(), 0);
  ExpectTheBalanceOfTheServer();
  for (const glm::ivec2 screen : {glm::ivec2(1024, 768), glm::ivec2(1560, 720)}) {
    Screen::Set(screen);
    player->Watch(1);
    Look("coin pot " + std::to_string(screen.x));
  }
}

// Its coins and the results of the fights are kept together: who tells the server of one has to tell the other, too.
TEST_F(CoinPotInGameTest, StaysEmptyWhenTheFightForItsCoinsIsOver) {
  Open("UmbrvXlo");
  EXPECT_GT(Coins("Jar"), 0);
  PlayToTheEnd("versus");
  EXPECT_EQ(Coins("Jar"), 0);
  Kill();
  Open("UmbrvXlo");
  EXPECT_EQ(Coins("Jar"), 0);
}
