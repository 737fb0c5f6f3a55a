#include "app/AppTest.h"
#include "games/bonuses/overlays/Overlay.h"

// The embers of a game, as its players see them. Pictures are in build/road.
class OverlaysInGameTest : public AppTest {
 protected:
  void OpenTheGameWithEmbers() {
    EnterTheLobby();
    OpenTheGame("KlVnr_5R");
  }
  // How many embers lie on the reels.
  size_t Embers() { return player->Find("Reels")->AllBelow<Games::Shared::Overlay>().size(); }
};

TEST_F(OverlaysInGameTest, StayUntilTheNextSpin) {
  Start();
  OpenTheGameWithEmbers();
  EXPECT_EQ(Embers(), 0);
  for (const bool slammed : {false, true}) {
    SCOPED_TRACE(slammed);
    server.DealNext({"embers"});
    ASSERT_TRUE(player->Tap("Spin"));
    if (slammed) {
      player->Watch(0.3f);
      player->Tap("Spin");
    }
    AwaitTheEndOfTheSpin();
    player->Watch(0.5f);
    EXPECT_EQ(Embers(), 3);
    Look(slammed ? "embers-slammed" : "embers");
  }
  ExpectTheBalanceOfTheServer();
  Screen::Set({2048, 1536});
  player->Watch(0.5f);
  Look("embers-resized");
  EXPECT_EQ(Embers(), 3);

  // The game opens as it was left.
  Kill();
  Screen::Set({1334, 750});
  Start();
  OpenTheGameWithEmbers();
  EXPECT_EQ(Embers(), 3);
  Look("embers-again");
  Spin("loss");
  EXPECT_EQ(Embers(), 0);
  ExpectTheBalanceOfTheServer();
}
