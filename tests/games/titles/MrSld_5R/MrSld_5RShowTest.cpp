#include "games/titles/TitleInCasino.h"

// The show of the dolphins, in its game. Pictures are in build/road.
class MrSld_5RShowTest : public TitleInCasino {
 protected:
  bool IsSeen(std::string_view name) {
    SceneObject* const object = player->Find(name);
    return object && object->ActiveInScene();
  }
};

TEST_F(MrSld_5RShowTest, PaysTwiceForFourTickets) {
  Open("MrSld_5R");
  server.DealNext({"show that counts twice"});
  ASSERT_TRUE(player->Tap("Spin"));
  std::string name, times;
  std::int64_t all = 0, each = 0;
  for (int step = 0; step < 200 && !Practice::ComeHome(*player, 0.5f); ++step) {
    for (const char* dolphin : {"Finn", "Coral", "Dot"}) {
      SceneObject* const label = player->Find(std::string("Wants/") + dolphin);
      if (label && label->ActiveInScene()) name = dolphin;
    }
    if (TextOf("Several/Panel/Times").empty()) continue;
    using Integration::CoinUtils;
    if (all == 0) Look("a show that counts twice");
    times = TextOf("Several/Panel/Times");
    all = CoinUtils::ConvertCoinStringToNumber(TextOf("Several/Panel/Number"));
    each = CoinUtils::ConvertCoinStringToNumber(TextOf("Several/Panel/Each"));
  }
  EXPECT_NE(name, "") << "the sign tells who is hungry";
  EXPECT_EQ(times, "2");
  EXPECT_GT(each, 0);
  EXPECT_EQ(all, 2 * each);
  ExpectTheBalanceOfTheServer();
}

// In the second round, with one trainer picked.
TEST_F(MrSld_5RShowTest, GoesOnWhereThePlayerHasLeft) {
  const auto fish = [&] { return TextOf("TalentShowPickBonus/Stage/Title/Won/Number"); };
  const auto isInTheMiddle = [&] { return IsSeen("Show/Sign/Second") && !fish().empty() && fish() != "0"; };
  Deal("MrSld_5R", "show with two tricks");
  for (int step = 0; step < 400 && !isInTheMiddle(); ++step) Practice::ComeHome(*player, 0.2f);
  const std::string before = fish();
  ASSERT_TRUE(isInTheMiddle());
  Look("show before leaving");
  Kill();
  Open("MrSld_5R");
  EXPECT_TRUE(player->WaitUntil([&] { return fish() == before; }, 10)) << fish();
  EXPECT_FALSE(IsSeen("Show/Sign/First")) << "he has picked before";
  Look("show after leaving");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

TEST_F(MrSld_5RShowTest, TellsWhatTheLastShellHad) {
  Deal("MrSld_5R", "shells");
  std::set<std::string> left;
  for (int step = 0; step < 400 && !Practice::ComeHome(*player, 0.2f); ++step) {
    for (int shell = 0; shell < 5; ++shell) {
      const std::string dim = fmt::format("Shells/Shell{}/Tag/Dim", shell);
      if (IsSeen(dim)) left.insert(TextOf(dim));
    }
    if (left.size() == 1) Look("the last shell");
  }
  const std::map<std::string, std::string> leaves = {{"2,400", "400"}, {"2,000", "800"}, {"1,200", "1.6K"}};
  EXPECT_EQ(left, std::set<std::string>{leaves.at(TextOf("Win/Amount"))}) << "what he hasn't won";
}
