#include "app/AppTest.h"

// What the player knows of a bonus that the server has paid already.
class PaidPrizeTest : public AppTest {
 protected:
  void StartInTheGame(const std::string& game) {
    Start();
    EnterTheLobby();
    OpenTheGame(game);
  }
  bool WaitForPicks() {
    return player->WaitUntil([&] { return !OpenPicks().empty(); }, 30);
  }
  std::int64_t ShownCoins() { return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")); }
  std::int64_t ShownWin() {
    const Label& won = *player->Find("Win")->Child("Amount")->Get<Label>();
    return won.color.a > 0 ? Integration::CoinUtils::ConvertCoinStringToNumber(won.text) : 0;
  }
};

// The server has paid such a bonus before the player picks anything. He sees his coins when he has found them.
class SettledBonusTest : public PaidPrizeTest {
 protected:
  SettledBonusTest() { StartInTheGame(); }

  void StartInTheGame() { PaidPrizeTest::StartInTheGame("MidvoLarro"); }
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
  server.DealNext({"darts, one round"});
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
}

// No reply says so: the last one has led him there.
TEST_F(SettledBonusTest, LeadsHome) {
  PlayToTheEnd("darts, one round");
  EXPECT_FALSE(State()->CurrentGameState().IsInBonus()) << "the music would stay low, and his pet away";
}

// Others are paid with the reply that says what there is to find.
struct PaidBonus {
  const char *game, *outcome;
  int picks;  // before the app is closed

  friend void PrintTo(const PaidBonus& bonus, std::ostream* out) { *out << bonus.outcome; }
};
class PaidBonusTest : public PaidPrizeTest, public testing::WithParamInterface<PaidBonus> {};

TEST_P(PaidBonusTest, StaysASurpriseForWhoeverComesBack) {
  const auto& [game, outcome, picks] = GetParam();
  StartInTheGame(game);
  const std::int64_t before = server.Coins(), bet = 200;
  server.DealNext({outcome});
  ASSERT_TRUE(player->Tap("Spin"));
  for (int made = 0; made < picks; ++made) {
    ASSERT_TRUE(WaitForPicks());
    player->Tap(OpenPicks().front()->GameObject());
    player->Watch(0.5f);
  }
  ASSERT_TRUE(WaitForPicks());
  player->Watch(1);
  const std::int64_t coins = ShownCoins(), win = ShownWin();
  EXPECT_GT(server.Coins(), coins) << "it has been paid already";
  Kill();
  StartInTheGame(game);
  ASSERT_TRUE(WaitForPicks());
  player->Watch(1);
  EXPECT_EQ(ShownCoins(), coins);
  EXPECT_LE(ShownWin(), win);
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(ShownWin(), server.Coins() - before + bet) << "in the end WIN has all of it";
}

INSTANTIATE_TEST_SUITE_P(
    Games, PaidBonusTest,
    testing::Values(PaidBonus{"SkelliMore", "three buoys", 2}, PaidBonus{"MarrOzzo_5R_720W", "a small lure", 3},
                    PaidBonus{"WynDrll_5R", "scratch card with sheep", 1}, PaidBonus{"GimboRella", "two buckets", 2},
                    PaidBonus{"MrSld_5R", "show with a trick", 2}, PaidBonus{"CorVandi", "mini jackpot", 1},
                    PaidBonus{"GmbRll_2_5R_1024W", "buckets", 1}, PaidBonus{"MarrelOzzo", "a lake", 2},
                    PaidBonus{"DovCrestle_5R", "three houses", 1}, PaidBonus{"PttGrolle_6R", "funnies", 1},
                    PaidBonus{"BartoLindle", "three toolboxes", 1}),
    [](const auto& bonus) { return std::string(bonus.param.game); });

// What has been collected is paid in the end with one reply, and then the player sees it counted, piece by piece.
struct CollectedBonus {
  const char *game, *outcome;

  friend void PrintTo(const CollectedBonus& bonus, std::ostream* out) { *out << bonus.outcome; }
};
class CollectedBonusTest : public PaidPrizeTest, public testing::WithParamInterface<CollectedBonus> {};

TEST_P(CollectedBonusTest, IsCountedOnceMoreForWhoeverComesBack) {
  const auto& [game, outcome] = GetParam();
  StartInTheGame(game);
  const std::int64_t before = server.Coins(), bet = 200;
  server.DealNext({outcome});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() > before; }, 120));
  player->Watch(1);
  const std::int64_t coins = ShownCoins(), win = ShownWin();
  EXPECT_LT(coins, before) << "he has yet to see it";
  Kill();
  StartInTheGame(game);
  EXPECT_EQ(ShownCoins(), coins);
  EXPECT_EQ(ShownWin(), win);
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(ShownWin(), server.Coins() - before + bet);
}

INSTANTIATE_TEST_SUITE_P(Games, CollectedBonusTest,
                         testing::Values(CollectedBonus{"TsuraMkk_5R", "six balls of lightning"},
                                         CollectedBonus{"PrlTde_5R", "six pearls"},
                                         CollectedBonus{"MrSld_5R", "seven pearls"}),
                         [](const auto& bonus) { return std::string(bonus.param.game); });
