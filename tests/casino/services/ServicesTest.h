#pragma once

#include "casino/services/ExternalServicesManager.h"
#include "games/core/GameTest.h"
#include "platform/services/local/LocalSocialNetwork.h"
#include "platform/storage/Settings.h"

namespace Vorq::Casino {

// The outside services of a device, between a player and a game server that the test plays.
class ServicesTest : public Games::Shared::GameTest {
 protected:
  ServicesTest() {
    Integration::IFacebookSession::Use<FacebookProxy>();
    IExternalServicesManager::Use<ExternalServicesManager>();
    Services().Init();
    Frames(3, 1);  // the social network takes two seconds
    Server().TakeRequests();
  }
  static IExternalServicesManager& Services() { return *IExternalServicesManager::Instance(); }

  // The server knows the player. More may stand in its answer: R"("flags": {...}, )"
  void LogIn(const std::string& more = "", const std::string& way = "guest") {
    Server().Send(R"({"command": "account/login/)" + way + R"(", "data": {)" + more +
                  R"("appToken": "t", "player": {"accountId": "7", "smsReferralLink": "https://a.b/c?d=e"}}})");
    Frames(1);
    Server().TakeRequests();
  }
  // The last request of that command.
  Integration::INetworkData Asked(const std::string& command) {
    Integration::INetworkData found;
    for (const auto& request : Server().requests) {
      if (request["command"].GetStringData() == command) found = request["params"];
    }
    return found;
  }
};

}  // namespace Vorq::Casino
