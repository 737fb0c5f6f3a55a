#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino {

class IAndroidProxy;
class IEmailClientProxy;
class IFacebookProxy;
class IIntegratedAdsProxy;
class IPurchaseProxy;
class IShareProxy;
class ISmsClientProxy;

// The outside services, and the ways to sign in: the device's stored session, as a guest, or through a social network.
class IExternalServicesManager : public Single<IExternalServicesManager> {
 public:
  virtual ~IExternalServicesManager() = default;

  virtual void Init() = 0;

  // Signs in with what is known from last time, and tells whether there was anything.
  virtual void AttemptAutoLogin() = 0;
  // With trackDeferredDeepLink the link goes along through which the player came to install the app.
  virtual void GuestLogin(bool trackDeferredDeepLink) = 0;
  virtual void FacebookLogin(bool updatePermissions, bool trackDeferredDeepLink) = 0;
  virtual void FacebookLoginWithPermissions(const std::vector<std::string>& permissions) = 0;
  virtual void FacebookLogout() = 0;
  virtual bool FacebookLoggedIn() const = 0;
  virtual void FacebookRedeemGiftCard() = 0;

  virtual void PurchaseProduct(const std::string& id, const std::string& storeId) = 0;
  virtual void RateApp(int rating) = 0;

  virtual void AllowPushNotifications() = 0;  // the player wishes for them
  virtual bool PushNotificationsAllowed() const = 0;
  virtual bool MayOfferPushNotifications() const = 0;  // not where the device has none, or the player has them already
  virtual bool PushNotificationsiOSPromptSeen() const = 0;
  virtual void PushNotificationsSetBadge(int count) = 0;

  virtual Ref<IAndroidProxy> AndroidProxy() const = 0;
  virtual Ref<IEmailClientProxy> EmailClientProxy() const = 0;
  virtual Ref<ISmsClientProxy> SmsClientProxy() const = 0;
  virtual Ref<IFacebookProxy> FacebookProxy() const = 0;
  virtual Ref<IIntegratedAdsProxy> IntegratedAdsProxy() const = 0;
  virtual Ref<IPurchaseProxy> PurchaseProxy() const = 0;
  virtual Ref<IShareProxy> ShareProxy() const = 0;

  Event<bool> AutoLoginAttemptedEvent;  // whether a login is on its way
  Event<> FacebookLoggedInEvent;
  Event<> FacebookLoggedOutEvent;
  Event<> FacebookLoginFailedEvent;
  Event<const std::string&, const std::string&> PurchaseNotProcessedEvent;  // the product, and what was wrong
  Event<> AdFailedEvent;                                                    // a rewarded advert could not be shown
};

}  // namespace Vorq::Casino
