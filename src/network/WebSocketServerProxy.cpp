#include "WebSocketServerProxy.h"

#include "base/NetworkUtils.h"
#include "base/NewRequests.h"
#include "base/TakeValue.h"
#include "base/commands/OutboundCommandsToSave.h"
#include "base/commands/Session.h"
#include "base/commands/play/Machines.h"
#include "base/commands/players/Account.h"
#include "platform/Log.h"
#include "platform/net/RetryPause.h"

namespace Vorq::Network {

using namespace Integration;
using ServerCommands::OutboundCommandsToSave, ServerCommands::OutboundCommandsToSendOnce;

static constexpr int idlePingInterval = 5;   // seconds
static constexpr int firstPingInterval = 2;  // on a new line, until the server answers: the player cannot play yet
static constexpr int focusPingInterval = 1;  // when the player has come back, until the server answers
static constexpr int maxMissedPings = 3;
static constexpr size_t mostAnsweredRequests = 50;
static constexpr double longestSilence = 15;  // seconds, about what the player waits for
static constexpr double longestWait = 20;     // seconds, for the answer to a request that opens the session
static constexpr int mostPatience = 4;        // how much more time than these a busy server gets
static constexpr double longestPart = 60;  // seconds, for a message that trickles in: the player waits in front of it

static bool IsAmong(const auto& commands, const INetworkData& request) {
  return std::ranges::find(commands, TextOf(request["command"])) != std::end(commands);
}

// Nothing goes on without their answers.
static bool OpensTheSession(const std::string& command) {
  return IsLogin(command) || command == ServerCommands::AuthenticateUser || command == ServerCommands::GetAssetMap;
}

static bool OpensOrLeavesGame(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  return command == ServerCommands::GetMachineInfo || command == ServerCommands::ReturnToLobby;
}

// What a request and its answer have in common. News that a request has led to may have its id, too.
static std::string AnswerId(const INetworkData& message) {
  return TextOf(message["command"]) + " " + TextOf(message["requestId"]);
}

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
  sessionRequests.clear();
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
  for (const auto& [request, since] : std::exchange(sentOnce, {})) lostWithLine.push_back(request);
  for (auto& [id, isNew] : doubts) isNew = false;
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
  const bool isRepeated = IsHeld(requestData), leavesOnce = IsAmong(OutboundCommandsToSendOnce, requestData);
  const bool mustNotGetLost = leavesOnce || IsAmong(OutboundCommandsToSave, requestData);
  if (mustNotGetLost && !isRepeated) savedOutboundServerRequests.push_back(requestData);
  if (!Is(ServerProxyState::Connected)) return;
  if (leavesOnce) {
    std::erase(savedOutboundServerRequests, requestData);
    sentOnce.emplace_back(requestData, Clock::RealNow());
  }
  if (OpensOrLeavesGame(requestData)) LeaveTheLastGame();
  const std::string command = TextOf(requestData["command"]);
  if (OpensTheSession(command)) {
    sessionRequests[AnswerId(requestData)] = Clock::RealNow();
  }
  Note("app: ", text);
  websocket->Send(std::move(text));
  if (!isRepeated) NewRequests::Add(TextOf(requestData["requestId"]));
}

// Whoever has left a game sees no more spins of it. Asked for again, one would take a bet for nothing, or move the
// reels of the next game. So would the answer to one that the player has given up, if it still came.
void WebSocketServerProxy::LeaveTheLastGame() {
  std::erase_if(savedOutboundServerRequests, [this](const INetworkData& request) {
    if (!IsSpin(TextOf(request["command"]))) return false;
    if (doubts.erase(AnswerId(request)) > 0) answeredRequests.push_back(AnswerId(request));
    return true;
  });
}

std::vector<std::string> WebSocketServerProxy::Awaited() const {
  std::vector<std::string> ids;
  for (const INetworkData& request : savedOutboundServerRequests) ids.push_back(AnswerId(request));
  for (const auto& [request, since] : sentOnce) ids.push_back(AnswerId(request));
  return ids;
}

bool WebSocketServerProxy::IsHeld(const INetworkData& request) const {
  return std::ranges::find(savedOutboundServerRequests, request) != savedOutboundServerRequests.end();
}

void WebSocketServerProxy::ForgetHeldRequests() {
  for (const auto& [request, since] : std::exchange(sentOnce, {})) lostWithLine.push_back(request);
  for (auto* const requests : {&savedOutboundServerRequests, &lostWithLine}) {
    for (const INetworkData& request : std::exchange(*requests, {})) answeredRequests.push_back(AnswerId(request));
  }
}

// Nothing leaves twice on one line: the server may just be slow, and would take two bets for a spin. On a new line it
// knows what it is asked again. When it is silent there, too, whoever waits behind dark buttons gets them back. Only a
// receipt is waited for, as the goods are paid.
void WebSocketServerProxy::GiveUpWaiting() {
  TellOfLostAnswers();
  for (const INetworkData& request : std::vector(savedOutboundServerRequests)) {
    if (!IsHeld(request) || TextOf(request["command"]) == ServerCommands::ValidatePurchaseReceipt) continue;
    double& since = silentSince.try_emplace(AnswerId(request), Clock::RealNow()).first->second;
    if (Clock::RealNow() < since + longestSilence) continue;
    since = std::numeric_limits<double>::infinity();
    const auto doubt = doubts.find(AnswerId(request));
    if (doubt == doubts.end()) {
      DoubtAnswers();
    } else if (!doubt->second) {
      TakeForRefused(request);
    }
  }
}

