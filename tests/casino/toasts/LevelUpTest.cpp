#include "app/AppTest.h"

class LevelUpTest : public AppTest {};

TEST_F(LevelUpTest, IsCheeredInTheGameAndPaysOnce) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  const int level = Player()->Level();
  const auto isCheered = [&] { return player->Find("Toast_LevelUp(Clone)") != nullptr; };
  while (!isCheered()) {
    server.DealNext({"loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return !State()->SpinActive() || isCheered(); }));
  }
  player->Watch(0.8f);
  Look("level-up");
  player->Watch(5);
  EXPECT_EQ(player->Find("Toast_LevelUp(Clone)"), nullptr);
  Look("level-up-counted");
  EXPECT_EQ(TextOf("Badge"), std::to_string(level + 1));
  EXPECT_EQ(TextOf("Coins"), FormatNumber(server.Coins(), "n0"));

  server.Give("PlayerLevel", 1);
  ASSERT_TRUE(player->WaitUntil(isCheered));
  player->Watch(0.8f);
  EXPECT_EQ(TextOf("Level/Badge"), std::to_string(level + 2)) << "the toast says so, too";
}
