#include "AppTest.h"

// What the app finds again when it was closed: by the player, or in the middle of something.
class RestartTest : public AppTest {};

TEST_F(RestartTest, ComesBackAfterItWasClosedInMidSpin) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() != 100'000; }));
  Kill();

  Start();
  EnterTheLobby();
  player->Watch(1);
  EXPECT_EQ(Player()->CoinBalance(), server.Coins());
  OpenTheGame();
  Look("restart-game");
  Spin("loss");
  EXPECT_EQ(Player()->CoinBalance(), server.Coins());
}
