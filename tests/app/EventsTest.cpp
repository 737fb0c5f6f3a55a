#include <fmt/format.h>

#include "AppTest.h"
#include "FromJson.h"
#include "casino/events/ClientEvents.h"
#include "casino/events/EventQueueModel.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "integration/INetworkManager.h"
#include "platform/services/local/LocalReviewPrompt.h"

using namespace Vorq::Casino;

namespace {

// Something that the server has the casino tell the player.
class News : public TriggerUnderMaintenanceEvent {
 public:
  News() : TriggerUnderMaintenanceEvent("") {}
  std::string Type() const override { return "News"; }
  float Priority() const override { return priority; }
  void ParseData(const INetworkData& data) override {
    EventData::ParseData(data);
    message = Integration::TextOf(data["message"]);
    priority = Integration::ValueOr(data["priority"], 0.0f);
  }

 private:
  float priority = 0;
};
const ServerEvent<News> news("News");

// The server's events, from their arrival to the popup in front of the player.
class EventsTest : public AppTest {
 protected:
  static void Receive(const std::string& id, const std::string& message, int priority,
                      const std::string& view = "casino_carousel/Popup_UnderMaintenance") {
    const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    gameServer->ServerMessageEvent(FromJson(fmt::format(
        R"({{"command": "News", "type": "EVENT", "requestId": "{}", "passThrough": "{}",
             "data": {{"message": "{}", "priority": {}, "assetId": "{}"}}}})",
        id, id, message, priority, view)));
  }
  // Reads the popup and closes it; empty when there is none.
  std::string Read() {
    if (!player->WaitFor("Popup_UnderMaintenance(Clone)", 2)) return "";
    player->Watch(1);
    const std::string message = player->Find("Message")->Get<Label>()->text;
    player->Tap("Okay");
    player->Watch(1);
    return message;
  }
};

}  // namespace

TEST_F(EventsTest, AreShownOnceAndInTheirOrder) {
  Start();
  EnterTheLobby();
  Receive("1", "now", 4);
  Receive("2", "later", 3);
  Receive("3", "soon", 2);
  Receive("3", "soon", 2);  // the line broke, and the server has said it again
  Receive("4", "never", 1, "casino_nowhere/Popup_News");
  Receive("5", "never", 1, "casino_carousel/Popup_Nothing");
  EXPECT_EQ(Read(), "now");
  EXPECT_EQ(Read(), "soon");
  EXPECT_EQ(Read(), "later");
  EXPECT_EQ(Read(), "");
  const std::string log = TakeLog();
  EXPECT_NE(log.find("There is no view for the event News"), std::string::npos) << log;
  EXPECT_TRUE(player->Tap("Settings")) << "the lobby is the player's again";
}

TEST_F(EventsTest, TheDeviceAsksForARating) {
  Start();
  EnterTheLobby();
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerMessageEvent(
      FromJson(R"({"command": "TriggerRateUsPopup", "type": "EVENT", "requestId": "1", "data": {}})"));
  Receive("2", "later", 50);
  EXPECT_EQ(Read(), "later");
  EXPECT_EQ(Platform::LocalReviewPrompt::InUse().timesShown, 1);
  EXPECT_TRUE(player->Tap("Settings"));
}

TEST_F(EventsTest, ComeAfterTheNoticeThatAFilmHasFailed) {
  Start();
  EnterTheLobby();
  IIntegratedAdsProxy::Instance()->AdFailed();
  ASSERT_TRUE(player->WaitFor("Dialog_Message_IntegratedRewardsAdsFailure(Clone)"));
  Receive("1", "meanwhile", 1);
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Cancel"));
  EXPECT_EQ(Read(), "meanwhile");
}

// The first opens just before the presents do, which hold back the second.
TEST_F(EventsTest, LeaveTheWayIntoAFeatureFree) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  server.DealNext({"pick"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([] { return !State()->SpinActive(); }));
  Receive("1", "before", 1);
  Receive("2", "afterwards", 2);
  EXPECT_EQ(Read(), "before");
  ASSERT_TRUE(player->WaitUntil([&] {
    for (const auto* pick : OpenPicks()) player->Tap(pick->GameObject());
    return player->Find("Popup_UnderMaintenance(Clone)") != nullptr;
  }));
  EXPECT_EQ(Read(), "afterwards");
  ComeHome();
  server.AdWatched("CrashOut");
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Reward(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Close"));
  ExpectTheBalanceOfTheServer();
}
