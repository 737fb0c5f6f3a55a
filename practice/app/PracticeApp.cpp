#include "PracticeApp.h"

#include "base/AppSettings.h"
#include "platform/services/local/LocalRewardedAds.h"
#include "platform/services/local/LocalSocialNetwork.h"

namespace Practice {

PracticeApp::PracticeApp(const Options& options, std::uint64_t luck) : CasinoApp(options) {
  if (!options.gameServer.empty()) return;
  server.emplace(options.practice, luck);
  Integration::AppSettings::deployment.GameServer = server->Url();
  // A real advert service tells a real server.
  Platform::LocalRewardedAds::tellServer = [this](const std::string& placement, const auto& parameters) {
    std::string item;
    for (const char* const name : {"machineId", "giftId"}) {
      if (parameters.contains(name)) item = parameters.at(name);
    }
    server->AdWatched(placement, item);
  };
  server->ReadLetters([this](const std::string& to, const std::string& text) {
    Tell("Practice message to " + to, text, [this, text] { server->FollowLink(text); });
  });
  Platform::LocalSocialNetwork::hasFriends = true;
}

}  // namespace Practice
