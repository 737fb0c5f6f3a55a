#include <fmt/format.h>

#include "FromJson.h"
#include "casino/events/ClientEvents.h"
#include "casino/hub/HubTest.h"
#include "casino/popups/PopupCTAComponent.h"
#include "integration/INetworkManager.h"

// Features in the whole app, from what the server says to the lobby that is the player's again. Pictures are in
// build/road.
class FeaturesTest : public HubTest {
 protected:
  static void Receive(const std::string& type, const std::string& command, const std::string& data) {
    const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    gameServer->ServerMessageEvent(FromJson(fmt::format(
        R"({{"type": "{}", "command": "{}", "requestId": "{}", "data": {}}})", type, command, command, data)));
  }
};

TEST_F(FeaturesTest, SayWhyAPromoLinkBringsNothing) {
  using enum Vorq::Casino::DialogType;
  for (const auto& [reason, dialog] : {std::pair{"AlreadyClaimed", PromoLinkClaimed}, {"Expired", PromoLinkExpired}}) {
    Receive("EVENT", "PromoLinkError", fmt::format(R"({{"type": "{}"}})", reason));
    player->Watch(1);
    EXPECT_EQ(Dialog(), dialog);
    ASSERT_TRUE(player->Tap("Accept"));
    player->Watch(1);
  }
  EXPECT_TRUE(player->Tap("Settings"));
}

TEST_F(FeaturesTest, CountTheSpinsUntilTheMysteryBonus) {
  Look("mystery-bonus-lobby");
  Receive("NOTIFICATION", "DailyBonusMysteryHit", "{}");
  ASSERT_TRUE(player->WaitFor("Toast_Daily_MysteryBonusAchieved(Clone)"));
  player->Watch(1);
  Look("mystery-bonus-toast");
  player->Watch(4);  // until it has gone by itself
  const auto progress = [&](int spins) {
    Receive(
        "UPDATE", "MysteryBonusUpdate",
        fmt::format(R"({{"daysMultiplier": 2, "nextDayMultiplier": 3, "spinTarget": 20, "spinCount": {}}})", spins));
    player->Watch(0.5f);
    Look("mystery-bonus-" + std::to_string(spins) + "-footer");
    ASSERT_TRUE(player->Tap("Footer_MysteryBonus(Clone)"));
    ASSERT_TRUE(player->WaitFor("Popup_DailyMysteryPrize(Clone)"));
    player->Watch(1);
    Look("mystery-bonus-" + std::to_string(spins));
  };
  EXPECT_TRUE(player->Find("Footer_MysteryBonus(Clone)/Badge"));
  progress(7);
  EXPECT_EQ(TextOf("Active"), "Spin 20 times for tomorrow's bonus!");
  EXPECT_EQ(TextOf("Progress"), "7/20");
  EXPECT_FALSE(player->Find("Waiting"));
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);
  Receive("NOTIFICATION", "DailyBonusMysteryHit",
          R"({"id": "m", "type": "MysteryBonus", "coins": 2000, "collectTime": 0, "expiryTime": 9999999999999})");
  player->Watch(5);
  progress(25);
  EXPECT_TRUE(player->Find("Waiting")) << "among his gifts, from another day";
  EXPECT_EQ(TextOf("Complete"), "Your bonus will be ready tomorrow.\nSpin tomorrow, too, for a 3x bonus!");
  EXPECT_EQ(TextOf("Progress"), "20/20");
  ASSERT_TRUE(player->Tap("Gifts"));
  EXPECT_TRUE(player->WaitFor("Popup_Gifting(Clone)"));
}

TEST_F(FeaturesTest, BringThePlayerWhereALinkLeads) {
  Receive("EVENT", "DeeplinkIntoLocation", R"({"action": "LaunchBingo"})");
  EXPECT_FALSE(player->WaitFor("Popup_Bingo(Clone)", 3)) << "its button would not open it either";
  Receive("EVENT", "DeeplinkIntoLocation", R"({"action": "LaunchGame", "machineId": "FromTheFuture"})");
  player->Watch(1);
  EXPECT_TRUE(player->Tap("Settings")) << "what is not there holds nobody up";
  player->Watch(1);
  player->Tap("Settings");
  Receive("EVENT", "DeeplinkIntoLocation", R"({"action": "OpenCoinStore"})");
  ASSERT_TRUE(player->WaitFor("Store_Default(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);
  Receive("EVENT", "DeeplinkIntoLocation", R"({"action": "LaunchGame", "machineId": "IvrKss_5R"})");
  EXPECT_TRUE(player->WaitUntil([] { return InGame(); }));
}
