#include "FacebookProxy.h"

#include "base/NetworkUtils.h"
#include "base/TakeValue.h"
#include "engine/input/Input.h"
#include "integration/INetworkManager.h"
#include "network/analytics/AnalyticsManager.h"
#include "network/requests/login/LogoutRequests.h"
#include "platform/device/WallClock.h"

namespace Vorq::Casino {

using namespace Integration;

static const Registered<FacebookProxy> registeredFacebookProxy;

static constexpr double patience = 60;  // seconds on the network's page, behind which something waits for the player

void FacebookProxy::OnCreated() {
  Component::OnCreated();
  network = Network::Make();
  network->onAppVisible = [this](bool visible) { SetCovered(!visible); };
}

void FacebookProxy::SetCovered(bool covered) {
  isCovered = covered;
  Clock::SetTimeScale(covered ? 0 : 1);
}

// Some devices forget to say that the player has left the network's page. Where the app can be touched, none lies over
// it any more.
void FacebookProxy::Update() {
  if (isCovered && Input::Pressed()) SetCovered(false);
}

void FacebookProxy::Init() {
  if (isInitialized || std::exchange(isInitializing, true)) return;
  network->Start([this] {
    isInitializing = false;
    isInitialized = network->IsStarted();
  });
}

// Logging in and out

std::string FacebookProxy::UserAccessToken() const {
  const auto token = network->Token();
  return token ? token->text : "";
}

void FacebookProxy::Login(bool updatePermissions) {
  const auto token = network->Token();
  const bool isValid = LoggedIn() && token && token->expires > Platform::WallClock::Now();
  if (isValid && !updatePermissions) return LoggedInEvent();
  using P = FacebookPermissions;
  LoginWithPermissions({P::Email, P::PublicProfile, P::UserFriends});
}

void FacebookProxy::LoginWithPermissions(const std::vector<std::string>& permissions) {
  if (std::exchange(dialogOpened, true)) return;
  loginWait = StartRoutine(LosePatience());
  network->LogIn(permissions, [this](const Network::LoginResult& result) { LoginFinished(result); });
}

// Whoever comes back later is still let in.
Routine FacebookProxy::LosePatience() {
  co_await RealSeconds(patience);
  LoginFinished({.error = "No answer"});
}

void FacebookProxy::LoginFinished(const Network::LoginResult& result) {
  dialogOpened = false;
  loginWait.Stop();
  loginError = result.cancelled ? "" : result.error;
  if (LoggedIn()) {
    AnalyticsManager::SendExternalLoginResultFacebook(true, "");
    LoggedInEvent();
  } else {
    AnalyticsManager::SendExternalLoginResultFacebook(false, result.cancelled ? "User cancelled" : result.error);
    LoginFailedEvent();
  }
}

void FacebookProxy::Logout() {
  if (LoggedIn()) {
    network->LogOut();
    INetworkManager::Send(FacebookLogoutRequest());
  }
  LoggedOutEvent();
}

// Friends

void FacebookProxy::SetStringConstants(const INetworkData& constants) {
  TakeValue(constants["sendInviteTitle"], texts.sendInviteTitle);
  TakeValue(constants["sendInviteMessage"], texts.sendInviteMessage);
  TakeValue(constants["sendGiftTitle"], texts.sendGiftTitle);
  TakeValue(constants["sendGiftMessage"], texts.sendGiftMessage);
  TakeValue(constants["sendGiftBackMessage"], texts.sendGiftBackMessage);
  TakeValue(constants["requestHelpTitle"], texts.requestHelpTitle);
  TakeValue(constants["requestHelpMessage"], texts.requestHelpMessage);
}

void FacebookProxy::SendGifts(const std::vector<std::string>& userIdList, bool giftBack) {
  const std::string& message = giftBack ? texts.sendGiftBackMessage : texts.sendGiftMessage;
  SendToFriends({.title = texts.sendGiftTitle, .message = message, .to = userIdList, .excluded = {}}, GiftsSentEvent);
}

void FacebookProxy::SendHelpRequests(const std::vector<std::string>& userIdList) {
  SendToFriends(
      {.title = texts.requestHelpTitle, .message = texts.requestHelpMessage, .to = userIdList, .excluded = {}},
      HelpRequestsSentEvent);
}

// Some versions of the network put everything into one raw list.
static Platform::SocialNetwork::AppRequestResult Complete(Platform::SocialNetwork::AppRequestResult result) {
  const bool hasNobody = result.to.empty();
  for (const auto& [name, value] : result.raw) {
    if (result.requestId.empty() && name == "request") result.requestId = value;
    if (hasNobody && name.find("to[") != std::string::npos) result.to.push_back(value);
  }
  return result;
}

// Without friends the network would ask the player to choose some.
void FacebookProxy::SendToFriends(const Network::AppRequest& request, const SentEvent& sent) {
  if (request.to.empty()) return;
  network->Send(request, [this, &sent](const Network::AppRequestResult& answer) {
    const auto result = Complete(answer);
    if (result.requestId.empty() || result.to.empty()) return GiftFailedEvent();
    sent(result.requestId, result.to);
  });
}

void FacebookProxy::SendInvites() {
  network->Send(
      {.title = texts.sendInviteTitle, .message = texts.sendInviteMessage, .to = {}, .excluded = pendingInviteTokens},
      [this](const Network::AppRequestResult& result) { InvitesSent(Complete(result)); });
}

void FacebookProxy::InvitesSent(const Network::AppRequestResult& result) {
  if (result.requestId.empty() || result.to.empty()) return;
  SetPendingInvites(result.to);
  InvitesSentEvent(result.requestId, result.to);
}

void FacebookProxy::SetPendingInvites(const std::vector<std::string>& tokenList) {
  pendingInviteTokens.insert(pendingInviteTokens.end(), tokenList.begin(), tokenList.end());
}

void FacebookProxy::SetAccount(const std::string& id) {
  if (std::exchange(account, id) != id) pendingInviteTokens.clear();
}

// Sharing

void FacebookProxy::ShareContent(const std::string& contentUrl) {
  outboundShare = true;
  outboundShareUrl = contentUrl;
  shareWait.Stop();
  shareWait = StartRoutine(EndShare());
  network->ShareLink(ReplaceAll(contentUrl, "%26", "and"), [this] { ContentShared(); });
}

// A popup without any other button may be waiting.
Routine FacebookProxy::EndShare() {
  co_await RealSeconds(patience);
  ContentShared();
}

// Some devices tell only that the player has turned to the other app, and some tell both.
void FacebookProxy::ContentShared() {
  if (std::exchange(outboundShare, false)) ContentSharedEvent(outboundShareUrl);
}

// The network's own shop

void FacebookProxy::PurchaseProduct(const std::string& productId, const std::string& storeId) {
  if (!isInitialized) return PurchaseFailedEvent(productId, storeId, TransactionErrorType::IAP_INIT_FAILED);
  pendingPurchaseId = productId;
  pendingStoreId = storeId;
  network->Pay(storeId, "purchaseitem", 1, [this](const std::string& answer) { PaymentFinished(answer); });
}

void FacebookProxy::RedeemGiftCard() {
  if (!isInitialized) return PurchaseFailedEvent("redeem", "", TransactionErrorType::IAP_INIT_FAILED);
  pendingPurchaseId = pendingStoreId = "";
  network->Pay("", "redeem", 1, [this](const std::string& answer) { PaymentFinished(answer); });
}

static INetworkData ReadPayment(const std::string& answer) {
  try {
    const INetworkData payment = NetworkUtils::TransformResponseData(answer);
    return payment["response"] ? payment["response"] : payment;
  } catch (const NetworkDataError&) {
    return {};  // a payment that failed
  }
}

void FacebookProxy::PaymentFinished(const std::string& answer) {
  static constexpr int cancelledByUser = 1383010;
  const std::string storeId = std::exchange(pendingStoreId, "");
  std::string productId = std::exchange(pendingPurchaseId, "");
  const INetworkData payment = ReadPayment(answer);
  // Only now is it known what the gift card was for.
  if (const std::string url = TextOf(payment["product_url"]); !url.empty()) productId = url.substr(url.rfind('/') + 1);
  if (TextOf(payment["status"]) == "completed") {
    return PurchaseProcessedEvent(productId, NetworkUtils::TransformRequestData(payment));
  }
  const bool isCancelled = ValueOr(payment["error_code"], 0) == cancelledByUser;
  PurchaseFailedEvent(productId, storeId,
                      isCancelled ? TransactionErrorType::USER_CANCELLED : "Unable to parse response[error_code]");
}

}  // namespace Vorq::Casino
