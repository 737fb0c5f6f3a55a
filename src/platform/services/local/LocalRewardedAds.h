#pragma once

#include <optional>
#include <set>

#include "StandIn.h"
#include "platform/services/RewardedAds.h"

namespace Platform {

// Has films of two seconds in which nothing is to be seen.
class LocalRewardedAds final : public RewardedAds, public StandIn<LocalRewardedAds> {
 public:
  // The game server pays for a film only when somebody tells it. An app with a server of its own does so here.
  static inline std::function<void(const std::string& placement, const std::map<std::string, std::string>& parameters)>
      tellServer;

  void SetMetaData(const std::string& key, const std::string& value) override { metaData[key] = value; }
  void Start(const std::string&) override { SetReady(standInsServe); }
  void SetUser(const std::string& accountId) override { user = accountId; }
  void SetConsent(bool given) override { hasConsent = given; }
  bool IsReady() const override { return isReady; }
  bool IsCapped(const std::string& placement) const override { return capped.contains(placement); }
  void SetServerParameters(const std::map<std::string, std::string>& parameters) override {
    serverParameters = parameters;
  }
  void Show(const std::string& placement) override;
  void SetAppPaused(bool) override {}

  void SetReady(bool ready);
  std::optional<int> failure;  // the code with which the next films fail
  std::set<std::string> capped;

  std::map<std::string, std::string> metaData, serverParameters;
  std::string user;
  bool hasConsent = false;

 private:
  bool isReady = false;
};

}  // namespace Platform
