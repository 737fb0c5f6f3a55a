#include "HubTest.h"
#include "casino/events/ClientEvents.h"

using namespace Vorq::Casino;
using Integration::CabinetInterface::ICabinetManager;

// A spin that must not start, or not yet.
class SpinGateTest : public HubTest {
 protected:
  SpinGateTest() { OpenTheGame(); }
};

// At the maximum bet two buttons spin. Two fingers leave them in the same frame.
TEST_F(SpinGateTest, ASpinAskedForTwiceIsPlayedOnce) {
  while (!ICabinetManager::Instance()->GetCurrentDashConfiguration().IsMaxBet) ASSERT_TRUE(player->Tap("MaxBet"));
  player->Watch(1);
  bet = ICabinetManager::Instance()->GetCurrentTotalWager();
  server.DealNext({"loss", "loss"});
  TapBoth("Spin", "MaxBet");
  ASSERT_TRUE(State()->SpinActive());
  AwaitTheEndOfTheSpin();
  player->Watch(1);
  EXPECT_EQ(server.Coins(), 100'000 - bet);
  ExpectPlayable();
}

TEST_F(SpinGateTest, ASpinWaitsUntilAPopupHasBeenSeen) {
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
      MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
  player->Frame();
  player->Tap("Spin");
  player->Watch(1);
  Look("hub-popup in game");
  EXPECT_EQ(server.Coins(), 100'000) << "no spin behind a popup";
  ASSERT_TRUE(player->Tap("Okay"));
  player->Watch(1);
  ExpectPlayable();
}

TEST_F(SpinGateTest, NoSpinIsLostWhileTheLineIsDown) {
  server.DropConnections();
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::Reconnecting; }, 2));
  ICabinetManager::Instance()->StartSpinEvent();
  EXPECT_FALSE(State()->SpinActive());
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  player->Watch(1);
  EXPECT_EQ(server.Coins(), 100'000);
  ExpectPlayable();
  TakeLog();
}
