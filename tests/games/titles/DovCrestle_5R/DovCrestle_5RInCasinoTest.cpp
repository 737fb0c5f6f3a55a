/*
 * Plays DovCrestle_5R in the running game, through its rounds of picking houses and its multiplier
 * floors. The helpers read amounts and split houses off the screen, so the tests compare what the
 * player sees before and after a restart. The server's balance is the measure at the end of each
 * test. A pick has to wait until houses are open for it, which Pick does itself.
 */
#include "../TitleInCasino.h"

// To be looked at: build/road/houses *.png.
namespace Games::DovCrestle_5R {

class DovCrestle_5RInCasinoTest : public TitleInCasino {
 protected:
  static std::int64_t Coins(const std::string& text) { return Integration::CoinUtils::ConvertStringToNumber(text); }
  std::int64_t Win() { return Coins(TextOf("Win/Amount")); }
  bool AwaitPicks() {
    return player->WaitUntil([&] { return !OpenPicks().empty(); }, 40);
  }
  void Pick(int house) {
    ASSERT_TRUE(AwaitPicks());
    player->Watch(0.7f);
    ASSERT_TRUE(player->Tap(fmt::format("Houses/House{}", house)));
    player->Watch(0.3f);
  }
  int Split() {
    int split = 0;
    // A dimmer in front marks a house that has split.
    for (int i = 0; i < 9; ++i) split += player->Find(fmt::format("House{}/Front/Dimmer", i)) != nullptr;
    return split;
  }
  std::int64_t AboveTheReels() {
    std::int64_t sum = 0;
    for (int reel = 0; reel < 5; ++reel) {
      const std::string name = fmt::format("Meters/Reel{}/Group/Sum", reel);
      // Reels without a sum on show add nothing.
      if (player->Find(name)) sum += Coins(TextOf(name));
    }
    return sum;
  }
};

// WIN and balance know no more than the player, also after the app was closed, and in the end they are what the server
// says.
TEST_F(DovCrestle_5RInCasinoTest, PicksAHouseInEachRound) {
  Deal("DovCrestle_5R", "four houses");
  ASSERT_TRUE(AwaitPicks());
  const std::int64_t win = Win();
  const std::int64_t balance = Coins(TextOf("Coins"));
  EXPECT_LT(balance, server.Coins()) << "it has been paid already";
  player->Watch(0.5f);
  Look("houses dealt");
  Pick(1);
  player->Watch(2.2f);
  Look("houses first offer");
  player->Watch(1);
  Look("houses missed offers");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(0.5f);
  // Noted after the first round and before the app is closed: the reopened game has to rebuild the
  // same sums and split houses from what the server knows.
  const std::int64_t offered = AboveTheReels();
  const int split = Split();
  EXPECT_GT(offered, 0);
  Look("houses dealt anew");
  Kill();

  Open("DovCrestle_5R");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(1);
  Look("houses again");
  EXPECT_EQ(AboveTheReels(), offered);
  EXPECT_EQ(Split(), split);
  EXPECT_EQ(Win(), win);
  EXPECT_EQ(Coins(TextOf("Coins")), balance);
  ASSERT_TRUE(player->WaitUntil(
      [&] {
        // Looks for the summary before touching anything, so that no tap goes to it. Until then it
        // takes whatever is offered.
        if (player->Find("Summary/Screen")) return true;
        Practice::TakesWhatIsOffered(*player);
        return false;
      },
      90, 0.25f));
  player->Watch(1);
  Look("houses bill");
  ComeHome();
  // Greater and not equal, because the rounds after the restart add to what the first one brought.
  EXPECT_GT(Win(), win + offered);
  ExpectTheBalanceOfTheServer();
}

// Two houses split, and the third one is the player's without a touch.
TEST_F(DovCrestle_5RInCasinoTest, TakesTheLastHouseForThePlayer) {
  Deal("DovCrestle_5R", "three houses, all offers rejected");
  Pick(0);
  player->Watch(3);
  Look("houses rejected");
  // With houses 0 and 2 gone, one of three is left, and no further Pick follows.
  Pick(2);
  ASSERT_TRUE(player->WaitFor("Summary/Screen", 40)) << "nobody has picked the last one";
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

TEST_F(DovCrestle_5RInCasinoTest, RevealsTheMysteryFloor) {
  Deal("DovCrestle_5R", "mystery floor, 5x");
  ASSERT_TRUE(player->WaitFor("Times/Floor0/Lit", 20));
  EXPECT_EQ(TextOf("Times/Floor0/Lit/Text"), "5x");
  player->Watch(0.4f);
  Look("houses mystery floor");
  ComeHome();
  // Has to be arranged before Spin is tapped, as it decides the outcome of that spin.
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Times/Floor2/Lit", 60));
  player->Watch(0.4f);
  Look("houses free games");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::DovCrestle_5R
