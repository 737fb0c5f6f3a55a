#include "OpenRequests.h"

#include "base/TakeValue.h"
#include "base/commands/OutboundCommandsToSave.h"
#include "platform/Log.h"

namespace Vorq::Network {

using namespace Integration;
using namespace ServerCommands;

static constexpr size_t mostAnswered = 50;
// Timeouts, in seconds:
static constexpr double longestSilence = 15;  // about what the player waits for
static constexpr double longestWait = 20;     // for the answer to a request that opens the session

static std::string CommandOf(const INetworkData& message) { return TextOf(message["command"]); }

// What a request and its answer have in common. News that a request has led to may have its id, too.
static std::string AnswerId(const INetworkData& message) {
  return CommandOf(message) + " " + TextOf(message["requestId"]);
}

static bool OpensOrLeavesGame(const std::string& command) {
  return command == GetMachineInfo || command == ReturnToLobby;
}

bool OpensTheSession(const std::string& command) {
  return IsLogin(command) || command == AuthenticateUser || command == GetAssetMap;
}

OpenRequests::Treatment OpenRequests::TreatmentOf(const std::string& command) {
  const auto isAmong = [&](const auto& list) { return std::ranges::find(list, command) != std::end(list); };
  if (isAmong(OutboundCommandsToSave)) return Treatment::Repeated;
  if (isAmong(OutboundCommandsToSendOnce)) return Treatment::SentOnce;
  return OpensTheSession(command) ? Treatment::OpensSession : Treatment::None;
}

bool OpenRequests::Add(const INetworkData& data, bool isSent, double now) {
  const std::string command = CommandOf(data), id = AnswerId(data);
  if (isSent && OpensOrLeavesGame(command)) LeaveGame();
  auto request = std::ranges::find_if(requests, [&](const Request& each) { return AnswerId(each.data) == id; });
  const bool isNew = request == requests.end();
  if (isNew) {
    const Treatment treatment = TreatmentOf(command);
    if (treatment == Treatment::None || (treatment == Treatment::OpensSession && !isSent)) return true;
    request = requests.insert(request, {data, treatment});
  }
  request->data = data;
  request->since = now;
  if (isSent) request->state = State::Sent;
  return isNew;
}

bool OpenRequests::TakeAnswer(const INetworkData& message) {
  if (TextOf(message["requestId"]).empty()) return true;
  // A refusal is an answer, too. One of another name has been damaged.
  const std::string command = CommandOf(message), id = AnswerId(message);
  const bool isAwaited = std::erase_if(requests, [&](const Request& each) { return AnswerId(each.data) == id; }) > 0;
  // What was repeated may be answered twice, and what was sent once the server may tell again on a new line.
  const bool isKnown = std::ranges::find(answered, id) != answered.end();
  if (!isAwaited && (isKnown || TreatmentOf(command) == Treatment::SentOnce)) return false;
  // A game is opened and left once for each request, though there is no record of those. Told again, the player would
  // lose his spin, or the game that he has opened since.
  const bool success = ValueOr(message["success"], true);
  if (isAwaited || (success && OpensOrLeavesGame(command))) answered.push_back(id);
  while (answered.size() > mostAnswered) answered.pop_front();
  return true;
}

// On one new line all are asked anew. With a line for each the player would be interrupted again and again.
void OpenRequests::DoubtAnswers() {
  for (Request& each : requests) {
    const bool mayBeRepeated = each.treatment != Treatment::OpensSession && each.state != State::Lost;
    if (mayBeRepeated && each.doubtedOn == 0) each.doubtedOn = line;
  }
}

// A part of the server may be down. Whoever waits behind dark buttons gets them back. The answer may still come later.
static INetworkData RefusalOf(const INetworkData& request, const char* error) {
  const std::string command = CommandOf(request);
  Platform::Log::Warning("The server does not answer " + command);
  return ObjectData("", {StringData("type", "RESPONSE"), StringData("command", command),
                         StringData("requestId", TextOf(request["requestId"])), BoolData("success", false),
                         ObjectData("data", {StringData("error", error)})});
}

// Nothing leaves twice on one line: the server may just be slow, and would take two bets for a spin. On a new line it
// knows what it is asked again. Only a receipt is waited for, as the goods are paid.
INetworkData OpenRequests::GiveUp(double now) {
  if (!Waiting().empty() || Contain(OpensTheSession)) return {};  // first it says who plays, and how things stand
  if (const auto lost = std::ranges::find(requests, State::Lost, &Request::state); lost != requests.end()) {
    const INetworkData request = lost->data;
    requests.erase(lost);
    return RefusalOf(request, "AnswerLost");
  }
  for (Request& each : requests) {
    const bool isAwaited = each.treatment == Treatment::Repeated && each.state == State::Sent;
    if (!isAwaited || now < each.since + longestSilence || CommandOf(each.data) == ValidatePurchaseReceipt) continue;
    if (each.doubtedOn == 0) DoubtAnswers();
    if (each.doubtedOn == line) continue;
    each.state = State::GivenUp;
    if (!std::exchange(each.isRefusalTold, true)) return RefusalOf(each.data, "");
  }
  return {};
}

void OpenRequests::WaitAnew(double now) {
  for (Request& each : requests) {
    if (each.treatment != Treatment::OpensSession) each.since = now;
  }
}

void OpenRequests::BeginLine() {
  ++line;
  std::erase_if(requests, [](const Request& each) { return each.treatment == Treatment::OpensSession; });
  for (Request& each : requests) {
    if (each.treatment == Treatment::Repeated) each.state = State::Waiting;
    if (each.state == State::Sent) each.state = State::Lost;
  }
}

// A server that has started anew may have forgotten that it was paid already, and the player is in the lobby now.
void OpenRequests::BeginSession() {
  std::erase_if(requests, [](const Request& each) {
    const std::string command = CommandOf(each.data);
    return each.state == State::Waiting && (IsSpin(command) || command == InGamePurchase ||
                                            command == BingoBallRedeem || command == BingoBlackoutBallRedeem);
  });
}

// The presents for which the one before him has asked are not his.
void OpenRequests::ChangePlayer() {
  std::erase_if(requests, [this](const Request& each) {
    if (each.treatment == Treatment::OpensSession) return false;
    answered.push_back(AnswerId(each.data));
    return true;
  });
}

// Whoever has left a game sees no more spins of it. Asked for again, one would take a bet for nothing, or move the
// reels of the next game. So would the answer to one that the player has given up, if it still came.
void OpenRequests::LeaveGame() {
  std::erase_if(requests, [this](const Request& each) {
    if (!IsSpin(CommandOf(each.data))) return false;
    if (each.doubtedOn != 0) answered.push_back(AnswerId(each.data));
    return true;
  });
}

std::vector<INetworkData> OpenRequests::Waiting() const {
  std::vector<INetworkData> waiting;
  for (const Request& each : requests) {
    if (each.state == State::Waiting) waiting.push_back(each.data);
  }
  return waiting;
}

bool OpenRequests::Contain(bool (*isSuch)(const std::string& command)) const {
  return std::ranges::any_of(requests, [&](const Request& each) { return isSuch(CommandOf(each.data)); });
}

bool OpenRequests::NeedNewLine(double now, int patience) const {
  return std::ranges::any_of(requests, [&](const Request& each) {
    const double wait = each.treatment == Treatment::OpensSession ? longestWait * patience : longestSilence;
    const bool isLate = each.treatment != Treatment::Repeated && each.state == State::Sent && now > each.since + wait;
    return isLate || each.doubtedOn == line;
  });
}

}  // namespace Vorq::Network
