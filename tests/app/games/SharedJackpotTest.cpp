#include "app/AppTest.h"
#include "integration/progressives/IProgressiveManager.h"

using namespace Integration::ProgressiveInterface;

// Jackpots that lie on the symbols of several games. Pictures are in build/road.
class SharedJackpotTest : public AppTest {
 protected:
  // As the tile shows it: at the highest bet.
  static std::int64_t Held(const std::string& game) {
    const auto jackpots = IProgressiveManager::Instance();
    return jackpots->GetCurrentProgressiveValue(
        jackpots->GetProgressiveIdentifier(game, "Level3", ProgressiveTriggerType::CasinoTriggered, true));
  }
};

TEST_F(SharedJackpotTest, StartsAgainInAllGamesAndOnTheTile) {
  Start();
  EnterTheLobby();
  const std::int64_t before = Held("Pellucine");
  EXPECT_GT(before, 300'000);
  OpenTheGame("KlVnr_5R");
  ASSERT_TRUE(player->Tap("MaxBet"));
  AwaitTheEndOfTheSpin();
  Spin("grand jackpot");
  EXPECT_TRUE(player->WaitUntil([&] { return Held("KlVnr_5R") < before; }));
  CloseAllPopups();
  ExpectTheBalanceOfTheServer();
  GoHome();
  CloseAllPopups();
  EXPECT_LT(Held("Pellucine"), 251'000) << "its tile still promises what has been won";
  Vorq::Casino::ICarouselController::Instance()->MoveTo("Pellucine", false);
  player->Watch(2);
  Look("shared jackpot on the tile");
  OpenTheGame("Pellucine");
  EXPECT_LT(Held("Pellucine"), 251'000);
  ASSERT_TRUE(TapBeside("Side_SharedJackpots(Clone)"));
  player->Watch(1);
  Look("shared jackpot in the other game");
}

// Nothing is told of how to win them while nobody can.
TEST_F(SharedJackpotTest, WaitsUntilTheFreeGamesAreOver) {
  Start();
  EnterTheLobby();
  OpenTheGame("HathRinnClones");
  ASSERT_TRUE(TapBeside("Side_SharedJackpots(Clone)"));
  player->Watch(1);
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto tells = [&](const char* text) {
    player->Tap("Body/Content/Ask");
    return player->WaitFor(std::string("Content/Tip/") + text, 0.5f);
  };
  EXPECT_TRUE(player->WaitUntil([&] { return tells("InFreeGames"); }, 30));
  player->Watch(0.5f);
  Look("shared jackpot in free games");
  ComeHome();
  EXPECT_TRUE(player->WaitUntil([&] { return tells("Text"); }, 10));
  EXPECT_FALSE(player->Find("Content/Tip/InFreeGames"));
}
