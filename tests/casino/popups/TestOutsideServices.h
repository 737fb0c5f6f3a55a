#pragma once

#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IFacebookProxy.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"

namespace Vorq::Casino {

// A device on which the player can share things and watch adverts. It notes what was asked for.
class TestOutsideServices : public Object,
                            public virtual IExternalServicesManager,
                            public virtual IShareProxy,
                            public virtual IIntegratedAdsProxy {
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

  void Init() override {}
  void AttemptAutoLogin() override {}
  void GuestLogin(bool) override {}
  void FacebookLogin(bool, bool) override {}
  void FacebookLoginWithPermissions(const std::vector<std::string>&) override {}
  void FacebookLogout() override {}
  bool FacebookLoggedIn() const override { return true; }
  void FacebookRedeemGiftCard() override {}
  void PurchaseProduct(const std::string&, const std::string&) override {}
  void RateApp(int) override {}
  void PushNotificationsInit() override {}
  bool PushNotificationsAllowed() const override { return false; }
  bool PushNotificationsiOSPromptSeen() const override { return false; }
  void PushNotificationsSetBadge(int) override {}
  Ref<IAndroidProxy> AndroidProxy() const override { return {}; }
  Ref<IEmailClientProxy> EmailClientProxy() const override { return {}; }
  Ref<ISmsClientProxy> SmsClientProxy() const override { return {}; }
  Ref<IFacebookProxy> FacebookProxy() const override { return {}; }
  Ref<IPurchaseProxy> PurchaseProxy() const override { return {}; }
};

}  // namespace Vorq::Casino