// On one new line all are asked anew. With a line for each the player would be interrupted again and again.
void WebSocketServerProxy::DoubtAnswers() {
  for (const std::string& id : Awaited()) doubts.try_emplace(id, true);
}

// To what has left only once. On a new line the server says first how things stand now.
void WebSocketServerProxy::TellOfLostAnswers() {
  if (!sessionRequests.empty()) return;
  for (const INetworkData& request : std::exchange(lostWithLine, {})) TakeForRefused(request, "AnswerLost");
}

// The server talks, but not of this: a part of it may be down. Whoever waits behind dark buttons gets them back. The
// answer may still come later.
void WebSocketServerProxy::TakeForRefused(const INetworkData& request, const std::string& error) {
  const std::string command = TextOf(request["command"]);
  Platform::Log::Warning("The server does not answer " + command);
  ServerErrorEvent(ObjectData("", {StringData("type", "RESPONSE"), StringData("command", command),
                                   StringData("requestId", TextOf(request["requestId"])), BoolData("success", false),
                                   ObjectData("data", {StringData("error", error)})}));
}

void WebSocketServerProxy::MessageHandler(const std::string& text) {
  Note("server: ", text);
  // An answer behind a long message is late because of that, and not lost.
  if (partialSince) {
    const double now = Clock::RealNow();
    const auto excuse = [&](auto& waits) {
      for (auto& [request, since] : waits) {
        if (since < now) since += now - std::max(since, *partialSince);  // else it is given up already
      }
    };
    excuse(sessionRequests);
    excuse(sentOnce);
    excuse(silentSince);
  }
  partialSince.reset();
  try {
    Receive(NetworkUtils::TransformResponseData(text));
  } catch (const NetworkDataError& damage) {
    Platform::Log::Warning(std::string("A message from the server is dropped. ") + damage.what());
    DoubtAnswers();
  }
}

bool WebSocketServerProxy::IsSigningIn() const {
  return std::ranges::any_of(sessionRequests,
                             [](const auto& each) { return !each.first.starts_with(ServerCommands::GetAssetMap); });
}

// The last ping is still unanswered, because its answer waits behind a long one. Both are on their way.
void WebSocketServerProxy::PartHandler() {
  if (!partialSince) partialSince = Clock::RealNow();
  if (Clock::RealNow() > *partialSince + longestPart) return;
  missedPings = std::min(missedPings, 1);
}

void WebSocketServerProxy::Receive(const INetworkData& message) {
  if (IsUseless(message)) throw NetworkDataError("Nobody can go on with it");
  const bool success = ValueOr(message["success"], true);
  if (const std::string id = TextOf(message["requestId"]); !id.empty()) {
    // A refusal is an answer, too. One of another name has been damaged.
    const std::string answered = AnswerId(message);
    if (sessionRequests.erase(answered) > 0) patience = 1;
    const auto isIt = [&](const INetworkData& request) { return AnswerId(request) == answered; };
    const auto count = std::erase_if(savedOutboundServerRequests, isIt) + std::erase_if(lostWithLine, isIt) +
                       std::erase_if(sentOnce, [&](const auto& sent) { return isIt(sent.first); });
    // What was repeated may be answered twice, and what was sent once the server may tell again on a new line.
    const bool isKnown = std::ranges::find(answeredRequests, answered) != answeredRequests.end();
    if (count == 0 && (isKnown || IsAmong(OutboundCommandsToSendOnce, message))) return;
    // A game is opened and left once for each request, though nobody holds those. Told again, the player would lose his
    // spin, or the game that he has opened since.
    if (count > 0 || (success && OpensOrLeavesGame(message))) answeredRequests.push_back(answered);
    silentSince.erase(answered);
    doubts.erase(answered);
    while (answeredRequests.size() > mostAnsweredRequests) answeredRequests.pop_front();
  }
  if (!success) {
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
  silentSince.clear();
  pingInterval = interval;
  missedPings = 0;
  for (auto& [request, since] : sentOnce) since = Clock::RealNow();
  pinging = StartRoutine(PingServer());
}

// The server is there, but an answer was damaged on its way. On a new line everything is asked anew, or told. Where the
// next answer is no better, one more line doesn't help.
bool WebSocketServerProxy::IsStuck() const {
  const double now = partialSince.value_or(Clock::RealNow());
  const double wait = longestWait * patience;
  const auto isLost = [&](const std::string& id) { return doubts.contains(id) && doubts.at(id); };
  return std::ranges::any_of(Awaited(), isLost) ||
         std::ranges::any_of(sessionRequests, [&](const auto& each) { return now > each.second + wait; }) ||
         std::ranges::any_of(sentOnce, [&](const auto& each) { return now > each.second + longestSilence; });
}

Routine WebSocketServerProxy::PingServer() {
  while (Is(ServerProxyState::Connected)) {
    if (missedPings == 0) GiveUpWaiting();
    if (++missedPings > maxMissedPings || IsStuck()) {
      // After an outage everybody is back at once. Asked anew too soon, the server would never come to an answer.
      if (!sessionRequests.empty()) patience = std::min(2 * patience, mostPatience);
      ConnectionLost();
      break;
    }
    CallServer(pingRequest);
    co_await RealSeconds(pingInterval);
  }
}

}  // namespace Vorq::Network
