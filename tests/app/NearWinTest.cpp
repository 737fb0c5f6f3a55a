#include "AppTest.h"
#include "PictureSheet.h"
#include "casino/lobby/ICarouselController.h"
#include "games/core/reels/ReelContainer.h"

using Games::Shared::ReelContainer;

// Two scatters are down: how long the others run on, and how that looks. To be looked at: build/road/near win *.png.
class NearWinInGameTest : public AppTest {
 protected:
  ReelContainer& Reels() { return *player->Find("Reels")->Get<ReelContainer>(); }
  bool IsLit(int reel) { return player->Find("Light" + std::to_string(reel))->Child("Edge")->Active(); }
  void StartSpin(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }
  // Until the light has come to that reel.
  bool WaitForLight(int reel) {
    return player->WaitUntil([&] { return IsLit(reel); }, 5);
  }
};

TEST_F(NearWinInGameTest, ThirdReelRunsOnInALightUntilItLandsOrIsSlammed) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  PictureSheet sheet(3);
  StartSpin("loss with two scatters");
  ASSERT_TRUE(WaitForLight(2));
  EXPECT_FALSE(IsLit(3));
  for (int i = 0; i < 4; ++i) {
    sheet.Add();
    player->Watch(0.35f);
  }
  EXPECT_TRUE(Reels().reels[2]->IsSpinning());
  ASSERT_TRUE(WaitForLight(3));
  sheet.Add();
  player->Watch(0.3f);
  EXPECT_FALSE(IsLit(2));
  sheet.Add();
  sheet.Save("build/road/near win.png");
  ASSERT_TRUE(player->Tap("Spin"));  // slams the rest
  player->Watch(0.7f);
  EXPECT_EQ(Reels().State(), Games::Shared::ReelState::Stopped);
  EXPECT_FALSE(IsLit(3));
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
}

TEST_F(NearWinInGameTest, MachinesWithoutScattersHopeForTheirBestLine) {
  Start();
  EnterTheLobby();
  Vorq::Casino::ICarouselController::Instance()->MoveTo("TrpOstrano7", false);
  player->Watch(2);
  OpenTheGame("TrpOstrano7");
  StartSpin("loss with two on the line");
  ASSERT_TRUE(WaitForLight(2));
  player->Watch(0.5f);
  Look("near win TrpOstrano7");
  AwaitTheEndOfTheSpin();
  EXPECT_FALSE(IsLit(2));
}
