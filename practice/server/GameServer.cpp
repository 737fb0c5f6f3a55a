#include "GameServer.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <random>

#include "base/NetworkUtils.h"
#include "base/ServerCommands.h"
#include "base/TakeValue.h"
#include "platform/Log.h"
#include "platform/Time.h"
#include "platform/bundles/Hash128.h"
#include "platform/storage/KeptFile.h"

namespace Practice {

using namespace ServerCommands;
using Integration::NetworkUtils;

static constexpr size_t mostAnswers = 50;

namespace {

// What the client is told when it asks for something that cannot be.
class Refusal : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

}  // namespace

static bool IsReliable(const std::string& command) {
  return std::ranges::find(OutboundCommandsToSave, command) != std::end(OutboundCommandsToSave);
}

GameServer::GameServer(const std::filesystem::path& data, std::uint64_t seed)
    : casino(ReadTable(data / "casino.json")), carousel(ReadTable(data / "carousel.json")), random(seed) {
  using namespace std::chrono;
  openedAt = duration<double, std::milli>(system_clock::now().time_since_epoch()).count();
  const INetworkData jackpots = ReadTable(data / "jackpots.json");
  for (const auto& table : std::filesystem::directory_iterator(data / "machines")) {
    const std::string name = table.path().stem().string();
    machines.try_emplace(name, table.path(), jackpots[name]);
  }
  RestoreAccounts();
}

std::int64_t GameServer::Now() const { return static_cast<std::int64_t>(openedAt + 1000 * Platform::Time::Now()); }

// Talking

Message GameServer::Frame(const std::string& type, const std::string& command, const std::string& id,
                          Message data) const {
  Message frame;
  frame.Set("type", type);
  frame.Set("command", command);
  frame.Set("requestId", id);
  data.Set("serverTime", Now());
  frame.Set("data", data);
  return frame;
}

void GameServer::Say(const std::string& type, const std::string& command, const Message& data) {
  said.push_back(Frame(type, command, NextId(), data).Text());
}

void GameServer::Respond(const Request& request, const Message& data) {
  Message frame = Frame("RESPONSE", request.command, request.id, data);
  frame.Set("success", true);
  said.push_back(frame.Text());
}

// A client sends what must not get lost again and again, until any good answer has its id.
void GameServer::Refuse(const Request& request, const std::string& error) {
  Message frame = Frame("RESPONSE", request.command, request.id, {});
  frame.Set("success", false);
  frame.Set("data/error", error);
  said.push_back(frame.Text());
  if (IsReliable(request.command)) Respond({Ping, request.id, {}}, {});
}

GameServer::Texts GameServer::Greet() {
  for (const INetworkData& event : casino["greeting"].ChildData()) Say("EVENT", event.Name(), Message(event));
  return std::exchange(said, {});
}

GameServer::Texts GameServer::Answer(const std::string& text) {
  const INetworkData frame = Integration::NetworkUtils::TransformResponseData(text);
  const Request request{frame["command"].GetStringData(), frame["requestId"].GetStringData(), frame["params"]};
  const auto known =
      std::find_if(answers.begin(), answers.end(), [&](const auto& answer) { return answer.first == request.id; });
  if (known != answers.end()) return known->second;
  try {
    Handle(request);
  } catch (const Refusal& refusal) {
    Refuse(request, refusal.what());
  } catch (const std::exception& fault) {
    Platform::Log::Error(request.command + " cannot be answered: " + fault.what());
    Refuse(request, "Fault");
  }
  if (IsReliable(request.command)) {
    answers.emplace_back(request.id, said);
    if (answers.size() > mostAnswers) answers.pop_front();
  }
  KeepAccounts();
  return std::exchange(said, {});
}

void GameServer::Handle(const Request& request) {
  static const std::map<std::string_view, void (GameServer::*)(const Request&)> handlers = {
      {GetAssetMap, &GameServer::GiveAssetMap},
      {LoginGuest, &GameServer::LogInGuest},
      {LoginFacebook, &GameServer::LogInFacebook},
      {LoginAuto, &GameServer::LogInAgain},
      {AuthenticateUser, &GameServer::Authenticate},
      {GetMachineInfo, &GameServer::OpenMachine},
      {GetSpinResult, &GameServer::Spin},
      {GetCheatSpinResult, &GameServer::Spin},
      {SetPowerHitData, &GameServer::SaveProgress},
      {PresentationComplete, &GameServer::CompletePresentation},
      {ReturnToLobby, &GameServer::LeaveMachine},
      {ValidatePurchaseReceipt, &GameServer::ValidateReceipt},
      {InGamePurchase, &GameServer::BuyForDiamonds},
      {Ping, &GameServer::Acknowledge},
      {SendAnalytic, &GameServer::Acknowledge},
      {AppLinkURL, &GameServer::Acknowledge},
      {NotificationAccessToken, &GameServer::Acknowledge},
      {NotificationsEnabled, &GameServer::Acknowledge},
      {UpdateSettings, &GameServer::Acknowledge},
      {SetDefaultCasinoStorePage, &GameServer::Acknowledge},
      {ChangeRoom, &GameServer::Acknowledge},
      {RefreshPromo, &GameServer::Acknowledge},
      {LogoutFacebook, &GameServer::Acknowledge},
      {AcknowledgeEvent, &GameServer::Acknowledge},
      {CasinoSetPowerHitData, &GameServer::Acknowledge},
      {CasinoPresentationComplete, &GameServer::Acknowledge},
      {NotifyPendingPurchase, &GameServer::Acknowledge},
      {CancelPendingPurchase, &GameServer::Acknowledge},
  };
  if (request.command == refusedCommand) {
    refusedCommand.clear();
    throw Refusal("Refused");
  }
  const auto handler = handlers.find(request.command);
  if (handler == handlers.end()) throw Refusal("UnknownCommand");
  (this->*handler->second)(request);
}

// Accounts

// Players come back with their coins. What they have in the machines is forgotten.
static Platform::KeptFile AccountsFile() { return Platform::KeptFile("practice-accounts.json"); }

void GameServer::RestoreAccounts() {
  keptAccounts = AccountsFile().Read();
  if (keptAccounts.empty()) return;
  try {
    for (const INetworkData& kept : NetworkUtils::TransformResponseData(keptAccounts)["accounts"].ChildData()) {
      Account& account = AccountOf(kept["device"].GetStringData());
      account.ticket = kept["ticket"].GetStringData();
      account.coins = kept["coins"].GetLongData();
      account.diamonds = kept["diamonds"].GetLongData();
      Integration::TakeValue(kept["level"], account.level);
      Integration::TakeValue(kept["levelProgress"], account.levelProgress);
      for (const INetworkData& each : kept["receipts"].ChildData()) account.receipts.push_back(each.GetStringData());
      players[account.ticket] = &account;
    }
  } catch (const Integration::NetworkDataError& damage) {
    Platform::Log::Warning(std::string("The practice server has forgotten its players: ") + damage.what());
  }
}

void GameServer::KeepAccounts() {
  std::vector<Message> all;
  for (const auto& [device, account] : accounts) {
    Message& kept = all.emplace_back();
    kept.Set("device", device);
    kept.Set("ticket", account.ticket);
    kept.Set("coins", account.coins);
    kept.Set("diamonds", account.diamonds);
    kept.Set("level", account.level);
    kept.Set("levelProgress", account.levelProgress);
    kept.Set("receipts", account.receipts);
  }
  Message kept;
  kept.Set("accounts", all);
  const std::string text = kept.Text();
  if (text != std::exchange(keptAccounts, text)) AccountsFile().Write(text);
}

static std::string TicketOf(const std::string& token) { return Platform::Hash128::Of(token).Text(); }

GameServer::Account& GameServer::PlayerOf(const Request& request) {
  const auto player = players.find(TicketOf(request.params["appToken"].GetStringData()));
  if (player == players.end()) throw Refusal("UnknownToken");
  return *player->second;
}

GameServer::Account& GameServer::AccountOf(const std::string& device) {
  const auto [place, isNew] = accounts.try_emplace(device);
  Account& account = place->second;
  if (isNew) {
    account.id = fmt::format("{:024x}", accounts.size());
    account.coins = casino["player"]["coins"].GetLongData();
    account.diamonds = casino["player"]["extension"]["diamonds"].GetLongData();
    account.level = casino["player"]["level"].GetIntData();
    account.levelProgress = casino["player"]["levelProgress"].GetFloatData();
    for (const auto& [name, machine] : machines) account.seats.emplace(name, machine);
  }
  return account;
}

void GameServer::AddPlayer(Message& data, const Account& player) const {
  data.Set("player/updatedTime", Now());
  data.Set("player/accountId", player.id);
  data.Set("player/coins", player.coins);
  data.Set("player/level", player.level);
  data.Set("player/levelProgress", player.levelProgress);
}

void GameServer::LogInGuest(const Request& request) {
  LogIn(request, AccountOf(request.params["uniqueDeviceId"].GetStringData()));
}

// Whoever the social network lets in has an account of his own here.
void GameServer::LogInFacebook(const Request& request) {
  LogIn(request, AccountOf("facebook " + TicketOf(request.params["userAccessToken"].GetStringData())));
}

void GameServer::LogIn(const Request& request, Account& player) {
  static std::random_device secret;
  const std::string token = fmt::format("{:08x}{:08x}{:08x}{:08x}", secret(), secret(), secret(), secret());
  players.erase(player.ticket);
  player.ticket = TicketOf(token);
  players[player.ticket] = &player;
  Welcome(request, player, token);
}

void GameServer::LogInAgain(const Request& request) {
  Welcome(request, PlayerOf(request), request.params["appToken"].GetStringData());
}

// The client needs all of this before it shows the lobby, the rooms twice, and in this order.
void GameServer::Welcome(const Request& request, Account& player, const std::string& token) {
  lastPlayer = &player;
  player.openMachine.clear();
  Message data(casino["login"]);
  data.Set("appToken", token);
  data.Set("player", casino["player"]);
  data.Set("player/extension/diamonds", player.diamonds);
  AddPlayer(data, player);
  data.Set("carouselData", carousel);
  Respond(request, data);
  Say("UPDATE", "CarouselUpdate", Message(carousel));
  for (const INetworkData& update : casino["updates"].ChildData()) Say("UPDATE", update.Name(), Message(update));
  Say("UPDATE", "ProgressiveJackpotUpdate", JackpotsOf(player));
}

Message GameServer::JackpotsOf(const Account& player) const {
  Message data;
  data.Set("currentState", Message());
  for (const auto& [name, seat] : player.seats) {
    for (const auto& [jackpot, holds] : seat.Jackpots()) {
      const std::string level = fmt::format("currentState/{}/GameTriggered/levels/{}/", name, jackpot);
      data.Set(level + "type", "Personal");
      data.Set(level + "mechanism", "Standard");
      data.Set(level + "amountByBetStop", holds);
      data.Set(level + "growthPerHourByBetStop", std::vector<std::int64_t>(holds.size()));
    }
  }
  return data;
}

// The connection was lost. What must not get lost is sent again by the client; two answers it cannot ask for again.
void GameServer::Authenticate(const Request& request) {
  const std::string token = request.params["appToken"].GetStringData(), ticket = TicketOf(token);
  if (!players.contains(ticket)) players[ticket] = &AccountOf(request.params["uniqueDeviceId"].GetStringData());
  Account& player = *players.at(ticket);
  lastPlayer = &player;
  Message data;
  data.Set("appToken", token);
  AddPlayer(data, player);
  Respond(request, data);

  const bool isInLobby = request.params["machineId"].GetStringData() == "Lobby";
  if (isInLobby && !player.openMachine.empty()) {
    const Integration::StringData machine("machineId", player.openMachine), ticket("appToken", token);
    OpenMachine({GetMachineInfo, NextId(), Integration::ObjectData("params", {machine, ticket})});
  } else if (!isInLobby && player.openMachine.empty()) {
    LeaveMachine({ReturnToLobby, NextId(), request.params});
  }
}

// Playing

Seat& GameServer::SeatOf(const Request& request) {
  const auto seat = PlayerOf(request).seats.find(request.params["machineId"].GetStringData());
  if (seat == PlayerOf(request).seats.end()) throw Refusal("UnknownMachine");
  return seat->second;
}

void GameServer::OpenMachine(const Request& request) {
  const Seat& seat = SeatOf(request);
  Account& player = PlayerOf(request);
  player.openMachine = request.params["machineId"].GetStringData();
  Message data;
  data.Set("machineId", player.openMachine);
  data.Set("freeSpinType", "MinBet");  // for those who cannot pay for any bet
  seat.Describe(data);
  AddPlayer(data, player);
  Respond(request, data);
}

INetworkData GameServer::ChooseOutcome(const Machine& machine, const INetworkData& params) {
  if (params["cheatCode"]) return machine.Outcomes().at(static_cast<size_t>(params["cheatCode"].GetIntData()));
  if (nextOutcomes.empty()) return machine.DrawOutcome(random);
  const std::string name = nextOutcomes.front();
  nextOutcomes.pop_front();
  return machine.Outcome(name);
}

void GameServer::Spin(const Request& request) {
  Account& player = PlayerOf(request);
  Seat& seat = SeatOf(request);
  INetworkData outcome;
  std::int64_t price = 0;
  if (!seat.IsInFeature()) {
    const INetworkData offer = request.params["useFreeMinBet"];
    const bool isFree = offer && offer.GetBoolData();
    const Bet bet = seat.At().BetAt(isFree ? 0 : request.params["BetInformation"]["ServerBetStopIndex"].GetIntData());
    if (!isFree) price = bet.total;
    if (price > player.coins) throw Refusal("NotEnoughCoins");
    outcome = ChooseOutcome(seat.At(), request.params);
    seat.Begin(outcome, bet);
  }
  seat.Save(request.params);
  const Seat::Result result = seat.Spin();
  player.coins += result.win - price;
  // The client wants to know of a jackpot before it reads what the spin has won.
  if (!result.jackpot.empty()) SayJackpotHit(request, seat, result);
  if (price > 0) GainExperience(player);
  // Nobody has to stop playing here.
  if (player.coins < seat.At().BetAt(0).total) player.coins += casino["player"]["coins"].GetLongData();

  Message data;
  data.Set("spinResult", seat.LastSpin());
  if (outcome && request.command == GetCheatSpinResult) data.Set("spinResult/CheatName", outcome["name"]);
  AddPlayer(data, player);
  Respond(request, data);
}

// So many paid spins make a level, and every level brings coins.
void GameServer::GainExperience(Account& player) {
  const INetworkData levels = casino["levels"];
  player.levelProgress += 1 / levels["spins"].GetFloatData();
  if (player.levelProgress < 1) return;
  player.levelProgress = 0;
  ++player.level;
  player.coins += levels["coins"].GetLongData();
  Message data;
  data.Set("endLevel", player.level);
  data.Set("totalCoinRewards", levels["coins"]);
  data.Set("totalVIPXPRewards", 0);
  AddPlayer(data, player);
  data.Set("player/nextLevel", casino["player"]["nextLevel"]);
  Say("NOTIFICATION", "LevelUp", data);
}

void GameServer::SayJackpotHit(const Request& spin, const Seat& seat, const Seat::Result& result) {
  const std::string hit = "byTrigger/GameTriggered/" + result.jackpot;
  Message data;
  data.Set("machineId", spin.params["machineId"]);
  data.Set("suppressPopup", true);
  data.Set(hit + "/type", "Personal");
  data.Set(hit + "/amount", result.jackpotAmount);
  data.Set(hit + "/betStopResets", seat.Jackpots().at(result.jackpot));
  Say("EVENT", "ProgressiveJackpotHit", data);
}

void GameServer::SaveProgress(const Request& request) {
  SeatOf(request).Save(request.params);
  Respond(request, {});
}

void GameServer::CompletePresentation(const Request& request) {
  SeatOf(request).CompletePresentation();
  Respond(request, {});
}

void GameServer::LeaveMachine(const Request& request) {
  Account& player = PlayerOf(request);
  const auto seat = player.seats.find(player.openMachine);
  // Not every game says when it has shown everything.
  if (seat != player.seats.end() && !seat->second.IsInFeature()) seat->second.CompletePresentation();
  player.openMachine.clear();
  Say("UPDATE", "CasinoWidgetPanelUpdate", Message(casino["updates"]["CasinoWidgetPanelUpdate"]));
  Message data;
  AddPlayer(data, player);
  Respond(request, data);
}

// The store

INetworkData GameServer::Product(const std::string& id) const {
  for (const INetworkData& tab : casino["updates"]["StoreInventoryUpdate"]["coinStore"]["tabs"].ChildData()) {
    for (const INetworkData& product : tab["inventory"].ChildData()) {
      if (product["id"].GetStringData() == id) return product;
    }
  }
  throw Refusal("UnknownProduct");
}

// A receipt names what was sold: "practice.coins.small/4f0c…". It pays once, and for nothing else.
void GameServer::ValidateReceipt(const Request& request) {
  Account& player = PlayerOf(request);
  const INetworkData product = Product(request.params["productId"].GetStringData());
  const std::string receipt = request.params["receipt"].GetStringData();
  const std::string storeId = receipt.substr(0, receipt.find('/'));
  Respond(request, {});

  Message data;
  data.Set("productId", product["id"]);
  data.Set("storeId", storeId);
  const bool isKnown = std::ranges::any_of(accounts, [&](const auto& account) {
    const auto& receipts = account.second.receipts;
    return std::ranges::find(receipts, receipt) != receipts.end();
  });
  if (isKnown) {
    Say("EVENT", "ClearPurchaseStoreId", data);
  } else if (storeId != product["storeId"].GetStringData() || storeId == receipt) {
    Say("EVENT", "PurchaseValidationFailure", data);
  } else {
    player.receipts.push_back(receipt);
    Deliver(product, player);
  }
}

void GameServer::Deliver(const INetworkData& product, Account& player) {
  const std::int64_t coins = product["deliverables"]["Coins"]["amount"].GetLongData();
  player.coins += coins;
  Message data;
  data.Set("productId", product["id"]);
  data.Set("storeId", product["storeId"]);
  data.Set("numPurchases", static_cast<std::int64_t>(player.receipts.size()));
  AddPlayer(data, player);
  Message bought = Frame("EVENT", "PurchaseValidationSuccess", NextId(), data);
  bought.Set("passThrough/eventId", NextId());  // comes back when the client has taken note of it
  said.push_back(bought.Text());

  Message coinsAward;
  coinsAward.Set("type", "Coins");
  coinsAward.Set("amount", coins);
  Message award;
  award.Set("accountId", player.id);
  award.Set("actionType", "Generic");
  award.Set("deliverables", std::vector{coinsAward});
  Say("EVENT", "TriggerAwardSequencePresentationEvent", award);
}

void GameServer::BuyForDiamonds(const Request& request) {
  Account& player = PlayerOf(request);
  const INetworkData product = Product(request.params["productId"].GetStringData());
  const std::int64_t price = product["priceList"]["Diamonds"]["amount"].GetLongData();
  if (price > player.diamonds) throw Refusal("NotEnoughDiamonds");
  player.diamonds -= price;
  player.coins += product["deliverables"]["Coins"]["amount"].GetLongData();
  Message data;
  AddPlayer(data, player);
  data.Set("player/extension/diamonds", player.diamonds);
  Respond(request, data);
}

// Pays what the place offers.
GameServer::Texts GameServer::AdWatched(const std::string& placement) {
  Message data;
  data.Set("advertisementId", placement);
  data.Set("state", "Failed");
  for (const INetworkData& offer : casino["updates"]["IntegratedAdButton"]["buttonDetails"].ChildData()) {
    if (!lastPlayer || offer["advertisementId"].GetStringData() != placement) continue;
    lastPlayer->coins += offer["reward"].GetLongData();
    data.Set("state", "Granted");
    data.Set("amount", offer["reward"]);
    AddPlayer(data, *lastPlayer);
  }
  KeepAccounts();
  Say("EVENT", "IntegratedAdReward", data);
  return std::exchange(said, {});
}

void GameServer::GiveAssetMap(const Request& request) {
  Message data;
  describeContent(data);
  Respond(request, data);
}

}  // namespace Practice
