#include "games/titles/TitleInCasino.h"

// A cable car before one large landscape.
class WstVll_5RInCasinoTest : public TitleInCasino {
 protected:
  // How far the view has travelled: up to the mountain, or down to the lake.
  static constexpr float meadow = 28;
  float View() { return -player->Find("View/Canvas/Land")->localPosition.y; }
};

TEST_F(WstVll_5RInCasinoTest, EachFreeGameIsOneStationHigher) {
  Open("WstVll_5R");
  EXPECT_EQ(View(), meadow);
  server.DealNext({"up the mountain"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return View() > 400; }));
  Look("the view travels up");
  ASSERT_TRUE(player->WaitUntil([&] { return TextOf("Times") == "3x" && View() == 450; }));
  Look("the third station");

  // It is closed there, and opens on the mountain.
  Kill();
  Open("WstVll_5R");
  EXPECT_GE(View(), 450) << "the player has been there";
  Look("back on the mountain");
  ASSERT_TRUE(player->WaitUntil([&] { return TextOf("Times") == "8x" && View() == 900; }));
  Look("the summit");
  Kill();
  Open("WstVll_5R");
  EXPECT_EQ(View(), 900) << "the last one has been played there";
  ComeHome();
  EXPECT_EQ(View(), meadow);
  ExpectTheBalanceOfTheServer();

  server.DealNext({"down to the lake"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return View() == -900 && !OpenPicks().empty(); }));
  player->Watch(1);
  Look("the lake");
  ComeHome();
  EXPECT_EQ(View(), meadow);
  ExpectTheBalanceOfTheServer();
}
