#include "AuthenticatedServerProxy.h"

#include "base/AppSettings.h"
#include "base/TakeValue.h"
#include "base/commands/Session.h"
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
  if (games && game.empty()) requests.LeaveGame();  // it was closed while there was no line
  if (!loggedInThisSession || ServerRequest::AppToken().empty()) return;
  const auto facebook = IFacebookSession::Instance();
  CallServer(AuthenticateUserRequest(
      game, facebook && facebook->LoggedIn() ? std::optional(facebook->UserAccessToken()) : std::nullopt));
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
    requests.BeginSession();
  }
  if (isSignIn) {
    for (const INetworkData& request : requests.Waiting()) CallServer(WithPresentToken(request));
    requests.WaitAnew(Now());
  }
  return WebSocketServerProxy::ProcessMessage(message);
}

void AuthenticatedServerProxy::TakeAccount(const INetworkData& player) {
  const std::string before = accountId;
  if (TakeValue(player["accountId"], accountId) && !before.empty() && accountId != before) requests.ChangePlayer();
}

}  // namespace Vorq::Network
