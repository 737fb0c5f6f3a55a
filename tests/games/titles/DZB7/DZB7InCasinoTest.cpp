/*
 * Plays two dealt rounds of DZB7 in the running game, takes pictures on the way and ends both by
 * comparing the balance with the server's.
 */
#include "../TitleInCasino.h"

class DZB7InCasinoTest : public TitleInCasino {};

// To be looked at: build/road/bank *.png.
TEST_F(DZB7InCasinoTest, OpensTwoJackpotsForFullCheeks) {
  Deal("DZB7", "free games with two jackpots");
  ASSERT_TRUE(player->WaitFor("BankingAnimationSprite"));
  player->Watch(0.2f);
  Look("bank takes seeds");
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Opening/Screen/Panel") != nullptr; }, 120));
  player->Watch(1);
  Look("bank opens two");
  EXPECT_EQ(player->Find("Seeds/Number")->Get<Label>()->text, "15");
  // At 15 the lamp of Minor is there and that of Mini is not: lamps replace each other instead of
  // adding up.
  EXPECT_TRUE(player->Find("Machine/LampMinor"));
  EXPECT_FALSE(player->Find("Machine/LampMini"));
  EXPECT_TRUE(player->Find("Panel/Two"));
  ComeHome();
  ExpectTheBalanceOfTheServer();
  Look("bank home");
}

TEST_F(DZB7InCasinoTest, LosesCoinsWhenTheCashierSneezes) {
  Deal("DZB7", "he sneezes all out");
  ASSERT_TRUE(player->WaitFor("Achoo/Text"));
  player->Watch(0.5f);
  Look("bank sneezes");
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
}
