#include "app/AppTest.h"

// The server has paid such a bonus before the player picks anything. He sees his coins when he has found them.
class SettledBonusTest : public AppTest {
 protected:
  SettledBonusTest() { StartInTheGame(); }

  void StartInTheGame() {
    Start();
    EnterTheLobby();
    OpenTheGame("SgrBx_15");
  }
  bool WaitForPicks() {
    return player->WaitUntil([&] { return !OpenPicks().empty(); }, 30);
  }
  std::int64_t ShownCoins() { return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")); }
  std::int64_t ShownWin() {
    const Label& won = *player->Find("Win")->Child("Amount")->Get<Label>();
    return won.color.a > 0 ? Integration::CoinUtils::ConvertCoinStringToNumber(won.text) : 0;
  }
  std::string OpenPresents() {
    std::string shown;
    for (const auto& present : player->Find("Presents")->Children()) {
      shown += present->Child("Value")->Active() ? present->Child("Value")->Get<Label>()->text : ".";
    }
    return shown;
  }
};

TEST_F(SettledBonusTest, KeepsItsPrizeToItselfAndGoesOnAfterAnInterruption) {
  const std::int64_t before = server.Coins();
  server.DealNext({"presents"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(WaitForPicks());
  const std::int64_t spinWin = ShownWin(), prize = server.Coins() - before + 200 - spinWin;
  EXPECT_GT(prize, 0) << "it has been paid already";
  const auto expectNothingSaid = [&] {
    EXPECT_EQ(ShownCoins(), server.Coins() - prize);
    EXPECT_EQ(ShownWin(), spinWin);
  };
  expectNothingSaid();
  player->Tap(OpenPicks().at(3)->GameObject());
  ASSERT_TRUE(WaitForPicks());
  expectNothingSaid();

  const std::string presents = OpenPresents();
  EXPECT_NE(presents, "........");
  Kill();
  StartInTheGame();
  ASSERT_TRUE(WaitForPicks());
  EXPECT_EQ(OpenPresents(), presents);
  expectNothingSaid();
  ComeHome();
  EXPECT_EQ(ShownWin(), spinWin + prize);
  ExpectTheBalanceOfTheServer();

  Kill();
  StartInTheGame();
  EXPECT_TRUE(OpenPicks().empty()) << "he has seen it to its end";
  Spin("loss");
  ExpectTheBalanceOfTheServer();
  TakeLog();  // the line broke when the app was closed
}

// No reply says so: the last one has led him there.
TEST_F(SettledBonusTest, LeadsHome) {
  PlayToTheEnd("presents");
  EXPECT_FALSE(State()->CurrentGameState().IsInBonus()) << "the music would stay low, and his pet away";
}
