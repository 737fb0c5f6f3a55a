#include <set>

#include "games/bonuses/matchthree/PickController.h"
#include "games/core/reels/ReelContainer.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;

// A diner where everything grows, and a table full of potato chips.
class BrckWndl_5RTest : public TitleInCasino {
 protected:
  std::vector<Match3ChipPresentation*> OpenChips() {
    auto chips = player->FindAll<Match3ChipPresentation>();
    std::erase_if(chips, [](const auto* chip) { return !chip->Enabled(); });
    return chips;
  }
  // Whichever they are.
  void TurnOver(size_t chip) {
    ASSERT_TRUE(player->WaitUntil([&] { return !OpenChips().empty(); }));
    const auto chips = OpenChips();
    ASSERT_TRUE(player->Tap(chips[chip % chips.size()]->Owner()));
    player->Watch(0.8f);
  }
};

TEST_F(BrckWndl_5RTest, PaysTheJackpotOfThreeEqualChips) {
  Open("BrckWndl_5R");
  const std::int64_t coins = server.Coins();
  server.DealNext({"major jackpot"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return OpenChips().size() == 12; }));
  std::set<float> places;
  for (const auto* chip : OpenChips()) places.insert(chip->Owner().WorldPosition().x);
  EXPECT_EQ(places.size(), 4u) << "in four columns";
  TurnOver(7);
  TurnOver(2);
  Look("chips");

  // It is closed in the middle, and finds them as they lay.
  const auto turned = [&] {
    std::string levels;
    for (const auto* chip : player->FindAll<Match3ChipPresentation>())
      levels += std::to_string(chip->ProgressiveIndex());
    return levels;
  };
  const std::string before = turned();
  Kill();
  Open("BrckWndl_5R");
  ASSERT_TRUE(player->WaitFor("Table"));
  EXPECT_EQ(turned(), before);
  ComeHome();
  EXPECT_GT(server.Coins(), coins + 4000);
  ExpectTheBalanceOfTheServer();
}

TEST_F(BrckWndl_5RTest, TurnsLongerWhenSomethingIsInTheFryer) {
  Open("BrckWndl_5R");
  const auto* const reels = player->Find("Reels")->Get<ReelContainer>();
  const auto secondsFor = [&](const char* outcome) {
    server.DealNext({outcome});
    const double begin = Clock::Now();
    EXPECT_TRUE(player->Tap("Spin"));
    player->Watch(0.3f);
    EXPECT_TRUE(player->WaitUntil([&] { return reels->State() == ReelState::Stopped; }));
    return Clock::Now() - begin;
  };
  const double usual = secondsFor("loss");
  AwaitTheEndOfTheSpin();
  EXPECT_GT(secondsFor("mini jackpot"), usual + 0.5);
}
