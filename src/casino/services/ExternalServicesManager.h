#pragma once

#include "IExternalServicesManager.h"
#include "base/INetworkData.h"
#include "network/requests/login/LoginParameters.h"
#include "platform/services/Attribution.h"
#include "platform/services/PushNotifications.h"
#include "platform/services/ReviewPrompt.h"
#include "platform/services/SocialNetwork.h"

namespace Vorq::Casino {

using Integration::INetworkData;

// Where the app meets the outside services, and where players sign in. A service that does not answer holds nobody up.
class ExternalServicesManager : public Component, public virtual IExternalServicesManager {
 public:
  void Init() override;

  void AttemptAutoLogin() override;
  void GuestLogin(bool trackDeferredDeepLink) override;
  void FacebookLogin(bool updatePermissions, bool trackDeferredDeepLink) override;
  void FacebookLoginWithPermissions(const std::vector<std::string>& permissions) override;
  void FacebookLogout() override;
  bool FacebookLoggedIn() const override { return socialNetwork && socialNetwork->IsLoggedIn(); }
  void FacebookRedeemGiftCard() override {}

  void PurchaseProduct(const std::string& id, const std::string& storeId) override;
  void RateApp(int rating) override;

  void PushNotificationsInit() override { pushNotifications->Start(); }
  bool PushNotificationsAllowed() const override { return pushNotifications && pushNotifications->AreAllowed(); }
  bool PushNotificationsiOSPromptSeen() const override { return false; }
  void PushNotificationsSetBadge(int count) override { pushNotifications->SetBadge(count); }

  Ref<IAndroidProxy> AndroidProxy() const override { return {}; }
  Ref<IEmailClientProxy> EmailClientProxy() const override { return {}; }
  Ref<ISmsClientProxy> SmsClientProxy() const override { return {}; }
  Ref<IFacebookProxy> FacebookProxy() const override { return {}; }
  Ref<IIntegratedAdsProxy> IntegratedAdsProxy() const override { return {}; }
  Ref<IPurchaseProxy> PurchaseProxy() const override { return {}; }
  Ref<IShareProxy> ShareProxy() const override { return {}; }

 private:
  Routine LogInAgain();
  Routine LogInAsGuest(bool trackDeferredDeepLink);
  Integration::InstallDetails InstallDetails() const;
  void ServerMessageHandler(const INetworkData& message);
  void SocialLoginFinished(const Platform::SocialNetwork::LoginResult& result);

  std::unique_ptr<Platform::Attribution> attribution;
  std::unique_ptr<Platform::SocialNetwork> socialNetwork;
  std::unique_ptr<Platform::PushNotifications> pushNotifications;
  std::string advertisingId, conversionData;
  std::string deeplinkData;  // with which the app was opened, until the server has it
};

}  // namespace Vorq::Casino
