#include "games/bonuses/overlays/Overlay.h"
#include "games/core/data/conditions/RandomChanceCondition.h"
#include "games/titles/CorVandi/CRVMovingWildOverlays.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;
using Games::CorVandi::CRVMovingWildOverlays;

class CorVandiInCasinoTest : public TitleInCasino {
 protected:
  using Seen = Practice::PracticePlayer::Seen;

  CRVMovingWildOverlays& Donkeys() { return *player->FindAll<CRVMovingWildOverlays>().at(0); }
  bool HaveLanded() { return Donkeys().wildsCompletedMove->Passes(); }
  // Where they are seen, and how many there are.
  std::string Places() {
    std::string places;
    for (const auto& wild : Donkeys().WildLocationList()) {
      if (!wild.wildObject->ActiveInScene()) continue;
      const auto place = wild.wildObject->localPosition;
      places += fmt::format("{:.0f},{:.0f} x{} ", place.x, place.y, wild.multiplierValue);
    }
    return places;
  }
  // Golden ones, on the reel where they pay.
  std::int64_t Carrots() {
    return std::ranges::count(player->Find("Machine/Window/Reels/Reel2")->AllBelow<Overlay>(), "FJKPT",
                              &Overlay::OverlayName);
  }
  void SpinFor(const std::string& outcome, const std::string& picture, float after, const Seen& isSeen = {}) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(after);
    Look("donkeys " + picture);
    EXPECT_TRUE(!isSeen || isSeen()) << outcome;
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
};

TEST_F(CorVandiInCasinoTest, DonkeysAreWhereTheyWereTheNextDay) {
  Deal("CorVandi", "a reel full of donkeys");
  ASSERT_TRUE(player->WaitUntil([&] { return !HaveLanded(); }, 5));
  player->Watch(0.4f);
  Look("donkeys leap");
  ASSERT_TRUE(player->Tap("Spin"));  // in a hurry
  player->Watch(0.3f);
  EXPECT_TRUE(HaveLanded());
  Look("donkeys at once");
  AwaitTheEndOfTheSpin();
  Look("donkeys fill a reel");
  const std::string places = Places();
  EXPECT_EQ(std::ranges::count(places, 'x'), 3) << places;
  EXPECT_EQ(Donkeys().ReelsWithExpandingWilds().size(), 1);
  Kill();
  Open("CorVandi");
  EXPECT_EQ(Places(), places);
  EXPECT_EQ(Donkeys().ReelsWithExpandingWilds().size(), 1);
  Look("donkeys the next day");
  ExpectTheBalanceOfTheServer();
}

// What is in the coins comes with the next spin, whatever chance says. It waits for that at one bet.
TEST_F(CorVandiInCasinoTest, CoinsLetTheHerdOut) {
  Open("CorVandi");
  SpinFor("three coins, one beneath a donkey", "in coins", 4.2f);
  const auto shake = [&] { return player->Find("Words/Flip0") || player->Find("Words/Flip1"); };
  EXPECT_TRUE(shake());
  for (const char* button : {"IncreaseBet", "DecreaseBet"}) {
    ASSERT_TRUE(player->Tap(button));
    player->Watch(0.5f);
    EXPECT_EQ(shake(), button == std::string("DecreaseBet"));
  }
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return !HaveLanded(); }, 5));
  player->Watch(0.35f);
  Look("donkeys break out");
  ASSERT_TRUE(player->WaitUntil([&] { return HaveLanded(); }, 5));
  EXPECT_EQ(Donkeys().WildLocationList().size(), 12);
  AwaitTheEndOfTheSpin();
  Look("donkeys everywhere");
  ExpectTheBalanceOfTheServer();
}

TEST_F(CorVandiInCasinoTest, ShowsWhatIsSpecial) {
  Open("CorVandi");
  SpinFor("a king stack above", "in a king stack", 4.1f, [&] { return player->Find("StackAbove/M3") != nullptr; });
  SpinFor("a king stack below", "in a king stack below", 4.1f,
          [&] { return player->Find("StackBelow/M4") != nullptr; });
  SpinFor("the golden carrot", "and a carrot", 4.6f);
  SpinFor("good win", "win", 5.2f);
  ASSERT_TRUE(player->Tap("Beast"));
  player->Watch(0.3f);
  EXPECT_TRUE(player->Find("Beast")->Get<ClipPlayer>()->IsPlaying());
  Look("donkeys don't like that");
}

// It is seen, though nobody wins it, and the reels land where the server says.
TEST_F(CorVandiInCasinoTest, CarrotsPassNowAndThen) {
  Open("CorVandi");
  player->FindAll<RandomChanceCondition>().at(0)->frequency = 1;
  for (int spin = 0; spin < 3; ++spin) {
    server.DealNext({"loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return Carrots() > 0; }, 10));
    Look("donkeys and a carrot that passes");
    AwaitTheEndOfTheSpin();
    EXPECT_EQ(Carrots(), 0);
  }
}

TEST_F(CorVandiInCasinoTest, PinatasHoldCoinsAndFreeGames) {
  Deal("CorVandi", "a piñata with a jackpot");
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 60));
  EXPECT_TRUE(player->Tap(*OpenPicks().at(3)->WhatToTouch()));
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Outro/Jackpot/Screen/Panel") != nullptr; }, 30));
  player->Watch(0.8f);
  Look("donkeys and a jackpot in a piñata");
  EXPECT_EQ(TextOf("Prize/Credits"), "+400");
  EXPECT_EQ(TextOf("Prize/Games"), "5");
  EXPECT_EQ(TextOf("Outro/Jackpot/Screen/Panel/Number"), "3,000");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
