/*
 * Plays a title whose wilds carry counters, and compares the counters in the scene with those that
 * the server's reply keeps for the present bet. Both are gathered by location and written as text,
 * so the order in which the wilds are listed makes no difference. The tests follow the counters
 * down, up again by beetles, from bet to bet and through a restart, and then with the reels
 * stopped at many different moments. The last one looks for a scatter that a wild has covered.
 */
#include "games/core/reels/IReelContainer.h"
#include "games/titles/SphrDvl_5R/DovelCountdownWildController.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::SphrDvl_5R;

// Wilds that stay until their counter has run down, and beetles that wind them up again.
class SphrDvl_5RInCasinoTest : public TitleInCasino {
 protected:
  DovelCountdownWildController& Wilds() {
    return *player->Find("Machine/Window/Wilds")->Get<DovelCountdownWildController>();
  }
  // What their counters say, from the left: "3 1".
  std::string Counters() {
    std::map<SymbolLocation, int> counters;
    for (const auto& wild : Wilds().GetActiveWilds()) counters[wild->Location()] = wild->GetCounterValue();
    return Written(counters);
  }
  // And what the server says.
  std::string Kept() {
    std::map<SymbolLocation, int> counters;
    const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
    // The wilds are kept for each bet apart, so the index of the present bet chooses the state. If
    // there is none the text stays empty, as it does when no wild is left.
    const auto* const kept = Wilds().wildDataForwarder->StateAt(cabinet->GetCurrentDashConfiguration().BetIndex);
    if (kept) {
      for (const auto& wild : kept->CountdownWilds) counters[wild.wildLocation] = wild.SpinsRemaing;
    }
    return Written(counters);
  }

 private:
  static std::string Written(const std::map<SymbolLocation, int>& counters) {
    std::string text;
    for (const auto& [place, counter] : counters) text += (text.empty() ? "" : " ") + std::to_string(counter);
    return text;
  }
};

TEST_F(SphrDvl_5RInCasinoTest, WildsCountDownPayAndLeave) {
  Open("SphrDvl_5R");
  std::string course;
  for (const char* outcome : {"a wild comes", "the wild pays", "the wild pays", "the wild pays", "loss"}) {
    Spin(outcome);
    course += Counters() + ", ";
    // The text grows with each spin, by at least the comma and the space, so its length gives each
    // picture a name of its own.
    Look("a wild counts down " + std::to_string(course.size()));
  }
  // A wild at 0 is still there and pays once more. It leaves with the next spin, which is why the
  // last entry is empty and not another 0.
  EXPECT_EQ(course, "3, 2, 1, 0, , ");
  ExpectTheBalanceOfTheServer();
}

TEST_F(SphrDvl_5RInCasinoTest, BeetlesWindThemUp) {
  Open("SphrDvl_5R");
  Spin("a wild comes that is wound up");
  Spin("the wild pays");
  server.DealNext({"beetles wind it up"});
  ASSERT_TRUE(player->Tap("Spin"));
  std::string course;
  const auto reels = player->Find("Machine/Window/Reels")->Get<IReelContainer>();
  ASSERT_TRUE(player->WaitUntil([&] {
    const std::string now = Counters();
    // Only a change is written down. Text that ends with the same counter is passed over, and so
    // is an empty reading, since any text ends with an empty one.
    if (!course.ends_with(now)) course += " " + now, Look("a beetle winds it up " + now);
    return now == "3";
  }));
  EXPECT_EQ(course, " 1 2 3") << "one beetle for each spin";
  EXPECT_FALSE(Is(reels->State(), ReelState::Stopped)) << "the reels wait for them";
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(Counters(), "3 3") << "another one has come";
}

TEST_F(SphrDvl_5RInCasinoTest, WildsWaitForThePlayerAtEachBet) {
  Open("SphrDvl_5R");
  Spin("a wild comes");
  Spin("the wild pays");
  player->Tap("IncreaseBet");
  player->Watch(0.5f);
  EXPECT_EQ(Counters(), "");
  Spin("a double wild comes");
  EXPECT_EQ(Counters(), "2");
  player->Tap("DecreaseBet");
  player->Watch(0.5f);
  // Both bets stand at 2 now. The next spin parts them: this bet goes to 1, and the higher one
  // must still say 2 at the end.
  EXPECT_EQ(Counters(), "2");
  Spin("the wild pays");
  EXPECT_EQ(Counters(), "1");
  Kill();
  Open("SphrDvl_5R");
  EXPECT_EQ(Counters(), "1");
  player->Tap("IncreaseBet");
  player->Watch(0.5f);
  EXPECT_EQ(Counters(), "2");
}

// What lies on the reels is what the reply says, also when the player stops them or can't wait.
TEST_F(SphrDvl_5RInCasinoTest, ShowsWhatTheServerSaysWheneverThePlayerStopsTheReels) {
  Open("SphrDvl_5R");
  // The order matters, as beetles can only wind up a wild that an earlier outcome has brought.
  const char* const outcomes[] = {"a wild comes that is wound up",
                                  "the wild pays",
                                  "beetles wind it up",
                                  "loss",
                                  "beetles wind it up",
                                  "the wild pays",
                                  "a triple wild comes"};
  for (int spin = 0; spin < 60; ++spin) {
    SCOPED_TRACE(spin);
    server.DealNext({outcomes[spin % 7]});
    ASSERT_TRUE(player->Tap("Spin"));
    // As 11 and 50 share no factor, the first 50 spins each wait for a different time, from 0 to
    // 2.94 in steps of 0.06. Spin 5 gives 55 % 50 = 5 and so 0.3.
    player->Watch(0.06f * static_cast<float>(spin * 11 % 50));
    // Every third spin runs to its end, and the others are tapped again after the wait.
    if (spin % 3 > 0) player->Tap("Spin");
    AwaitTheEndOfTheSpin();
    // The next spins build on these wilds, so the first difference ends the test here.
    ASSERT_EQ(Counters(), Kept());
  }
  ExpectTheBalanceOfTheServer();
}

// A clock counts although a wild lies on it, and the player sees both when he hears what he has won.
TEST_F(SphrDvl_5RInCasinoTest, FindsTheClockBeneathAWild) {
  Open("SphrDvl_5R");
  // The reels are looked up at each call, so no pointer is kept from one round to the next.
  const auto reels = [this] { return player->Find("Machine/Window/Reels")->Get<IReelContainer>(); };
  const auto shows = [&](const char* name) {
    int count = 0;
    for (const auto& reel : reels()->SymbolWindow()) count += static_cast<int>(std::ranges::count(reel, name));
    return count;
  };
  bool isFound = false;
  // The outcomes do not put a clock under a wild each time, so up to 16 rounds are played until
  // one does. If none has, the test fails after the loop.
  for (int night = 0; night < 16 && !isFound; ++night) {
    Spin("a wild comes that is wound up");
    for (const char* outcome : {"the wild pays", "beetles wind it up"}) Spin(outcome);
    server.DealNext({"free games"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return Is(reels()->State(), ReelState::Stopped); }));
    isFound = player->WaitUntil([&] { return shows("SW") == 1; }, 1);
    // A covered clock reads SW in place of SC, so the two together have to stay at 3 in each
    // round.
    EXPECT_EQ(shows("SW") + shows("SC"), 3);
    if (isFound) player->Watch(0.6f), Look("a clock beneath a wild");
    ComeHome();
  }
  EXPECT_TRUE(isFound);
  ExpectTheBalanceOfTheServer();
}
