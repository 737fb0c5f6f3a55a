#include "HubTest.h"
#include "casino/model/IAnimationOverlayController.h"

using namespace Vorq::Casino;
using Integration::IGameLayer;

static const IAnimationOverlayController::Types coins = {AnimationOverlayType::CoinStream};

// Coins that fly to the balance, whatever happens meanwhile.
class CoinStreamTest : public HubTest {
 protected:
  CoinStreamTest() { OpenTheGame(); }

  static auto Overlay() { return IAnimationOverlayController::Instance(); }
  void Win() {
    Spin("line");
    ASSERT_TRUE(player->WaitUntil([] { return Overlay()->IsAnimationPlaying(coins); }, 5));
    player->Watch(0.3f);
  }
  void ExpectAllToArrive() {
    ASSERT_TRUE(player->WaitUntil([] { return !Overlay()->IsAnimationPlaying(coins); }, 10));
    ExpectRightBalance();
  }
};

TEST_F(CoinStreamTest, TheBalanceCountsWhileCoinsFly) {
  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([] { return Overlay()->IsAnimationPlaying(coins); }));
  EXPECT_EQ(TextOf("Coins"), "99,800") << "no coin has arrived";
  player->Watch(0.4f);
  Look("hub-coins fly");
  ExpectAllToArrive();
}

TEST_F(CoinStreamTest, OutlivesItsGame) {
  Win();
  server.EndSessions("ForcedToLobby");
  ASSERT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }));
  EXPECT_TRUE(Overlay()->IsAnimationPlaying(coins));
  ExpectAllToArrive();
  TakeLog();
}

TEST_F(CoinStreamTest, GivesWayToTheNextSpin) {
  Win();
  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  AwaitTheEndOfTheSpin();
  ExpectAllToArrive();
}
