/*
 * Checks the JSON that analytics events hand to the game server. TestNetwork takes the place of
 * the network and keeps what was asked in gameServer.requests. A test sends an event, either
 * through a component on the stage or through a static call of AnalyticsManager, and Told() gives
 * the newest request back as text. Apart from one search for a single key, these texts are
 * compared whole, so the order of the keys and the written nulls count too.
 */
#include "TestGameServer.h"
#include "WorldTest.h"
#include "network/analytics/AnalyticsManager.h"
#include "network/analytics/ClickAnalytic.h"
#include "network/analytics/CloseAnalytic.h"
#include "network/analytics/OpenAnalytic.h"

using namespace Integration;

namespace {

class AnalyticsManagerTest : public WorldTest {
 protected:
  AnalyticsManagerTest() { INetworkManager::Use<TestNetwork>(); }

  // What the server was told last.
  static std::string Told() {
    // Something must have been sent before, since back() needs a list that isn't empty. Just the
    // params are returned, so the command is not checked here.
    const INetworkData request = INetworkManager::Instance().As<TestNetwork>()->gameServer.requests.back();
    return NetworkUtils::TransformRequestData(request["params"]);
  }
};

}  // namespace

TEST_F(AnalyticsManagerTest, ViewsTellWhenTheyOpenAndClose) {
  stage.Load(R"({ "components": [ { "Integration.OpenAnalytic": { "uniqueId": "shop" } },
    { "Integration.CloseAnalytic": { "uniqueId": "shop" } }, { "Integration.ClickAnalytic": { "uniqueId": "buy" } } ] })");
  stage.Get<OpenAnalytic>()->parameters.Auto = true;
  stage.Get<OpenAnalytic>()->Send();
  EXPECT_EQ(Told(), R"({"event_type":"user_interface","event_name":"ui_opened","event_params":{"ui_id":"shop",)"
                    R"("scene":"lobby","auto_open":true,"description":null,"value":null}})");

  CloseAnalytic& close = *stage.Get<CloseAnalytic>();
  close.parameters.ExitCondition = AnalyticsManager::UIExitCondition::CloseButton;
  close.Send();
  EXPECT_EQ(Told(), R"({"event_type":"user_interface","event_name":"ui_closed","event_params":{"ui_id":"shop",)"
                    R"("scene":"lobby","exit_condition":"closed","description":null,"value":null}})");
  // The exit condition holds for one Send. Sent again without a new one, the same component writes
  // null instead of repeating "closed".
  close.Send();
  EXPECT_NE(Told().find(R"("exit_condition":null)"), std::string::npos);

  // The value is text, so 7 arrives in quotes. In a click it also stands before the description,
  // while opening and closing write it after.
  stage.Get<ClickAnalytic>()->parameters.Value = "7";
  stage.Get<ClickAnalytic>()->Send();
  EXPECT_EQ(Told(), R"({"event_type":"user_interface","event_name":"ui_clicked","event_params":{"ui_id":"buy",)"
                    R"("scene":"lobby","value":"7","description":null}})");
}

TEST_F(AnalyticsManagerTest, TellsOfLoadingAndLogins) {
  // What is missing is still written: a login without a startup token has null there, and a player
  // without attributes has an empty object. The percent is a number, without quotes.
  const std::pair<std::function<void()>, const char*> cases[] = {
      {[] { AnalyticsManager::SendLoadIntervalEvent("assets", 3); },
       R"({"event_type":"loading","event_name":"load_interval","event_params":{"type":"assets","percent":3}})"},
      {[] { AnalyticsManager::SendGameLoadedEvent("Game"); },
       R"({"event_type":"loading","event_name":"scene_loaded","event_params":{"scene":"slot_game","content_id":"Game"}})"},
      {[] { AnalyticsManager::SendFileDownloadStalledEvent("https://a/b"); },
       R"({"event_type":"loading","event_name":"file_download_stalled","event_params":{"file_url":"https://a/b"}})"},
      {[] { AnalyticsManager::SendExternalLoginResultFacebook(false, "User cancelled"); },
       R"({"event_type":"external_login_result","event_name":"login_facebook","event_params":{"startupToken":null,)"
       R"("success":false,"message":"User cancelled"}})"},
      {[] { AnalyticsManager::SendPlayerAttribute({}); },
       R"({"event_type":"player_attribute","event_name":"player_attribute","event_params":{}})"}};
  for (const auto& [send, told] : cases) {
    // Each event is compared before the next one goes out, because Told() sees only the newest.
    send();
    EXPECT_EQ(Told(), told);
  }
}

TEST_F(AnalyticsManagerTest, WritesNamesItsOwnWay) {
  // An underscore goes before a capital that follows a small letter or a digit, so "Tab2Collect"
  // becomes "tab2_collect". Capitals in a row are not parted: "VIPRewards" gives "viprewards". A
  // name already in this form stays as it is.
  const std::pair<const char*, const char*> names[] = {{"SendGifts", "send_gifts"},
                                                       {"Tab2Collect", "tab2_collect"},
                                                       {"VIPRewards", "viprewards"},
                                                       {"send_gifts", "send_gifts"},
                                                       {"ALL", "all"}};
  for (const auto& [name, written] : names) EXPECT_EQ(AnalyticsManager::FormatNameString(name), written);
}
