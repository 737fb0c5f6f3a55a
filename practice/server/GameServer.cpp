#include "GameServer.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <random>
#include <sstream>

#include "Feature.h"
#include "base/commands/OutboundCommandsToSave.h"
#include "base/commands/Session.h"
#include "platform/Log.h"
#include "platform/Time.h"
#include "platform/bundles/Hash128.h"
#include "platform/device/WallClock.h"
#include "platform/storage/KeptFile.h"

namespace Practice {

using namespace ServerCommands;

static constexpr size_t mostAnswers = 50;
static constexpr size_t mostMembers = 1000;  // of an object in a request

// The device's time and the server's own, when something was last kept, the day, and how far days were ahead of UTC.
static Platform::KeptFile ClockFile() { return Platform::KeptFile("practice-clock"); }

static bool IsReliable(const std::string& command) {
  return std::ranges::find(OutboundCommandsToSave, command) != std::end(OutboundCommandsToSave);
}

// Of these a server knows a repetition by its id, and says again what it has said. All others it takes for new ones.
static bool IsKnownAgain(const std::string& command) {
  static constexpr std::string_view commands[] = {
      BingoBallRedeem,    BingoBlackoutBallRedeem,    GetSpinResult,        PromoGoodieBagCollect,
      GetCheatSpinResult, CasinoPresentationComplete, PresentationComplete, ValidatePurchaseReceipt,
      AcknowledgeEvent,   DailyBonusCollect};
  return std::ranges::find(commands, command) != std::end(commands);
}

std::map<std::string, Feature::Maker>& Feature::All() {
  static std::map<std::string, Maker> all;
  return all;
}

// What two tables say differs one day, and whoever changes it in one of them wonders why nothing happens.
static void ExpectNews(const Json& piece, const Json& known, const std::string& name) {
  if (piece && !piece.IsObject() && known) throw std::logic_error("two tables say what " + name + " is");
  for (const auto& [member, value] : piece.Members()) ExpectNews(value, known[member], name + "." + member);
}

GameServer::GameServer(const std::filesystem::path& data, std::uint64_t seed)
    : random(seed),
      casino(Json::Read(data / "casino.json")),
      daysAhead(Platform::WallClock::OffsetFromUtc(Platform::WallClock::Now()) - 4 * 60 * 60 * 1000) {
  // It goes on when the device's clock is set back. Else the next daily wheel would be as far away.
  const std::int64_t now = Platform::WallClock::Now();
  openedAt = now;
  std::int64_t aheadBefore = daysAhead;
  std::istringstream clock(ClockFile().Read());
  if (std::int64_t device = 0, own = 0; clock >> device >> own) {
    openedAt = std::max(now, own + std::max<std::int64_t>(0, now - device));
    if (!(clock >> firstDay)) firstDay = own / day;  // as an older version has counted them
    if (std::int64_t kept = 0; clock >> kept) aheadBefore = kept;
  }
  // However far it is ahead then, the player sleeps when he always did. Where he has set back the date, whole days lack
  // the hours for which the app was closed.
  daysAhead -= (openedAt - now + day / 2) % day - day / 2;
  TravelAlong(aheadBefore);
  // He has played this morning already, with the date of tomorrow.
  if (openedAt > now + day / 24 && EndOfToday() - Now() > day) daysAhead += day;
  for (const auto& table : std::filesystem::directory_iterator(data / "machines")) {
    if (table.path().extension() != ".json") continue;
    machines.try_emplace(table.path().stem().string(), table.path());
    highLimitMachines.try_emplace(table.path().stem().string(), table.path(), true);
  }
  std::map<std::string, std::filesystem::path> tables;
  for (const auto& file : std::filesystem::recursive_directory_iterator(data)) {
    if (file.path().extension() != ".json") continue;
    const auto [known, isNew] = tables.emplace(file.path().stem().string(), file.path());
    if (!isNew) throw std::logic_error(file.path().string() + " has the name of " + known->second.string());
  }
  Json ofFeatures;
  for (const auto& [name, make] : Feature::All()) {
    Feature& feature = *(features[name] = make());
    feature.server = this;
    if (tables.contains(name)) feature.table = Json::Read(tables[name]);
    const Json& piece = std::as_const(feature.table)["casino"];
    ExpectNews(piece, ofFeatures, "casino");
    ofFeatures.Lay(piece);
    for (const Json& product : feature.table["products"].Items()) {
      const std::string& id = product["id"].Text();
      ExpectNews(product, std::as_const(products)[id], id);
      products[id] = product;
    }
    for (const auto& [command, answer] : feature.answers) {
      if (!answering.emplace(command, &feature).second) throw std::logic_error("two features answer " + command);
    }
  }
  casino.Lay(ofFeatures);
  for (const auto& [name, file] : tables) {
    const bool isFeatures = file.parent_path() != data && file.parent_path() != data / "machines";
    if (isFeatures && !features.contains(name)) throw std::logic_error(file.string() + " is the table of no feature");
  }
  RestorePlayers();
}

GameServer::~GameServer() { KeepPlayers(); }

// A flight moves the morning by some hours, also one over the date line. Nobody has left out a day that is not over yet
// where he was, and whoever only turns the clock gets one day ahead, and no further.
void GameServer::TravelAlong(std::int64_t aheadBefore) {
  const std::int64_t there = (Now() + aheadBefore) / day;
  if (there > firstDay + 1) return;
  const double days = static_cast<double>(aheadBefore - daysAhead) / day;
  daysAhead += std::min<std::int64_t>(std::lround(days), 1) * day;
  if (there == firstDay + 1 && Today() > there) daysAhead -= day;
}

std::int64_t GameServer::Now() const {
  return openedAt + static_cast<std::int64_t>(1000 * (Platform::Time::Now() + ahead));
}

void GameServer::PassTime(double seconds) {
  ahead += seconds;
  const std::int64_t second = Now() / 1000;
  if (std::exchange(lastSecond, second) == second) return;
  for (auto& [device, player] : players) {
    if (player.client != nobody) Tell([&](Feature& feature) { feature.TimePassed(player); });
  }
  KeepPlayers();
}

bool GameServer::IsOn(const std::string& feature, const Player& player) const {
  return features.at(feature)->IsOn(player);
}

void GameServer::Tell(const std::function<void(Feature& feature)>& hook) {
  for (const auto& [name, feature] : features) {
    try {
      hook(*feature);
    } catch (const Refusal&) {
      throw;
    } catch (const std::exception& fault) {
      throw std::runtime_error(name + ": " + fault.what());  // "map::at" alone helps nobody
    }
  }
}

// Talking

void GameServer::Say(Client client, const std::string& type, const std::string& command, const std::string& id,
                     Json data, const Json& extra) {
  if (client == nobody) return;
  data["serverTime"] = Now();
  Json frame = {{"type", type}, {"command", command}, {"requestId", id}, {"data", data}};
  frame.Lay(extra);
  const std::string text = frame.Write();
  if (client == asked.client) said.push_back(text);
  send(client, text);
}

void GameServer::Respond(const Json& data) {
  isAnswered = true;
  Say(asked.client, "RESPONSE", asked.command, asked.id, data, {{"success", true}});
}

// A client sends what must not get lost again and again, until any good answer has its id.
void GameServer::Refuse(const std::string& error) {
  Say(asked.client, "RESPONSE", asked.command, asked.id, {{"error", error}, {"errorCode", error}},
      {{"success", false}});
  if (IsReliable(asked.command)) Say(asked.client, "RESPONSE", Ping, asked.id, {}, {{"success", true}});
}

// Whoever asks for what he has had already may have missed the answer.
void GameServer::TellHowThingsStand() {
  Player* const player = IsReliable(asked.command) ? FindPlayer(asked.params["appToken"].Text()) : nullptr;
  if (!player) return;
  player->Update("PlayerUpdate", {{"player", player->Summary()}});
  Tell([&](Feature& feature) { feature.CameBack(*player); });
}

void GameServer::Announce(const std::string& event, const Json& data) {
  for (const Client client : clients) Say(client, "EVENT", event, NextId(), data);
}

void GameServer::Greet(Client client) {
  clients.push_back(client);
  for (const auto& [event, data] : casino["greeting"].Members()) Say(client, "EVENT", event, NextId(), data);
}

void GameServer::Leave(Client client) {
  for (auto& [device, player] : players) {
    if (player.client == client) player.client = nobody;
  }
}

void GameServer::Hear(Client client, const std::string& text) {
  const Json frame = Json::Parse(text, mostMembers);
  const std::string& id = frame["requestId"].Text();
  const auto known = std::ranges::find(answers, id, &decltype(answers)::value_type::first);
  if (known != answers.end()) {
    for (const std::string& answer : known->second) send(client, answer);
    Player* const player = FindPlayer(frame["params"]["appToken"].Text());
    if (player) Tell([&](Feature& feature) { feature.CameBack(*player); });
    return;
  }
  asked = {frame["command"].Text(), id, client, frame["params"]};
  said.clear();
  isAnswered = false;
  try {
    Handle();
    if (!isAnswered) Respond({});
  } catch (const Refusal& refusal) {
    Refuse(refusal.what());
    TellHowThingsStand();
  } catch (const std::exception& fault) {
    Platform::Log::Error(asked.command + " cannot be answered: " + fault.what());
    Refuse("Fault");
  }
  if (IsKnownAgain(asked.command)) {
    answers.emplace_back(asked.id, said);
    if (answers.size() > mostAnswers) answers.pop_front();
  }
  // The app store forgets a purchase that was delivered. All else may wait until the second is over.
  if (std::exchange(asked, {}).command == ValidatePurchaseReceipt) KeepPlayers();
}

void GameServer::Handle() {
  static const std::map<std::string_view, void (GameServer::*)()> own = {{Ping, &GameServer::Acknowledge},
                                                                         {SendAnalytic, &GameServer::Acknowledge},
                                                                         {GetAssetMap, &GameServer::GiveAssetMap},
                                                                         {LoginGuest, &GameServer::LogInGuest},
                                                                         {LoginFacebook, &GameServer::LogInFacebook},
                                                                         {LoginEmail, &GameServer::LogInEmail},
                                                                         {LoginAuto, &GameServer::LogInAgain},
                                                                         {AuthenticateUser, &GameServer::Authenticate}};
  if (refusedCommands.erase(asked.command)) throw Refusal("Refused");
  if (const auto handler = own.find(asked.command); handler != own.end()) return (this->*handler->second)();
  const auto feature = answering.find(asked.command);
  if (feature == answering.end()) {
    Platform::Log::Warning("No feature of the practice server answers " + asked.command);
    throw Refusal("UnknownCommand");
  }
  Player& player = PlayerWith(asked.params["appToken"].Text());
  const bool isAnotherHere = std::ranges::any_of(
      players, [&](const auto& each) { return &each.second != &player && each.second.client == asked.client; });
  if (isAnotherHere) throw Refusal("SignedInAsAnother");
  player.client = asked.client;
  feature->second->answers.at(asked.command)(player, asked.params);
  if (!isAnswered) player.Answer();
}

void GameServer::GiveAssetMap() { Respond(describeContent()); }

// Players

static Platform::KeptFile PlayersFile() { return Platform::KeptFile("practice-players.json"); }

void GameServer::RestorePlayers() {
  keptPlayers = PlayersFile().Read();
  if (keptPlayers.empty()) return;
  try {
    const Json kept = Json::Parse(keptPlayers);
    for (const auto& [device, account] : kept.Members()) {
      Player& player = players.try_emplace(device, *this, account).first->second;
      // Whoever makes games gives some another name, or takes them away.
      for (const char* seats : {"seats", "highLimitSeats"}) {
        std::erase_if(player["machines"][seats].Members(),
                      [&](const auto& seat) { return !machines.contains(seat.first); });
      }
    }
  } catch (const std::exception& damage) {
    Platform::Log::Warning(std::string("The practice server has forgotten its players: ") + damage.what());
  }
}

void GameServer::KeepPlayers() {
  Json kept = Json::Object();
  for (const auto& [device, player] : players) kept[device] = player.account;
  const std::string text = kept.Write();
  if (text == keptPlayers || !PlayersFile().Write(text)) return;  // there may be room again in a second
  keptPlayers = text;
  ClockFile().Write(fmt::format("{} {} {} {}", Platform::WallClock::Now(), Now(), Today(), daysAhead));
}

static std::string TicketOf(const std::string& token) { return Platform::Hash128::Of(token).Text(); }

Player& GameServer::PlayerOn(const std::string& device) {
  const auto [place, isNew] = players.try_emplace(device, *this, casino["newPlayer"]);
  if (isNew) place->second["id"] = fmt::format("{:024x}", players.size());
  return place->second;
}

void GameServer::Forget(Player& player) {
  const std::string id = player["id"].Text();
  player.account = casino["newPlayer"];
  player["id"] = Platform::Hash128::Of(id).Text().substr(0, id.size());
  player.client = nobody;
}

Player* GameServer::FindPlayer(const std::string& token) {
  const std::string ticket = TicketOf(token);
  for (auto& [device, player] : players) {
    if (player["ticket"].Text() == ticket) return &player;
  }
  return nullptr;
}

Player& GameServer::PlayerWith(const std::string& token) {
  Player* const player = FindPlayer(token);
  if (!player) throw Refusal("UnknownToken");
  return *player;
}

void GameServer::LogInGuest() { LogIn(PlayerOn(asked.params["uniqueDeviceId"].Text())); }

// A guest takes along what he has, unless somebody plays here already under the name that he has there. Then he is told
// that he is that one now, and finds what he had when he disconnects. Of whoever has deleted his account only the name
// is left, and goes to the guest's device. One who has shut himself out keeps it.
void GameServer::LogInFacebook() {
  const std::string name = "facebook " + TicketOf(asked.params["userAccessToken"].Text());
  const Player* const guest = FindPlayer(asked.params["appToken"].Text());
  const auto place = std::ranges::find_if(players, [&](const auto& each) { return &each.second == guest; });
  const std::string device = place == players.end() || place->first.starts_with("facebook ") ? "" : place->first;
  const auto known = players.find(name);
  bool isTaken = known != players.end() && known->second["firstDay"];
  if (known != players.end()) Tell([&](Feature& feature) { isTaken |= feature.IsExcluded(known->second); });
  if (!device.empty() && !isTaken) {
    auto moving = players.extract(place), deleted = players.extract(name);
    if (deleted) deleted.key() = device;
    moving.key() = name;
    players.insert(std::move(moving));
    players.insert(std::move(deleted));
  }
  Player& player = PlayerOn(name);
  player["account"]["isConnected"] = player["account"]["isAmongFriends"] = true;
  const bool isAnother = !device.empty() && isTaken;
  player["cameFrom"] = asked.params["uniqueDeviceId"];  // where the guest is that he was, if there is one
  LogIn(player, isAnother ? "accountSwitch" : "");
}

void GameServer::Disconnect(Player& player) {
  const auto guest = players.find(player["cameFrom"].Text());
  if (guest == players.end() || !guest->second["firstDay"]) return;
  player.Answer();
  asked.command = LoginGuest;
  asked.id = NextId();
  LogIn(guest->second, "accountSwitch");
}

void GameServer::LogInEmail() {
  Player* player = nullptr;
  Tell([&](Feature& feature) { player = player ? player : feature.Recognize(asked.params); });
  if (!player) throw Refusal("UnknownAccount");
  (*player)["cameFrom"] = {};  // that was on another device
  LogIn(*player);
}

void GameServer::LogInAgain() {
  const std::string& token = asked.params["appToken"].Text();
  Welcome(PlayerWith(token), token);
}

void GameServer::LogIn(Player& player, const std::string& dialog) {
  static std::random_device secret;
  const std::string token = fmt::format("{:08x}{:08x}{:08x}{:08x}", secret(), secret(), secret(), secret());
  player["ticket"] = TicketOf(token);  // nobody can sign in with what is kept
  Welcome(player, token, dialog);
}

// Who was somebody else before hears no more of that account.
void GameServer::Connect(Player& player) {
  Leave(asked.client);
  player.client = asked.client;
  lastPlayer = &player;
}

void GameServer::Welcome(Player& player, const std::string& token, const std::string& dialog) {
  Connect(player);
  if (!player["firstDay"]) {
    player["firstDay"] = Today();
    player["since"] = Now();
  }
  Json data = casino["login"];
  data["appToken"] = token;
  if (!dialog.empty()) data["showDialog"] = dialog;
  data["player"].Lay(player.Summary());
  Tell([&](Feature& feature) { feature.SigningIn(player, data); });
  player.Answer(data);
  for (const auto& [update, content] : casino["updates"].Members()) player.Update(update, content);
  Tell([&](Feature& feature) { feature.SignedIn(player); });
  Tell([&](Feature& feature) { feature.CameHome(player); });
}

// The connection was lost. What must not get lost is sent again by the client.
void GameServer::Authenticate() {
  const std::string& token = asked.params["appToken"].Text();
  Player* const known = FindPlayer(token);
  // He may have connected just before, and does not know his new token yet.
  const std::string name = "facebook " + TicketOf(asked.params["userAccessToken"].Text());
  Player& player = known ? *known : PlayerOn(players.contains(name) ? name : asked.params["uniqueDeviceId"].Text());
  player["ticket"] = TicketOf(token);
  Connect(player);
  player.Answer({{"appToken", token}, {"player", player.Summary()}});
  Tell([&](Feature& feature) { feature.Reconnected(player, asked.params); });
  Tell([&](Feature& feature) { feature.CameBack(player); });
}

// Letters

void GameServer::Write(const std::string& to, const std::string& text) {
  letters += "To " + to + "\n" + text + "\n\n";
  Platform::KeptFile("practice-letters.txt").Write(letters);
  if (onLetter) onLetter(to, text);
}

void GameServer::OpenLink(const std::string& link) {
  Tell([&](Feature& feature) { feature.LinkOpened(link); });
}

void GameServer::AdWatched(const std::string& placement, const std::string& machine) {
  if (lastPlayer) Tell([&](Feature& feature) { feature.AdWatched(*lastPlayer, placement, machine); });
}

}  // namespace Practice
