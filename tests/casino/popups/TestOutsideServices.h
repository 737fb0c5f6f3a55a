#pragma once

#include "casino/services/IdleServices.h"
#include "casino/services/proxies/IFacebookProxy.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"

namespace Vorq::Casino {

// A device on which the player can share things and watch adverts. It notes what was asked for.
class TestOutsideServices : public IdleServices, public virtual IShareProxy, public virtual IIntegratedAdsProxy {
 public:
  bool ShareEnabled() const override { return true; }
  void ShareContent(const std::string& contentUrl) override { diary += "share " + contentUrl + "\n"; }

  bool CheckAvailability(AdType) const override { return hasAdverts; }
  int GetAdRewardAmount(AdType) const override { return 2500; }
  void ShowRewardAd(AdType adType, const std::map<std::string, std::string>& extraParams) override {
    diary += "watch " + std::string(NameOf(adType));
    for (const auto& [name, value] : extraParams) diary += " " + name + "=" + value;
    diary += "\n";
  }

  Ref<IShareProxy> ShareProxy() const override { return const_cast<TestOutsideServices*>(this); }
  Ref<IIntegratedAdsProxy> IntegratedAdsProxy() const override { return const_cast<TestOutsideServices*>(this); }

  static inline bool hasAdverts = true;
  static inline std::string diary;

 private:
  bool PersonalizationOptOut() const override { return false; }
  void SetAdvertiserTracking(bool) override {}
  bool CheckLocalAvailability(AdType) const override { return hasAdverts; }
  bool IsPlaying() const override { return false; }
  bool CheckReplayAvailability() const override { return false; }
  void ReplayRewardAd() override {}
  bool FacebookLoggedIn() const override { return true; }
};

}  // namespace Vorq::Casino
