#include "PictureSheet.h"
#include "app/AppTest.h"
#include "casino/lobby/ICarouselController.h"

// The war that three coins lead to in the game with two beds. Pictures are in build/road.
class UmbrvXloInGameTest : public AppTest {
 protected:
  void Open() {
    Start();
    EnterTheLobby();
    Vorq::Casino::ICarouselController::Instance()->MoveTo("UmbrvXlo", false);
    player->Watch(2);
    OpenTheGame("UmbrvXlo");
  }
};

TEST_F(UmbrvXloInGameTest, LetsTheTwoFight) {
  Open();
  for (const size_t backed : {0, 1, 0, 0}) {
    server.DealNext({"versus"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }, 20));
    player->Watch(1);
    Look("zz choice");
    player->Tap(OpenPicks().at(backed)->GameObject());
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
}
