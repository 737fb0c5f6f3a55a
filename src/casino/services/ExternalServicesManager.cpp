#include "ExternalServicesManager.h"

#include "base/AppSettings.h"
#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "base/commands/offers/Store.h"
#include "integration/INetworkManager.h"
#include "network/analytics/AnalyticsManager.h"
#include "network/requests/account/RateAppRequest.h"
#include "network/requests/account/SubmitAppLinkURL.h"
#include "network/requests/account/SubmitNotificationsAccessToken.h"
#include "network/requests/account/SubmitNotificationsState.h"
#include "network/requests/gifts/AskForHelpRequest.h"
#include "network/requests/gifts/SendGiftsRequest.h"
#include "network/requests/gifts/SendInvitesRequest.h"
#include "platform/storage/Settings.h"

// Start, and what the game server and the outside services say.
namespace Vorq::Casino {

using namespace Integration;
using Platform::Settings;

static const Registered<ExternalServicesManager> registeredExternalServicesManager;

// In which the attribution service may tell with which link the app was opened, so that the login takes it along.
static constexpr double timeForAttribution = 2;

void ExternalServicesManager::Init() {
  if (gameServer) return;
  const std::string token = Settings::GetText("PreviousSessionToken");
  if (!token.empty()) ServerRequest::SetAppToken(token);
  ListenToServer();
  review = Make<Casino::AndroidProxy>();
  email = Make<Casino::EmailClientProxy>();
  sms = Make<Casino::SmsClientProxy>();
  StartAttribution();
  StartFacebook();
  analytics = Make<FirebaseProxy>();
  analytics->Init();
  StartStore();
  ads = &Owner().Add<Casino::IntegratedAdsProxy>();
  ads->AdFailed.Add(this, &ExternalServicesManager::AdFailedHandler);
  ads->Init();
  StartPush();
}

void ExternalServicesManager::ListenToServer() {
  gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  gameServer->ServerMessageEvent.Add(this, &ExternalServicesManager::ServerMessageHandler);
  gameServer->ServerErrorEvent.Add(this, &ExternalServicesManager::ServerErrorHandler);
  gameServer->ServerDisconnectedEvent.Add(this, &ExternalServicesManager::ServerDisconnectedHandler);
}

void ExternalServicesManager::ServerMessageHandler(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  const bool isSignIn = IsLogin(command) || command == ServerCommands::AuthenticateUser;
  // What comes before may name the next player already, and not that the last one's account has become part of his.
  if (const std::string account = isSignIn ? TextOf(data["player"]["accountId"]) : ""; !account.empty()) {
    store->SetAccount(account, TextOf(data["showDialog"]) == "accountMerge");
    facebook->SetAccount(account);
  }
  if (IsLogin(command)) {
    LoginAnswered(command, data);
  } else if (command == ServerCommands::AuthenticateUser) {
    loggedIn = true;
    SendHeldReceipts();  // with the network he may become somebody else
    // The line often breaks while the player is on the network's page.
    if (facebookConnecting) ConnectWithFacebook();
    TakePayload();
    SendDeepLink();
  } else if (command == ServerCommands::AppLinkURL) {
    ClearDeepLink();
  } else {
    PurchaseAnswered(command, data);
  }
  analytics->UpdateData(message);
  ads->UpdateData(message);
}

void ExternalServicesManager::ServerErrorHandler(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  if (IsLogin(command)) SendHeldReceipts();  // he is still the one that he was
  if (command == ServerCommands::LoginFacebook) {
    facebook->Logout();
  } else if (command == ServerCommands::ValidatePurchaseReceipt) {
    // It cannot look at it now, and is asked again when the player comes back.
    if (auto refused = sentReceipts.extract(TextOf(message["requestId"]))) heldReceipts.push_back(refused.mapped());
    PurchaseNotProcessedEvent("", TextOf(message["data"]["error"]));
  }
}

// How the player came here

void ExternalServicesManager::StartAttribution() {
  attribution = Platform::Attribution::Make();
  attribution->onConversionData = [this](const std::string& data) { ConversionDataHandler(data); };
  attribution->onAppOpened = [this](const std::string& data) {
    deeplinkData = data;
    SendDeepLink();
    facebook->Init();
  };
  attributionStart = Clock::RealNow();
  attribution->Start(AppSettings::deployment.AppsFlyerKey, AppSettings::AppId());
  attribution->AskAdvertisingId([this](const std::string& id) { advertisingId = id; });
}

void ExternalServicesManager::ConversionDataHandler(const std::string& data) {
  conversionData = data;
  unreportedAttributionTime = static_cast<int>(Clock::RealNow() - attributionStart);
  if (!loggedIn) return;
  ReportAttributionTime();
  unreportedAttributionTime.reset();
}

void ExternalServicesManager::ReportAttributionTime() const {
  if (!unreportedAttributionTime) return;
  AnalyticsManager::SendLoadIntervalEvent("appsflyer_respose_int", *unreportedAttributionTime);
}

void ExternalServicesManager::ReportInstallReferrer() {
  static constexpr char reported[] = "FirstSessionAfterInstall";
  if (Settings::Has(reported)) return;
  attribution->AskInstallReferrer([](const std::string& referrer) {
    if (referrer.empty()) return;
    AnalyticsManager::SendPlayerAttribute({{"attributionData", referrer}});
    Settings::Set(reported, "True");
  });
}

void ExternalServicesManager::TakeCampaign() {
  if (!conversionData.empty()) deeplinkData = std::exchange(conversionData, "");
}

void ExternalServicesManager::TakePayload() {
  if (deeplinkData.empty()) deeplinkData = push->PayloadData();
}

void ExternalServicesManager::SendDeepLink() {
  if (!loggedIn || deeplinkData.empty()) return;
  INetworkManager::Send(SubmitAppLinkURL(deeplinkData));
  ClearDeepLink();
}

void ExternalServicesManager::ClearDeepLink() {
  deeplinkData.clear();
  push->ClearPayloadData();
}

// The social network

void ExternalServicesManager::StartFacebook() {
  facebook = IFacebookSession::Instance().As<Casino::FacebookProxy>();
  facebook->ContentSharedEvent.Add(this, &ExternalServicesManager::ContentSharedHandler);
  facebook->LoggedInEvent.Add(this, &ExternalServicesManager::FacebookLoggedInHandler);
  facebook->LoggedOutEvent.Add(this, &ExternalServicesManager::FacebookLoggedOutHandler);
  facebook->LoginFailedEvent.Add(this, &ExternalServicesManager::FacebookLoginFailedHandler);
  facebook->GiftsSentEvent.Add(this, &ExternalServicesManager::GiftsSentHandler);
  facebook->HelpRequestsSentEvent.Add(this, &ExternalServicesManager::HelpRequestsSentHandler);
  facebook->InvitesSentEvent.Add(this, &ExternalServicesManager::InvitesSentHandler);
  facebook->PurchaseProcessedEvent.Add(this, &ExternalServicesManager::PurchaseProcessedHandler);
  facebook->PurchaseFailedEvent.Add(this, &ExternalServicesManager::PurchaseFailedHandler);
  facebookStart = Clock::RealNow() + timeForAttribution;
  StartRoutine(StartFacebookLater());
}

Routine ExternalServicesManager::StartFacebookLater() {
  co_await Seconds(timeForAttribution);
  facebook->Init();
}

void ExternalServicesManager::GiftsSentHandler(const std::string& requestId, const std::vector<std::string>& ids) {
  INetworkManager::Send(SendGiftsRequest(requestId, ids));
}

void ExternalServicesManager::HelpRequestsSentHandler(const std::string& requestId,
                                                      const std::vector<std::string>& ids) {
  INetworkManager::Send(AskForHelpRequest(requestId, ids));
}

void ExternalServicesManager::InvitesSentHandler(const std::string& requestId, const std::vector<std::string>& ids) {
  INetworkManager::Send(SendInvitesRequest(requestId, ids));
}

// Push notifications

void ExternalServicesManager::StartPush() {
  push = &Owner().Add<PushNotificationProxy>();
  push->AccessTokenReceived.Add(this, &ExternalServicesManager::AccessTokenReceivedHandler);
  push->NotificationClicked.Add(this, &ExternalServicesManager::NotificationClickedHandler);
  push->StateChangeSubmitted.Add(this, &ExternalServicesManager::StateChangeSubmittedHandler);
  push->Init();
}

void ExternalServicesManager::AccessTokenReceivedHandler(const std::string& token) {
  if (loggedIn) INetworkManager::Send(SubmitNotificationsAccessToken(token));
  attribution->SetUninstallToken(token);
}

void ExternalServicesManager::NotificationClickedHandler() {
  if (!loggedIn) return;  // the next login takes it along
  deeplinkData = push->PayloadData();
  SendDeepLink();
}

void ExternalServicesManager::StateChangeSubmittedHandler(bool enabled) {
  if (loggedIn) INetworkManager::Send(SubmitNotificationsState(enabled));
}

// The app's store page

void ExternalServicesManager::RateApp(int rating) {
  INetworkManager::Send(RateAppRequest(rating));
  Platform::Device::OpenLink(AppSettings::StorePage());
}

}  // namespace Vorq::Casino
