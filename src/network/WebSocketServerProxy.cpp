#include "WebSocketServerProxy.h"

#include "base/NetworkUtils.h"
#include "base/NewRequests.h"
#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "base/commands/players/Account.h"
#include "platform/Log.h"
#include "platform/net/RetryPause.h"

namespace Vorq::Network {

using namespace Integration;

static constexpr int idlePingInterval = 5;   // seconds
static constexpr int firstPingInterval = 2;  // on a new line, until the server answers: the player cannot play yet
static constexpr int focusPingInterval = 1;  // when the player has come back, until the server answers
static constexpr int maxMissedPings = 3;
static constexpr int mostPatience = 4;     // how much more time than usual a busy server gets
static constexpr double longestPart = 60;  // seconds, for a message that trickles in: the player waits in front of it

std::string AppTokenIn(const INetworkData& data) {
  const INetworkData token = data["appToken"];
  return token && token.DataType() == DataType::String ? token.GetStringData() : "";
}

// Damaged, so that nobody can go on with it. It is no answer either: what it was to answer is asked again.
static bool IsUseless(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  if (command.empty()) return true;
  const bool isRefusal = !ValueOr(message["success"], true);
  if (isRefusal || !OpensTheSession(command)) return false;
  const INetworkData data = message["data"];
  if (!data) return true;
  const std::string token = data["appToken"] ? AppTokenIn(data) : ServerRequest::AppToken();
  return IsLogin(command) && token.empty();
}

static void Note(const char* speaker, const std::string& text) {
  if (WebSocketServerProxy::isLogged) Platform::Log::Write(Platform::LogLevel::Log, speaker + text);
}

void WebSocketServerProxy::Connect() {
  const bool isSessionOver = !std::exchange(automaticReconnect, true);
  // The server may leave the line of a session that it has ended as it is, and nobody signs in on that one again.
  if (isSessionOver && Is(ServerProxyState::Connected)) return ConnectionLost();
  if (!Is(ServerProxyState::Disconnected)) return;
  Platform::RetryPause::EndAll();  // somebody asks for it
  Open();
}

void WebSocketServerProxy::Open() {
  reconnecting.Stop();
  requests.BeginLine();
  partialSince.reset();
  state = ServerProxyState::Disconnected | ServerProxyState::Connecting;
  websocket = Platform::WebSocket::Make(SocketAddress());
  websocket->onOpen = [this] { ConnectHandler(); };
  websocket->onText = [this](const std::string& text) { MessageHandler(text); };
  websocket->onPart = [this] { PartHandler(); };
  websocket->onError = [this](const std::string& reason) {
    TellWhyNot(reason);
    ConnectionLost();
  };
  websocket->onClosed = [this](int, const std::string&) { ConnectionLost(); };
  websocket->Open();
}

// Once, not after each attempt.
void WebSocketServerProxy::TellWhyNot(const std::string& reason) {
  if (!Is(ServerProxyState::Connecting) || std::exchange(toldReason, reason) == reason) return;
  Platform::Log::Warning("The game server cannot be reached: " + reason);
}

void WebSocketServerProxy::ConnectHandler() {
  state = ServerProxyState::Connected;
  Greet();
  ServerConnectedEvent();
  if (!Is(ServerProxyState::Connected)) return;
  state = state | ServerProxyState::Ready;
  ServerReadyEvent();
  BeginPinging(firstPingInterval * patience);
}

// The socket reports its end once, and the proxy forgets it then, so nobody hears of the same loss twice.
void WebSocketServerProxy::ConnectionLost() {
  websocket.reset();
  pinging.Stop();
  reconnecting = StartRoutine(DelayReconnect());
  if (Is(ServerProxyState::Disconnected)) return;  // an attempt has failed; the loss is known
  state = ServerProxyState::Disconnected;
  ServerDisconnectedEvent();
}

Routine WebSocketServerProxy::DelayReconnect() {
  for (int frame = 0; frame < 3; ++frame) co_await NextFrame();
  if (automaticReconnect) Open();  // the socket itself waits when the server has just failed
}

void WebSocketServerProxy::CallServer(const INetworkData& requestData) {
  std::string text;
  // What an event has brought along may be no good to send back. Held, it would fail with each ping.
  if (!Guard(*this, "request", [&] { text = NetworkUtils::TransformRequestData(requestData); })) return;
  const bool isConnected = Is(ServerProxyState::Connected);
  const bool isNew = requests.Add(requestData, isConnected, Now());
  if (!isConnected) return;
  Note("app: ", text);
  websocket->Send(std::move(text));
  if (isNew) NewRequests::Add(TextOf(requestData["requestId"]));
}

double WebSocketServerProxy::Now() const { return partialSince.value_or(Clock::RealNow()) - secondsOfParts; }

void WebSocketServerProxy::MessageHandler(const std::string& text) {
  Note("server: ", text);
  if (partialSince) secondsOfParts += Clock::RealNow() - *std::exchange(partialSince, {});
  try {
    Receive(NetworkUtils::TransformResponseData(text));
  } catch (const NetworkDataError& damage) {
    Platform::Log::Warning(std::string("A message from the server is dropped. ") + damage.what());
    requests.DoubtAnswers();
  }
}

bool WebSocketServerProxy::IsSigningIn() const {
  return requests.Contain(
      [](const std::string& command) { return OpensTheSession(command) && command != ServerCommands::GetAssetMap; });
}

// The last ping is still unanswered, because its answer waits behind a long one. Both are on their way.
void WebSocketServerProxy::PartHandler() {
  if (!partialSince) partialSince = Clock::RealNow();
  if (Clock::RealNow() > *partialSince + longestPart) return;
  missedPings = std::min(missedPings, 1);
}

void WebSocketServerProxy::Receive(const INetworkData& message) {
  if (IsUseless(message)) throw NetworkDataError("Nobody can go on with it");
  if (!requests.TakeAnswer(message)) return;
  if (OpensTheSession(TextOf(message["command"]))) patience = 1;
  if (!ValueOr(message["success"], true)) {
    ServerErrorEvent(message);
  } else if (!ProcessMessage(message)) {
    ServerMessageEvent(message);
  }
}

bool WebSocketServerProxy::ProcessMessage(const INetworkData& message) {
  missedPings = 0;
  const std::string command = TextOf(message["command"]);
  if (command == ServerCommands::Ping) {
    pingInterval = idlePingInterval;
    return true;
  }
  if (command == ServerCommands::ConcurrencyError || command == ServerCommands::IdleError) automaticReconnect = false;
  if (command == ServerCommands::DeleteAccount) {
    automaticReconnect = false;
    pinging.Stop();
    StartRoutine(DisconnectAtEndOfFrame());
  }
  return false;
}

Routine WebSocketServerProxy::DisconnectAtEndOfFrame() {
  co_await EndOfFrame();
  ConnectionLost();
}

// While the app rested nobody asked whether the line still stands.
void WebSocketServerProxy::OnApplicationPause(bool paused) {
  if (!paused && Is(ServerProxyState::Connected)) BeginPinging(focusPingInterval);
}

void WebSocketServerProxy::OnApplicationFocus(bool focused) {
  pinging.Stop();
  if (!focused) return;
  if (Is(ServerProxyState::Connected)) BeginPinging(focusPingInterval);
}

void WebSocketServerProxy::BeginPinging(int interval) {
  pinging.Stop();
  requests.WaitAnew(Now());
  pingInterval = interval;
  missedPings = 0;
  pinging = StartRoutine(PingServer());
}

Routine WebSocketServerProxy::PingServer() {
  while (Is(ServerProxyState::Connected)) {
    if (missedPings == 0) {
      while (const INetworkData refusal = requests.GiveUp(Now())) ServerErrorEvent(refusal);
    }
    if (++missedPings > maxMissedPings || requests.NeedNewLine(Now(), patience)) {
      // After an outage everybody is back at once. Asked anew too soon, the server would never come to an answer.
      if (requests.Contain(OpensTheSession)) patience = std::min(2 * patience, mostPatience);
      ConnectionLost();
      break;
    }
    CallServer(pingRequest);
    co_await RealSeconds(pingInterval);
  }
}

}  // namespace Vorq::Network
