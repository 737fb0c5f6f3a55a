#include "AppTest.h"
#include "casino/lobby/ICarouselModel.h"
#include "platform/device/Device.h"
#include "practice/session/BadLine.h"

// The way that every player takes, from the loading screen to coins in the balance, and home again. Pictures of it are
// in build/road.
class RoadTest : public AppTest {};

TEST_F(RoadTest, LeadsFromTheLoadingScreenIntoAGameAndBack) {
  Start();
  player->Watch(0.5f);
  Look("1-loading");
  EnterTheLobby();
  player->Watch(1);
  Look("2-lobby");
  EXPECT_EQ(TextOf("Coins"), "100,000");

  const auto closed = Vorq::Casino::ICasinoModel::Instance()->CarouselModel()->FindGame("KlVnr_5R");
  closed->State = Vorq::Casino::CarouselLockableItemData::StateUnderMaintenance;
  closed->UnderMaintenanceMessage = "We are still polishing this one.";
  ASSERT_TRUE(TapTheGame("KlVnr_5R"));
  ASSERT_TRUE(player->WaitFor("Popup_UnderMaintenance(Clone)"));
  player->Watch(1);
  Look("3-closed game");
  ASSERT_TRUE(player->Tap("Okay"));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_UnderMaintenance(Clone)"); }));
  player->GoBack();
  ASSERT_TRUE(player->WaitFor("Dialog_Prompt_CloseApplication(Clone)"));
  player->Watch(1);
  Look("4-leave the app");
  ASSERT_TRUE(player->Tap("Cancel"));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Dialog_Prompt_CloseApplication(Clone)"); }));
  EXPECT_FALSE(Platform::Device::requests.quit);

  OpenTheGame();
  Look("5-game");
  Spin("loss");
  EXPECT_EQ(server.Coins(), 99'800);
  ExpectTheBalanceOfTheServer();
  Spin("line");
  Look("6-line");
  player->Watch(4);
  Look("7-counted");
  EXPECT_GT(server.Coins(), 99'600);
  ExpectTheBalanceOfTheServer();
  Spin("scatter");
  player->Watch(1);
  Look("8-scatter");
  ExpectTheBalanceOfTheServer();

  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(0.4f);
  ASSERT_TRUE(player->Tap("Spin")) << "the reels are stopped by hand";
  EXPECT_TRUE(player->WaitUntil([] { return !State()->SpinActive(); }, 0.7f));
  ExpectTheBalanceOfTheServer();

  const std::int64_t coins = server.Coins();
  server.DealNext({"loss", "loss", "loss"});
  ASSERT_TRUE(player->Tap("Spin", 1));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == coins - 600; })) << "the game goes on by itself";
  Look("9-by itself");
  ASSERT_TRUE(player->Tap("Spin"));
  AwaitTheEndOfTheSpin();
  player->Watch(3);
  EXPECT_EQ(server.Coins(), coins - 600) << "until the player ends it";
  ExpectTheBalanceOfTheServer();

  GoHome();
  Look("10-lobby again");
  EXPECT_EQ(player->Find("Spin"), nullptr) << "the dash has made room for the footer";
  OpenTheGame();
  Look("11-game again");
}

TEST_F(RoadTest, AGameThatCannotBeLoadedLeavesThePlayerInTheLobby) {
  Start();
  EnterTheLobby();
  server.FailNextDownload("game_ivrkss_5r");
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitFor("Dialog_Message_GameLoadError(Clone)"));
  player->Watch(1);
  Look("12-game failed");
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(1);
  OpenTheGame();  // the second time it comes
  TakeLog();      // it says what was missing
}

// Two hundred spins, in which the screen and the server never disagree.
TEST_F(RoadTest, PlaysForHoursOnABadLine) {
  Start();
  Practice::PracticePlayer hasty(*world, 0.05f);
  Engine::Random random(1);
  EnterTheLobby();
  OpenTheGame();
  for (int spin = 0; spin < 200; ++spin) {
    ASSERT_EQ(Practice::SpinOnABadLine(hasty, server, random), "") << "spin " << spin;
  }
}
