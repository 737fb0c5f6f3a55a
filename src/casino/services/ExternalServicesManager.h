#pragma once

#include "IExternalServicesManager.h"
#include "integration/IServerProxy.h"
#include "network/requests/login/LoginParameters.h"
#include "platform/services/Attribution.h"
#include "proxies/AndroidProxy.h"
#include "proxies/EmailClientProxy.h"
#include "proxies/FacebookProxy.h"
#include "proxies/FirebaseProxy.h"
#include "proxies/IntegratedAdsProxy.h"
#include "proxies/MobilePurchaseProxy.h"
#include "proxies/PushNotificationProxy.h"
#include "proxies/SmsClientProxy.h"

namespace Vorq::Casino {

// Where the app meets the outside services. Players sign in here, and what they buy passes through. A service that does
// not answer holds nobody up.
class ExternalServicesManager : public Component, public virtual IExternalServicesManager {
 public:
  // ExternalServicesManager.cpp: start, and what server and services say

  void Init() override;
  void RateApp(int rating) override;

  void AllowPushNotifications() override { push->Allow(); }
  bool PushNotificationsAllowed() const override { return push && push->AreNotificationsAllowed(); }
  bool MayOfferPushNotifications() const override { return push && push->MayBeOffered(); }
  bool PushNotificationsiOSPromptSeen() const override { return push && push->HasiOSPromptBeenSeen(); }
  void PushNotificationsSetBadge(int count) override { push->PushNotificationsSetBadge(count); }

  Ref<IAndroidProxy> AndroidProxy() const override { return review; }
  Ref<IEmailClientProxy> EmailClientProxy() const override { return email; }
  Ref<ISmsClientProxy> SmsClientProxy() const override { return sms; }
  Ref<IFacebookProxy> FacebookProxy() const override { return facebook; }
  Ref<IIntegratedAdsProxy> IntegratedAdsProxy() const override { return ads; }
  Ref<IPurchaseProxy> PurchaseProxy() const override { return store; }
  Ref<IShareProxy> ShareProxy() const override { return facebook; }

  // Logins.cpp: the ways to sign in

  void AttemptAutoLogin() override;
  void GuestLogin(bool trackDeferredDeepLink) override;
  void FacebookLogin(bool updatePermissions, bool trackDeferredDeepLink) override;
  void FacebookLoginWithPermissions(const std::vector<std::string>& permissions) override;
  void FacebookLogout() override { facebook->Logout(); }
  bool FacebookLoggedIn() const override { return facebook && facebook->LoggedIn(); }

  // PurchaseRoad.cpp: from the wish to the goods

  void PurchaseProduct(const std::string& id, const std::string& storeId) override;
  void FacebookRedeemGiftCard() override { facebook->RedeemGiftCard(); }

 private:
  // ExternalServicesManager.cpp
  void ListenToServer();
  void StartAttribution();
  void StartFacebook();
  Routine StartFacebookLater();
  void StartPush();
  void ServerMessageHandler(const INetworkData& message);
  void ServerErrorHandler(const INetworkData& message);
  void ServerDisconnectedHandler() { loggedIn = false; }
  void ConversionDataHandler(const std::string& data);
  void ReportAttributionTime() const;
  void ReportInstallReferrer();

  // The link with which the app was opened, or what the notification carries. It goes to the server once.
  void TakePayload();
  // In its place goes what led to the installation, if that is known.
  void TakeCampaign();
  void SendDeepLink();
  void ClearDeepLink();

  void AccessTokenReceivedHandler(const std::string& token);
  void NotificationClickedHandler();
  void StateChangeSubmittedHandler(bool enabled);
  void ContentSharedHandler(const std::string& url) { analytics->SendShareEvent(url); }
  void GiftsSentHandler(const std::string& requestId, const std::vector<std::string>& ids);
  void HelpRequestsSentHandler(const std::string& requestId, const std::vector<std::string>& ids);
  void InvitesSentHandler(const std::string& requestId, const std::vector<std::string>& ids);
  void AdFailedHandler() { AdFailedEvent(); }

  // Logins.cpp
  Routine LogInAgain();
  Integration::InstallDetails InstallDetails();
  void FacebookLoggedInHandler();
  void ConnectWithFacebook();
  bool IsSigningIn() const;
  void FacebookLoggedOutHandler();
  void FacebookLoginFailedHandler() { FacebookLoginFailedEvent(); }
  void LoginAnswered(const std::string& command, const INetworkData& data);

  // PurchaseRoad.cpp
  void StartStore();
  void PurchaseProcessedHandler(const std::string& productId, const std::string& receipt);
  void PurchaseFailedHandler(const std::string& productId, const std::string& storeId, const std::string& error);
  struct Receipt {
    std::string productId, text, payer;
  };
  void SendReceipt(const Receipt& receipt);
  void SendHeldReceipts();
  void PurchaseAnswered(const std::string& command, const INetworkData& data);

  Ref<Integration::IServerProxy> gameServer;
  bool loggedIn = false;  // on this connection

  std::unique_ptr<Platform::Attribution> attribution;
  double attributionStart = 0;
  std::optional<int> unreportedAttributionTime;  // seconds that the service took to answer
  std::string advertisingId;
  std::string conversionData;  // what led to the installation, until a login takes it along
  std::string deeplinkData;    // with which the app was opened, until the server has it
  std::string linkInLogin;     // which the last login has taken along

  Ref<Casino::FacebookProxy> facebook;
  double facebookStart = 0;
  bool facebookConnecting = false;  // the server has still to answer a login with it
  bool sendDeferredDeepLink = false;

  Ref<Casino::PushNotificationProxy> push;
  Ref<Casino::IntegratedAdsProxy> ads;
  Owned<FirebaseProxy> analytics;
  Owned<Casino::AndroidProxy> review;
  Owned<Casino::EmailClientProxy> email;
  Owned<Casino::SmsClientProxy> sms;
  Owned<MobilePurchaseProxy> store;
  std::vector<Receipt> heldReceipts;            // until their payers are signed in
  std::map<std::string, Receipt> sentReceipts;  // by their requests
  RoutineHandle autoLogin;
};

}  // namespace Vorq::Casino
