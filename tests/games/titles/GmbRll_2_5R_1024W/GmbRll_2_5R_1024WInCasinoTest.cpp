#include "games/bonuses/picks/buckets/BobberBonusData.h"
#include "games/bonuses/picks/buckets/DelayedBucketBonusReveal.h"
#include "games/titles/GmbRll_2_5R_1024W/Gimbo2Overlays.h"
#include "games/titles/TitleInCasino.h"

class GmbRll_2_5R_1024WInCasinoTest : public TitleInCasino {
 protected:
  template <class T>
  Ref<T> The() {
    const auto found = player->FindAll<T>();
    return found.empty() ? Ref<T>() : Ref<T>(found[0]);
  }
  void PlayUntil(const std::function<bool()>& isSo) {
    for (int look = 0; look < 600 && !isSo(); ++look) Practice::ComeHome(*player, 0.2f);
    ASSERT_TRUE(isSo());
  }
  std::vector<int> Lit() {
    std::vector<int> places;
    const auto& all = The<Games::GmbRll_2_5R_1024W::Gimbo2ProgressiveOverlayController>()->overlaySymbolObjects;
    for (int place = 0; place < std::ssize(all); ++place) {
      if (all[place]->Displaying()) places.push_back(place);
    }
    return places;
  }
};

// They hang there until the next spin, also for a player who comes back.
TEST_F(GmbRll_2_5R_1024WInCasinoTest, LightsThreeLanternsForAJackpot) {
  const std::string game = "GmbRll_2_5R_1024W";
  Open(game);
  Spin("three lanterns");
  const std::vector<int> lit = Lit();
  ASSERT_EQ(lit.size(), 3u);
  EXPECT_EQ(lit, The<Games::GmbRll_2_5R_1024W::Gimbo2ProgressiveOverlayController>()->WinningOverlayPositions());
  player->Watch(0.6f);
  Look("gimbo2 lanterns");
  ExpectTheBalanceOfTheServer();
  Kill();
  Open(game);
  EXPECT_EQ(Lit(), lit);
  Spin("loss");
  EXPECT_TRUE(Lit().empty());
}

// Whatever bet the player looks at. They go as he spins, and others come as their reels land.
TEST_F(GmbRll_2_5R_1024WInCasinoTest, HangsUpNewLanternsWithEachSpin) {
  Open("GmbRll_2_5R_1024W");
  Spin("loss with two lanterns");
  const std::vector<int> before = Lit();
  ASSERT_EQ(before.size(), 2u);
  ASSERT_TRUE(player->Tap("IncreaseBet"));
  player->Watch(0.2f);
  EXPECT_EQ(Lit(), before);

  server.DealNext({"loss with lanterns apart"});
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_TRUE(player->WaitUntil([&] { return Lit().empty(); }, 1));
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(Lit().size(), 4u);
}

// The app is closed in the middle of the buckets. They go on with the same thing, and the trophy leads to the guests.
TEST_F(GmbRll_2_5R_1024WInCasinoTest, LetsAGuestPlayForTheTrophy) {
  const std::string game = "GmbRll_2_5R_1024W";
  const auto seen = [&] {
    const auto reveal = The<Games::Shared::DelayedBucketBonusReveal>();
    return reveal ? reveal->Seen() : 0;
  };
  Deal(game, "buckets with a trophy");
  PlayUntil([&] { return seen() >= 1; });
  const int before = seen();
  Kill();
  Open(game);
  ASSERT_TRUE(player->WaitFor("Buckets"));
  EXPECT_GE(seen(), before);
  PlayUntil([&] { return bool(player->Find("Food/Trophy/Show")); });
  player->Watch(0.5f);
  Look("gimbo2 trophy");
  PlayUntil([&] { return bool(player->Find("Presents")); });
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
  Look("gimbo2 guests");
  PlayUntil([&] { return bool(player->Find("Ferrick/Bubble")); });
  player->Watch(0.5f);
  Look("gimbo2 guest plays");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

TEST_F(GmbRll_2_5R_1024WInCasinoTest, TellsWhatEachOfTwoWaysHasPaid) {
  Deal("GmbRll_2_5R_1024W", "the fête for two");
  PlayUntil([&] { return bool(player->Find("Summary/Winner/Panel/Several")); });
  player->Watch(0.8f);
  Look("gimbo2 summary for two");
  EXPECT_EQ(player->Find("Several/Ways")->Get<Label>()->text, "2");
  EXPECT_FALSE(player->Find("Summary/Winner/Panel/Number"));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
