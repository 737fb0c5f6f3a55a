#include "AuthenticatedServerProxy.h"

#include "base/AppSettings.h"
#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Machines.h"
#include "integration/games/IGameLayer.h"
#include "integration/services/IFacebookSession.h"
#include "network/requests/AuthenticateUserRequest.h"

namespace Vorq::Network {

using namespace Integration;

static const Registered<AuthenticatedServerProxy> registeredAuthenticatedServerProxy;

std::string AuthenticatedServerProxy::SocketAddress() const { return AppSettings::ServerUrl(); }

void AuthenticatedServerProxy::Greet() {
  const auto games = IGameLayer::Instance();
  const std::string game = games ? games->GameName() : "";
  if (games && game.empty()) LeaveTheLastGame();  // it was closed while there was no line
  requestsToRepeat = savedOutboundServerRequests;
  if (!loggedInThisSession || ServerRequest::AppToken().empty()) return;
  const auto facebook = IFacebookSession::Instance();
  CallServer(AuthenticateUserRequest(
      game, facebook && facebook->LoggedIn() ? std::optional(facebook->UserAccessToken()) : std::nullopt));
}

// With coins, diamonds or bingo balls.
static bool IsPaidFor(const INetworkData& request) {
  using namespace ServerCommands;
  const std::string command = TextOf(request["command"]);
  return IsSpin(command) || command == InGamePurchase || command == BingoBallRedeem ||
         command == BingoBlackoutBallRedeem;
}

bool AuthenticatedServerProxy::ProcessMessage(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  const bool isSignIn = IsLogin(command) || command == ServerCommands::AuthenticateUser;
  if (const INetworkData data = message["data"]; data && data.DataType() == DataType::Object) {
    Guard(*this, "session", [&] {
      if (const std::string token = AppTokenIn(data); !token.empty()) ServerRequest::SetAppToken(token);
      if (const INetworkData token = data["startupToken"]) ServerRequest::SetAnalyticsToken(token.GetStringData());
      if (isSignIn) TakeAccount(data["player"]);
    });
  }
  if (IsLogin(command)) {
    loggedInThisSession = true;
    // A server that has started anew may have forgotten that it was paid already, and the player is in the lobby now.
    std::erase_if(savedOutboundServerRequests, IsPaidFor);
  }
  if (isSignIn) RepeatRequests();
  return WebSocketServerProxy::ProcessMessage(message);
}

// Somebody else plays now. The presents for which the one before him has asked are not his.
void AuthenticatedServerProxy::TakeAccount(const INetworkData& player) {
  const std::string before = accountId;
  if (TakeValue(player["accountId"], accountId) && !before.empty() && accountId != before) ForgetHeldRequests();
}

// Not before the server knows who is back.
void AuthenticatedServerProxy::GiveUpWaiting() {
  if (requestsToRepeat.empty()) WebSocketServerProxy::GiveUpWaiting();
}

// The server may have begun a new session, and refuses what belongs to the last one.
static INetworkData WithPresentToken(const INetworkData& request) {
  std::vector<INetworkData> envelope = request.ChildData(), params;
  for (const INetworkData& each : request["params"].ChildData()) {
    params.push_back(each && each.Name() == "appToken" ? StringData("appToken", ServerRequest::AppToken()) : each);
  }
  std::erase_if(envelope, [](const INetworkData& child) { return child.Name() == "params"; });
  envelope.push_back(ObjectData("params", params));
  return ObjectData("", envelope);
}

// What was sent on this very connection is on its way and must not be asked for twice.
void AuthenticatedServerProxy::RepeatRequests() {
  for (const INetworkData& request : std::exchange(requestsToRepeat, {})) {
    if (!IsHeld(request)) continue;
    const INetworkData renewed = WithPresentToken(request);
    std::ranges::replace(savedOutboundServerRequests, request, renewed);
    CallServer(renewed);
  }
}

}  // namespace Vorq::Network
