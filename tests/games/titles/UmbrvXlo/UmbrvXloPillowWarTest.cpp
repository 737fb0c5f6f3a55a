#include "app/AppTest.h"
#include "games/titles/UmbrvXlo/versus/UVXVSFeatureReelSceneController.h"

// The war that three coins lead to in the game with two beds. Pictures are in build/road.
class UmbrvXloPillowWarTest : public AppTest {
 protected:
  void Open() {
    Start();
    EnterTheLobby();
    OpenTheGame("UmbrvXlo");
  }
  void Reopen() {
    Kill();
    Open();
  }
  int Round() { return player->FindAll<Games::UmbrvXlo::UVXVSFeatureReelSceneController>().at(0)->CurrentSpinIndex(); }
};

// The player leaves before he has picked, in the second round, and when the winner is known.
TEST_F(UmbrvXloPillowWarTest, GoesOnAfterABreak) {
  Open();
  server.DealNext({"versus"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 20));
  Reopen();
  ASSERT_TRUE(player->WaitUntil([&] { return OpenPicks().size() == 2; }, 5));
  Look("pillow war choice");
  player->Tap(OpenPicks().at(1)->GameObject());
  ASSERT_TRUE(player->WaitUntil([&] { return Round() == 1; }, 20));
  player->Watch(1);
  const auto before = server.Coins();
  Reopen();
  EXPECT_TRUE(OpenPicks().empty());
  EXPECT_EQ(Round(), 1);
  ASSERT_TRUE(player->WaitUntil([&] { return Round() == 4; }, 30));
  player->Watch(0.5f);
  Reopen();
  player->Watch(1);
  Look("pillow war won");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(server.Coins(), before) << "it was decided with the pick";

  // He finds what has become of it before the next one.
  server.DealNext({"versus"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 20));
  EXPECT_EQ(TextOf("Before"), "PREVIOUS\nGAME PLAYED");
  Look("pillow war again");
}

// Not only the first round can be stopped.
TEST_F(UmbrvXloPillowWarTest, IsDecidedSoonForWhoStopsTheReels) {
  Open();
  server.DealNext({"versus"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 20));
  player->Tap(OpenPicks().at(0)->GameObject());
  ASSERT_TRUE(player->WaitUntil([&] { return Round() == 1; }, 20));
  const double start = Clock::Now();
  const auto isDecided = [&] {
    player->Tap("Spin", 0.05f);
    return Round() == 4;
  };
  EXPECT_TRUE(player->WaitUntil(isDecided));
  EXPECT_LT(Clock::Now() - start, 4);
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
