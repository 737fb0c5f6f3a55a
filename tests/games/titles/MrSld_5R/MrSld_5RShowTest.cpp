#include "games/titles/TitleInCasino.h"

// The show of the dolphins, in its game. Pictures are in build/road.
class MrSld_5RShowTest : public TitleInCasino {};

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
