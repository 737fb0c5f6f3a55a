#include <fmt/format.h>

#include "base/NetworkUtils.h"
#include "casino/hub/HubTest.h"
#include "integration/INetworkManager.h"

// Features in the whole app, from what the server says to the lobby that is the player's again. Pictures are in
// build/road.
class FeaturesTest : public HubTest {
 protected:
  static void Receive(const std::string& type, const std::string& command, const std::string& data) {
    const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    gameServer->ServerMessageEvent(Integration::NetworkUtils::TransformResponseData(fmt::format(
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
