#include "games/titles/TitleInCasino.h"

class MrkTlss_5RInCasinoTest : public TitleInCasino {};

// The button says STOP while the sheriff draws, and means it: his wilds are there at once, even before he has fired.
TEST_F(MrkTlss_5RInCasinoTest, HasSeenEnoughOfADuel) {
  Open("MrkTlss_5R", 20);
  for (const char* moment : {"Strip", "Hit(Clone)"}) {
    SCOPED_TRACE(moment);
    server.DealNext({"quick draw of two"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitFor(moment, 10));
    player->Watch(0.3f);
    Look(std::string("duel ") + moment);
    ASSERT_TRUE(player->Tap("Spin"));
    EXPECT_TRUE(player->WaitFor("W2", 0.5f));
    EXPECT_FALSE(player->Find("Strip"));
    Look("duel cut short");
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
}
