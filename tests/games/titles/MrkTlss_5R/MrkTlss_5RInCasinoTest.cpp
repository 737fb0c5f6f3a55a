#include "games/titles/TitleInCasino.h"

class MrkTlss_5RInCasinoTest : public TitleInCasino {};

// The button says STOP while the sheriff draws, and means it: his wilds are there at once.
TEST_F(MrkTlss_5RInCasinoTest, HasSeenEnoughOfADuel) {
  Open("MrkTlss_5R", 20);
  server.DealNext({"quick draw of two"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Splat(Clone)", 10));
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_TRUE(player->WaitFor("W2", 0.5f));
  Look("duel cut short");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
