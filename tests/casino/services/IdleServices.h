#pragma once

#include "casino/services/IExternalServicesManager.h"

namespace Vorq::Casino {

// Outside services that do nothing. A test overrides those it is about.
class IdleServices : public Object, public virtual IExternalServicesManager {
 public:
  void Init() override {}
  void AttemptAutoLogin() override {}
  void GuestLogin(bool) override {}
  void FacebookLogin(bool, bool) override {}
  void FacebookLoginWithPermissions(const std::vector<std::string>&) override {}
  void FacebookLogout() override {}
  bool FacebookLoggedIn() const override { return false; }
  void FacebookRedeemGiftCard() override {}
  void PurchaseProduct(const std::string&, const std::string&) override {}
  void RateApp(int) override {}
  void AllowPushNotifications() override {}
  bool PushNotificationsAllowed() const override { return false; }
  bool MayOfferPushNotifications() const override { return false; }
  bool PushNotificationsiOSPromptSeen() const override { return false; }
  void PushNotificationsSetBadge(int) override {}
  Ref<IAndroidProxy> AndroidProxy() const override { return {}; }
  Ref<IEmailClientProxy> EmailClientProxy() const override { return {}; }
  Ref<ISmsClientProxy> SmsClientProxy() const override { return {}; }
  Ref<IFacebookProxy> FacebookProxy() const override { return {}; }
  Ref<IIntegratedAdsProxy> IntegratedAdsProxy() const override { return {}; }
  Ref<IPurchaseProxy> PurchaseProxy() const override { return {}; }
  Ref<IShareProxy> ShareProxy() const override { return {}; }
};

}  // namespace Vorq::Casino
