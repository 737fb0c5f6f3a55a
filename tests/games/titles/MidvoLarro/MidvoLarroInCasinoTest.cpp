#include "../TitleInCasino.h"

// To be looked at: build/road/midvo *.png.
namespace Games::MidvoLarro {

class MidvoLarroInCasinoTest : public TitleInCasino {
 protected:
  static std::int64_t Coins(const std::string& text) { return Integration::CoinUtils::ConvertStringToNumber(text); }
  std::int64_t Win() { return Coins(TextOf("Win/Amount")); }
  std::int64_t Balance() { return Coins(TextOf("Coins")); }
  bool AwaitPicks() {
    return player->WaitUntil([&] { return !OpenPicks().empty(); }, 40);
  }
  void Pick(int place) {
    ASSERT_TRUE(AwaitPicks());
    player->Tap(*player->Find("Presents")->Children()[static_cast<size_t>(place)]);
    player->Watch(0.2f);
  }
  int Marks() {
    return static_cast<int>(std::ranges::count_if(player->Find("Presents")->Children(),
                                                  [](const auto& target) { return target->Child("Mark")->Active(); }));
  }
  // What lies open, by its place.
  std::string Shown() {
    std::string shown;
    for (const auto& target : player->Find("Presents")->Children()) {
      shown += target->Child("Value")->Active() ? target->Child("Value")->Get<Label>()->text + " " : "- ";
    }
    return shown;
  }
};

// WIN and balance know no more than the player, also after the app was closed, and in the end they are what the server
// says.
TEST_F(MidvoLarroInCasinoTest, ThrowsDartsUntilCollect) {
  Deal("MidvoLarro", "darts, four rounds");
  ASSERT_TRUE(AwaitPicks());
  const std::int64_t win = Win(), balance = Balance();
  EXPECT_LT(balance, server.Coins()) << "it has been paid already";
  Look("midvo darts");
  for (const int place : {1, 6}) Pick(place);
  ASSERT_TRUE(AwaitPicks());
  player->Watch(0.3f);  // the server has to hear of it
  Look("midvo two darts");
  const std::string shown = Shown();
  const std::string won = TextOf("Won/Number");
  EXPECT_EQ(std::ranges::count(shown, '-'), 6) << shown;
  Kill();

  Open("MidvoLarro");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(1);
  EXPECT_EQ(Shown(), shown);
  EXPECT_EQ(TextOf("Won/Number"), won);
  EXPECT_EQ(Win(), win);
  Look("midvo darts again");
  Pick(0);
  player->Watch(2.4f);
  Look("midvo round over");
  EXPECT_EQ(Marks(), 1);
  for (const int place : {2, 3, 4}) Pick(place);
  ASSERT_TRUE(player->WaitFor("Multiplies/Double/Screen/Panel", 20));
  player->Watch(0.8f);
  Look("midvo double");
  for (const int place : {5, 1, 7}) Pick(place);
  ASSERT_TRUE(player->WaitFor("Multiplies/Triple/Screen/Panel", 20));
  ASSERT_TRUE(AwaitPicks());
  EXPECT_EQ(TextOf("Stage/Times"), "3x");
  EXPECT_EQ(Win(), win);
  for (const int place : {0, 4}) Pick(place);
  player->Watch(1);
  EXPECT_TRUE(player->Find("Present20/Mark")) << "COLLECT";
  Look("midvo collect");
  ASSERT_TRUE(player->WaitFor("Summary/Panel", 30));
  player->Watch(0.8f);
  Look("midvo bill");
  const std::int64_t prize = Coins(TextOf("Summary/Panel/Number"));
  ComeHome();
  EXPECT_EQ(Win(), win + prize);
  ExpectTheBalanceOfTheServer();
}

TEST_F(MidvoLarroInCasinoTest, FollowsTheRainbow) {
  Deal("MidvoLarro", "a triple rainbow");
  ASSERT_TRUE(AwaitPicks());
  const std::int64_t win = Win();
  EXPECT_EQ(TextOf("Left/Name"), "SELECT 3 HOLES");
  EXPECT_FALSE(player->Find("Stage/Before"));
  for (const int place : {1, 6, 3}) Pick(place);
  player->Watch(2.4f);
  Look("midvo holes");
  EXPECT_EQ(Marks(), 1);
  ASSERT_TRUE(player->WaitFor("GoesOn/Screen/Panel", 20));
  player->Watch(0.8f);
  Look("midvo goes on");
  ASSERT_TRUE(AwaitPicks());
  EXPECT_EQ(TextOf("Left/Name"), "SELECT 2 HOLES");
  EXPECT_EQ(TextOf("Stage/Before"), TextOf("Won/Number") + " WON SO FAR");
  const std::string before = TextOf("Stage/Before");
  Pick(2);
  ASSERT_TRUE(AwaitPicks());
  player->Watch(0.3f);
  Kill();

  Open("MidvoLarro");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(1);
  EXPECT_EQ(TextOf("Left/Name"), "SELECT 1 HOLE");
  EXPECT_EQ(TextOf("Stage/Before"), before);
  EXPECT_EQ(Win(), win);
  Look("midvo second meadow");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// The second time nothing is left of the first one.
TEST_F(MidvoLarroInCasinoTest, BeginsAnewEachTime) {
  Deal("MidvoLarro", "darts, five rounds");
  ComeHome();
  for (const char* outcome : {"darts, three rounds", "a double rainbow", "a rainbow"}) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(AwaitPicks());
    EXPECT_EQ(Shown(), "- - - - - - - - ") << outcome;
    EXPECT_EQ(Marks(), 0);
    EXPECT_EQ(TextOf("Won/Number"), "0");
    EXPECT_FALSE(player->Find("Stage/Times") || player->Find("Stage/Before"));
    Look(std::string("midvo anew, ") + outcome);
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
}

// Two shacks smoke, and the next spin keeps their promise. It is given for one bet.
TEST_F(MidvoLarroInCasinoTest, SmokesBeforeASureWin) {
  Deal("MidvoLarro", "loss with two smoking shacks");
  AwaitTheEndOfTheSpin();
  player->Watch(0.9f);
  Look("midvo smoke");
  const auto smoking = [&] { return player->Find("SH(Clone)/Puff0") || player->Find("SH/Puff0"); };
  EXPECT_TRUE(smoking());

  const auto choose = [&](const char* button) {
    ASSERT_TRUE(player->Tap(button));
    player->Watch(0.5f);
  };
  choose("IncreaseBet");
  EXPECT_FALSE(smoking());
  GoHome();
  OpenTheGame("MidvoLarro");
  EXPECT_TRUE(smoking()) << "the game opens with the bet that he last played";

  ASSERT_TRUE(player->Tap("Spin"));
  AwaitTheEndOfTheSpin();
  EXPECT_GE(Win(), 300);
  EXPECT_FALSE(smoking());
}

}  // namespace Games::MidvoLarro
