#include "HubTest.h"
#include "casino/model/IAnimationOverlayController.h"
#include "integration/casino/ICasinoManager.h"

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
}

TEST_F(CoinStreamTest, GivesWayToTheNextSpin) {
  Win();
  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  AwaitTheEndOfTheSpin();
  ExpectAllToArrive();
}

// A popup that opens meanwhile keeps its own until the player collects them.
TEST_F(CoinStreamTest, BringsNoPrizeAheadOfItsButton) {
  server.DealNext({"small win"});
  ASSERT_TRUE(player->Tap("Spin"));
  server.Give("Coins", 5000);
  Hear(R"({"type": "EVENT", "command": "TriggerPromoSpinToWinRewardPopup", "requestId": "1",
           "data": {"assetId": "casino_offers/Popup_SpinToWin_Reward", "winCount": 1, "spinReward": 5000}})");
  ASSERT_TRUE(player->WaitFor("Popup_SpinToWin_Reward(Clone)"));
  player->Watch(3);
  EXPECT_EQ(Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")), server.Coins() - 5000);
  ASSERT_TRUE(player->Tap("Popup_SpinToWin_Reward(Clone)/Button"));
  ExpectAllToArrive();
}

// A bonus has counted them, and is praised.
TEST_F(CoinStreamTest, NoneFlyThatAreInTheBalanceAlready) {
  Hear(R"({"type": "EVENT", "command": "BigWinEvent", "requestId": "1",
           "data": {"type": "GreatWinEvent", "amountWon": 5000, "isCounted": true}})");
  ASSERT_TRUE(player->WaitFor("WinEvent_GreatWin(Clone)/CollectWin"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("WinEvent_GreatWin(Clone)/CollectWin"));
  EXPECT_FALSE(player->WaitUntil([] { return Overlay()->IsAnimationPlaying(coins); }, 2));
  ExpectPlayable();
}

// A feature begins when they have arrived.
TEST_F(CoinStreamTest, GamesHearOfCoinsThatFlyElsewhere) {
  const auto casino = Integration::ICasinoManager::Instance();
  int arrived = 0;
  casino->CoinStreamEndPointReachedEvent.Add({&world->Root(), [&] { ++arrived; }});
  const Rect place{{0, 0}, {10, 10}};
  Overlay()->CreateAndPlayStreamAnimation(AnimationOverlayType::CoinStream,
                                          {.EmissionDuration = 1, .StartBounds = place, .EndBounds = place});
  EXPECT_TRUE(casino->CoinStreamActive());
  EXPECT_TRUE(player->WaitUntil([&] { return arrived == 1; }, 10));
  EXPECT_FALSE(casino->CoinStreamActive());
}
