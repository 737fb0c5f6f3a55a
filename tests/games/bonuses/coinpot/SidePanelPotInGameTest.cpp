#include "PictureSheet.h"
#include "games/bonuses/coinpot/sidepanel/SidePanelCoinPotControllerBase.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;

// The pots in the panel beside a game, as players see them. Pictures are in build/road.
class SidePanelPotInGameTest : public TitleInCasino, public testing::WithParamInterface<const char*> {
 protected:
  SidePanelCoinPotControllerBase* Pot() { return player->Find("SidePot")->Get<SidePanelCoinPotControllerBase>(); }
  // The pet may stand in its place.
  void ChooseThePot() {
    const bool isOwn = GetParam() == std::string("OshiVeth");
    ASSERT_TRUE(TapBeside(isOwn ? "Side_Jackpots(Clone)" : "Side_SharedJackpots(Clone)"));
    player->Watch(1);
  }
  int Coins() { return Pot()->CoinCount(); }
};

TEST_P(SidePanelPotInGameTest, IsAsFullWhenThePlayerComesBack) {
  const std::string game = GetParam();
  Open(game);
  ChooseThePot();
  PictureSheet sheet(6);
  sheet.Add();
  const int atFirst = Coins();
  EXPECT_EQ(atFirst, 20) << "a new player finds some in it";
  server.DealNext({"loss with two chips"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return Pot()->AreCoinsAnimating(); }));
  for (int picture = 0; picture < 16; ++picture) {
    player->Watch(0.15f);
    sheet.Add();
  }
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(Coins(), atFirst + 2);
  Look(game + " pot");
  Kill();
  Open(game);
  ChooseThePot();
  EXPECT_EQ(Coins(), atFirst + 2);

  // The menu stands in its place: coins fly to the button that leads back to it.
  ASSERT_TRUE(player->Tap("Body/Hide"));
  player->Watch(1);
  server.DealNext({"loss with a chip"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return Pot()->AreCoinsAnimating(); }));
  for (int picture = 0; picture < 8; ++picture) {
    player->Watch(0.15f);
    sheet.Add();
  }
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(Coins(), atFirst + 3);
  sheet.Save("build/road/" + game + " pot.png");
}

// The pot comes into the middle, overflows, and is empty after the bonus.
TEST_P(SidePanelPotInGameTest, OpensWithTheBonus) {
  const std::string game = GetParam();
  Open(game);
  server.DealNext({GetParam() == std::string("OshiVeth") ? "the pot boils over" : "mini jackpot"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return Pot()->AreCoinsAnimating(); }));
  PictureSheet sheet(6);
  for (int picture = 0; picture < 24; ++picture) {
    player->Watch(0.25f);
    sheet.Add();
  }
  sheet.Save("build/road/" + game + " pot opens.png");
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
  Kill();
  Open(game);
  EXPECT_EQ(Coins(), 23) << "with those that have led here";
  ComeHome();
  player->Watch(4);
  EXPECT_EQ(Coins(), 0);
  ExpectTheBalanceOfTheServer();
  Kill();
  Open(game);
  EXPECT_EQ(Coins(), 0);
}

// The line breaks, and the casino brings its panels anew.
TEST_P(SidePanelPotInGameTest, OutlivesItsPanel) {
  const std::string game = GetParam();
  Open(game);
  ChooseThePot();
  server.DropConnections();
  player->Watch(6);
  AwaitTheEndOfTheSpin();
  Look(game + " pot after a break");
  Spin("loss with two chips");
  player->Watch(2);
  EXPECT_EQ(Coins(), 22);
  Kill();
  Open(game);
  EXPECT_EQ(Coins(), 22);
}

INSTANTIATE_TEST_SUITE_P(Games, SidePanelPotInGameTest, testing::Values("BrckWndl_5R", "OshiVeth"),
                         [](const auto& game) { return game.param; });
