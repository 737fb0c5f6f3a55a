#include "ExternalServicesManager.h"

#include "base/AppSettings.h"
#include "base/TakeValue.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/RateAppRequest.h"
#include "network/requests/login/AutoLoginRequest.h"
#include "network/requests/login/FacebookLoginRequest.h"
#include "network/requests/login/GuestLoginRequest.h"
#include "platform/storage/Settings.h"

namespace Vorq::Casino {

using namespace Integration;
using Platform::Settings;

static const Registered<ExternalServicesManager> registeredExternalServicesManager;

static constexpr char previousSessionToken[] = "PreviousSessionToken";
static constexpr double patience = 2;  // seconds for a service to answer before a login goes without it

void ExternalServicesManager::Init() {
  if (socialNetwork) return;
  const std::string token = Settings::GetText(previousSessionToken);
  if (!token.empty()) ServerRequest::SetAppToken(token);
  INetworkManager::Instance()
      ->SelectProxy(ServerProxy::RGS)
      ->ServerMessageEvent.Add(this, &ExternalServicesManager::ServerMessageHandler);

  attribution = Platform::Attribution::Make();
  attribution->onConversionData = [this](const std::string& data) { conversionData = data; };
  attribution->onAppOpened = [this](const std::string& data) { deeplinkData = data; };
  attribution->Start(AppSettings::deployment.AppsFlyerKey, AppSettings::AppId());
  attribution->AskAdvertisingId([this](const std::string& id) { advertisingId = id; });
  socialNetwork = Platform::SocialNetwork::Make();
  socialNetwork->Start([] {});
  pushNotifications = Platform::PushNotifications::Make();
}

InstallDetails ExternalServicesManager::InstallDetails() const {
  const auto known = [](const std::string& text) { return text.empty() ? std::nullopt : std::optional(text); };
  return {.AppsFlyerId = known(attribution->InstallId()),
          .AdvertisingId = known(advertisingId),
          .AppLinkURL = known(deeplinkData),
          .PushToken = {},
          .PushEnabled = PushNotificationsAllowed()};
}

void ExternalServicesManager::AttemptAutoLogin() { StartRoutine(LogInAgain()); }

Routine ExternalServicesManager::LogInAgain() {
  const double latest = Clock::RealNow() + patience;
  co_await Until([&] { return socialNetwork->IsStarted() || Clock::RealNow() > latest; });
  const std::string token = Settings::GetText(previousSessionToken);
  if (const auto access = socialNetwork->IsLoggedIn() ? socialNetwork->Token() : std::nullopt) {
    INetworkManager::Send(FacebookLoginRequest(access->text, InstallDetails()));
    FacebookLoggedInEvent();
    AutoLoginAttemptedEvent(true);
  } else {
    if (!token.empty()) INetworkManager::Send(AutoLoginRequest(token, InstallDetails()));
    AutoLoginAttemptedEvent(!token.empty());
  }
}

void ExternalServicesManager::GuestLogin(bool trackDeferredDeepLink) {
  StartRoutine(LogInAsGuest(trackDeferredDeepLink));
}

// The link through which a player came to install the app is worth a short wait.
Routine ExternalServicesManager::LogInAsGuest(bool trackDeferredDeepLink) {
  if (trackDeferredDeepLink) {
    const double latest = Clock::RealNow() + patience;
    co_await Until([&] { return !conversionData.empty() || Clock::RealNow() > latest; });
    deeplinkData = conversionData;
  }
  INetworkManager::Send(GuestLoginRequest(InstallDetails()));
}

void ExternalServicesManager::FacebookLogin(bool, bool) { FacebookLoginWithPermissions({"public_profile", "email"}); }

void ExternalServicesManager::FacebookLoginWithPermissions(const std::vector<std::string>& permissions) {
  socialNetwork->LogIn(permissions, [this](const auto& result) { SocialLoginFinished(result); });
}

void ExternalServicesManager::SocialLoginFinished(const Platform::SocialNetwork::LoginResult& result) {
  const auto token = socialNetwork->Token();
  if (result.cancelled || !result.error.empty() || !token) return FacebookLoginFailedEvent();
  INetworkManager::Send(FacebookLoginRequest(token->text, InstallDetails()));
  FacebookLoggedInEvent();
}

void ExternalServicesManager::FacebookLogout() {
  socialNetwork->LogOut();
  FacebookLoggedOutEvent();
}

void ExternalServicesManager::PurchaseProduct(const std::string& id, const std::string&) {
  PurchaseNotProcessedEvent(id, "IAP_INIT_FAILED");
}

void ExternalServicesManager::RateApp(int rating) { INetworkManager::Send(RateAppRequest(rating)); }

void ExternalServicesManager::ServerMessageHandler(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  if (!command.starts_with("account/login/")) return;
  deeplinkData.clear();  // the server has it now
  std::string token;
  if (!TakeValue(message["data"]["appToken"], token)) return;
  Settings::Set(previousSessionToken, token);
  Settings::Save();
}

}  // namespace Vorq::Casino
