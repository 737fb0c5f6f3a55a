#include "ExternalServicesManager.h"
#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "integration/INetworkManager.h"
#include "network/WebSocketServerProxy.h"
#include "network/requests/login/AutoLoginRequest.h"
#include "network/requests/login/FacebookLoginRequest.h"
#include "network/requests/login/GuestLoginRequest.h"
#include "platform/storage/Settings.h"

// The ways to sign in, and what follows from it.
namespace Vorq::Casino {

using namespace Integration;
using Platform::Settings;

static constexpr char previousSessionToken[] = "PreviousSessionToken";
static constexpr double patience = 2;  // seconds in which the social network has to answer

InstallDetails ExternalServicesManager::InstallDetails() {
  linkInLogin = deeplinkData;
  const auto known = [](const std::string& text) { return text.empty() ? std::nullopt : std::optional(text); };
  return {.AppsFlyerId = known(attribution->InstallId()),
          .AdvertisingId = known(advertisingId),
          .AppLinkURL = known(deeplinkData),
          .PushToken = push->RegistrationId(),
          .PushEnabled = PushNotificationsAllowed()};
}

void ExternalServicesManager::AttemptAutoLogin() {
  autoLogin.Stop();
  autoLogin = StartRoutine(LogInAgain());
}

Routine ExternalServicesManager::LogInAgain() {
  co_await Until([this] { return facebook->Initialized() || Clock::RealNow() > facebookStart + patience; });
  TakePayload();
  if (FacebookLoggedIn()) {
    AutoLoginAttemptedEvent(true);
    FacebookLoggedInEvent();
    INetworkManager::Send(FacebookLoginRequest(facebook->UserAccessToken(), InstallDetails()));
    co_return;
  }
  const std::string token = Settings::GetText(previousSessionToken);
  if (!token.empty()) INetworkManager::Send(AutoLoginRequest(token, InstallDetails()));
  AutoLoginAttemptedEvent(!token.empty());
}

// The link through which a player came to install the app leads him on at his first login.
void ExternalServicesManager::GuestLogin(bool trackDeferredDeepLink) {
  if (trackDeferredDeepLink) TakeCampaign();
  TakePayload();
  INetworkManager::Send(GuestLoginRequest(InstallDetails()));
}

void ExternalServicesManager::FacebookLogin(bool updatePermissions, bool trackDeferredDeepLink) {
  sendDeferredDeepLink = trackDeferredDeepLink;
  facebook->Login(updatePermissions);
}

void ExternalServicesManager::FacebookLoginWithPermissions(const std::vector<std::string>& permissions) {
  facebook->LoginWithPermissions(permissions);
}

void ExternalServicesManager::FacebookLoggedInHandler() {
  if (sendDeferredDeepLink) TakeCampaign();
  TakePayload();
  const bool isAsked = std::exchange(facebookConnecting, true);
  // On a new line the server first hears again what he has asked for. With the network he may become somebody else.
  const bool isComingBack = !loggedIn && IsSigningIn();
  if (!isAsked && !isComingBack) ConnectWithFacebook();
  FacebookLoggedInEvent();
}

bool ExternalServicesManager::IsSigningIn() const {
  const auto line = gameServer.As<Network::WebSocketServerProxy>();
  return line && line->IsSigningIn();
}

void ExternalServicesManager::ConnectWithFacebook() {
  INetworkManager::Send(FacebookLoginRequest(facebook->UserAccessToken(), InstallDetails(), false));
}

void ExternalServicesManager::FacebookLoggedOutHandler() {
  if (FacebookLoggedIn()) return;
  facebookConnecting = false;
  FacebookLoggedOutEvent();
}

void ExternalServicesManager::LoginAnswered(const std::string& command, const INetworkData& data) {
  loggedIn = true;
  const bool isWithFacebook = command == ServerCommands::LoginFacebook;
  if (isWithFacebook) facebookConnecting = false;
  const INetworkData player = data["player"];
  if (ValueOr(player["extension"]["marketingOptOut"], false)) {
    attribution->Stop(true);
    if (!isWithFacebook) ads->SetAdvertiserTracking(false);
  }
  // Another may have come while the server was answering.
  if (deeplinkData == linkInLogin) deeplinkData.clear();
  if (push->PayloadData() == linkInLogin) push->ClearPayloadData();
  TakePayload();
  SendDeepLink();
  if (std::string token; TakeValue(data["appToken"], token)) {
    Settings::Set(previousSessionToken, token);
    Settings::Save();
  }
  std::vector<std::string> invited;
  for (const INetworkData& id : ChildrenOf(data["gifting"]["pendingInvites"])) invited.push_back(TextOf(id));
  facebook->SetPendingInvites(invited);

  email->SetReferralData(TextOf(player["emailReferralLink"]), TextOf(player["accountId"]));
  sms->SetReferralUrl(TextOf(player["smsReferralLink"]));
  if (const INetworkData texts = data["stringConstants"]) {
    facebook->SetStringConstants(texts);
    email->SetStringConstants(texts);
  }
  ReportAttributionTime();
  ReportInstallReferrer();
  SendHeldReceipts();
  if (facebookConnecting && !IsSigningIn()) ConnectWithFacebook();
}

}  // namespace Vorq::Casino
