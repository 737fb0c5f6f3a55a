#include "base/commands/play/Machines.h"

#include <algorithm>
#include <set>

#include "base/commands/play/Carousel.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/play/Levels.h"
#include "platform/Log.h"
#include "practice/server/Feature.h"
#include "practice/server/Seat.h"

namespace Practice {

// The slot machines. What a player has left at one, a feature in the middle of its free games for example, he finds
// there again.
class Machines : public Feature {
 public:
  Machines() {
    On(ServerCommands::GetMachineInfo, &Machines::Open);
    On(ServerCommands::GetSpinResult, &Machines::Spin);
    On(ServerCommands::GetCheatSpinResult, &Machines::Spin);
    On(ServerCommands::SetPowerHitData, &Machines::Save);
    On(ServerCommands::PresentationComplete, &Machines::CompletePresentation);
    On(ServerCommands::ReturnToLobby, &Machines::Leave);
  }

  void SigningIn(Player& player, Json&) override {
    Json& own = player["machines"];
    own["open"] = {};
    const Json unseen = std::exchange(own["unseen"], {});
    for (const auto& [id, news] : unseen.Members()) own["news"].Add(news);
    player.BeginVisit(true);
  }
  void SignedIn(Player& player) override {
    begun.clear();
    SayHighestBet(player);
    SayPanels(player);
    SayJackpots(player);
  }
  // News opens with the lobby. A moment later it would come between the player and the game that he reaches for.
  void CameHome(Player& player) override {
    if (!server->isTalkative) return TellNews(player);
    player["machines"]["arrived"] = server->Now();
  }
  void Reconnected(Player& player, const Json& request) override;
  void TimePassed(Player& player) override {
    if (server->Now() >= player["machines"]["jackpotsToldAt"].Long() + 10 * 60 * 1000) SayJackpots(player);
    Json& arrived = player["machines"]["arrived"];
    if (!arrived || server->Now() < arrived.Long() + 3000) return;
    arrived = {};
    TellNews(player);
  }
  void RoomChanged(Player& player) override { SayJackpots(player); }
  void PanelsChanged(Player& player) override { SayPanels(player); }
  void Received(Player& player, const std::string& kind, std::int64_t amount) override {
    if (kind == "PlayerLevel") SayHighestBet(player);
  }
  void EventSeen(Player& player, const std::string& passThrough) override {
    std::erase_if(player["machines"]["unseen"].Members(), [&](const auto& news) { return news.first == passThrough; });
    const std::string id = passThrough.substr(passThrough.find(' ') + 1);
    if (!server->machines.contains(id)) return;
    std::erase_if(KeptAt(player, id)["praise"].Items(),
                  [&](const Json& praise) { return praise["command"].Text() + " " + id == passThrough; });
  }

 private:
  static constexpr char lobby[] = "Lobby";

  // What there is no time for now waits for his next visits. The day begins whatever else he has heard of.
  void TellNews(Player& player) {
    using enum Turn;
    for (const Turn turn : {First, Won, News, Offer}) {
      if (turn == News) TellWhatWaits(player);
      // Whoever always closes the app in a game never comes home from one, and has something else to hear first
      // whenever he signs in. So every few days he gets one thing that he has won all the same, each time another one.
      const bool neverComesHome = turn == Won && server->Now() > player["stoppedAt"].Long() + 4 * GameServer::day;
      const bool isLate = neverComesHome && server->Today() >= player["machines"]["wonOn"].Long() + 4;
      const int heard = player.HeardOnVisit();
      const auto mayHear = [&] {
        return turn == First || player.MayHearMore(turn == Won) || (isLate && player.HeardOnVisit() == heard);
      };
      std::vector<const Feature*> features;
      server->Tell([&](Feature& feature) {
        if (feature.TurnFor(player) == turn) features.push_back(&feature);
      });
      // Some have news every day, and would always come before the others.
      const bool takeTurns = turn == News || neverComesHome;
      const char* const order = turn == News ? "newsTurn" : "wonTurn";
      const auto first = takeTurns ? static_cast<size_t>(player["machines"][order].Long()) : 0;
      size_t asked = 0;
      for (; asked < features.size() && mayHear(); ++asked) {
        const Feature* const next = features[(first + asked) % features.size()];
        server->Tell([&](Feature& feature) {  // which names the one that fails
          if (&feature == next) feature.SettledInLobby(player);
        });
      }
      if (takeTurns && asked > 0) player["machines"][order] = (first + asked) % features.size();
      if (turn == Won && asked > 0) player["machines"]["wonOn"] = server->Today();
    }
  }
  // The oldest first, but of what he was given in a game, or with his app closed, he hears at once.
  static void TellWhatWaits(Player& player) {
    const auto isPrize = [](const Json& news) {
      return news["isHis"].Bool() || Player::TellsOfPrize(news["command"].Text(), news["data"]);
    };
    Json::List& waiting = player["machines"]["news"].Items();
    std::ranges::stable_partition(waiting, isPrize);
    while (!waiting.empty() && (isPrize(waiting.front()) || player.MayHearMore(true))) {
      Json news = std::move(waiting.front());
      waiting.erase(waiting.begin());
      if (news["data"]["player"]) news["data"]["player"] = player.Summary();  // his coins of then are long spent
      if (isPrize(news)) {
        player.EventUntilSeen(news["command"].Text(), news["data"]);
      } else {
        player.Event(news["command"].Text(), news["data"]);
      }
    }
  }

  const Machine& MachineOf(Player& player, const std::string& id) const {
    const auto& machines = player.IsInHighLimit() ? server->highLimitMachines : server->machines;
    const auto machine = machines.find(id);
    if (machine == machines.end()) {
      Platform::Log::Warning("There is no practice/server/data/machines/" + id + ".json");
      throw Refusal("UnknownMachine");
    }
    return machine->second;
  }
  // Free games that were won with small bets go on where they were won, and not among the high limits.
  static const char* SeatsOf(const Player& player) { return player.IsInHighLimit() ? "highLimitSeats" : "seats"; }
  Seat SeatOf(Player& player, const std::string& id) const {
    const Machine& machine = MachineOf(player, id);  // first, as asking for a seat makes one
    Json& machines = player["machines"];
    return Seat(machine, machines[SeatsOf(player)][id], server->Now(), &machines["shared"][SeatsOf(player)]);
  }

  static Json& KeptAt(Player& player, const std::string& id) { return player["machines"][SeatsOf(player)][id]; }

  // Whoever asks for an outcome wants to see that, and not the rest of another one. The lobby shows what the jackpots
  // hold, so those stay, and so does all that waits at other machines.
  void BeginAnew(Player& player, const std::string& id) {
    if (server->usualOutcome.empty() || !begun.insert(id).second) return;
    Json& seat = KeptAt(player, id);
    seat = {{"jackpots", seat["jackpots"]}, {"jackpotsSince", seat["jackpotsSince"]}};
  }

  void Open(Player& player, const Json& request) {
    const Json& place = request["extraMachineInfoRequestParams"];
    if (place["roomId"]) player["carousel"]["room"] = place["roomId"];
    const std::string& id = request["machineId"].Text();
    player.Answer(Enter(player, id));
    SayHighestBet(player);
    for (Json& praise : KeptAt(player, id)["praise"].Items()) praise["isMissed"] = true;
    CelebrateAtHome(player, id);
    server->Tell([&](Feature& feature) { feature.SatDown(player, place); });
    SayPanels(player);
  }
  void Spin(Player& player, const Json& request);
  void Save(Player& player, const Json& request) {
    SeatOf(player, request["machineId"].Text()).Save(request);
    CelebrateAtHome(player, request["machineId"].Text());
  }
  void CompletePresentation(Player& player, const Json& request) {
    SeatOf(player, request["machineId"].Text()).CompletePresentation();
    CelebrateAtHome(player, request["machineId"].Text());
  }
  void Leave(Player& player, const Json& request);

  // Some promotions open bets before their level.
  static int HighestBetOf(Player& player, const Machine& machine) {
    const int highest = machine.HighestBetStop(static_cast<int>(player.Has("PlayerLevel")));
    const auto all = static_cast<int>(machine.Info()["BetStops"].Items().size());
    return std::min(highest + player["superBet"]["bets"].Int(), all - 1);
  }
  Json Enter(Player& player, const std::string& id);
  bool IsWelcomed(Player& player);
  const Json& ChooseOutcome(Player& player, const Machine& machine, const Seat& seat, const Json& request, int betStop);
  std::int64_t TakeBet(Player& player, const Json& request, const Machine& machine, Seat& seat);
  void TellOfJackpot(Player& player, const std::string& id, const Seat::Result& result);
  void Praise(Player& player, const std::string& machine, std::int64_t win, std::int64_t bet, bool isBonus);
  static void Celebrate(Player& player, const std::string& machine, const std::string& command, const Json& data);
  static void CelebrateAtHome(Player& player, const std::string& machine);
  void SayPanels(Player& player);
  void SayHighestBet(Player& player, bool isSittingDown = false);
  void SayJackpots(Player& player);

  std::set<std::string> begun;  // machines that were opened since the player signed in
};

static const NewFeature<Machines> machines("machines");

// The bets of the high-limit room are counted behind those of the others.
static Json InHighLimit(const Json& savedStates) {
  Json::Object states;
  for (const auto& [stop, state] : savedStates.Members()) {
    states.emplace_back(std::to_string(std::stoi(stop) + 12), state);
  }
  return states;
}

Json Machines::Enter(Player& player, const std::string& id) {
  const Machine& machine = MachineOf(player, id);
  BeginAnew(player, id);
  Seat seat = SeatOf(player, id);
  // Whoever sits down here for the first time goes on with the bet that he plays elsewhere, as long as his coins last
  // a while.
  static constexpr int enoughBets = 50;
  if (const Json& lastBet = player["machines"]["lastBet"][SeatsOf(player)]; lastBet && !seat.LastSpin()) {
    int stop = std::min(lastBet.Int(), HighestBetOf(player, machine));
    while (stop > 0 && machine.BetAt(stop).total * enoughBets > player.Has("Coins")) --stop;
    seat.ChooseBet(stop);
  }
  Json data = seat.Describe();
  // So the next bet that he is told of is one that he does not have yet.
  for (int stop = 0; stop <= HighestBetOf(player, machine); ++stop) {
    Json& level = data["machineInfo"]["BetStops"].Items()[static_cast<size_t>(stop)]["level"];
    level = std::min(level.Long(), player.Has("PlayerLevel"));
  }
  player["machines"]["open"] = id;
  player.HasFound(ServerCommands::GameUnlocked, {{"machineId", id}});
  player["machines"]["isOutOfCoins"] = player.Has("Coins") < machine.BetAt(0).total;
  SayHighestBet(player, true);
  SayJackpots(player);
  data["machineId"] = id;
  data["freeSpinType"] = player.IsInHighLimit() ? "GameSwitch" : "MinBet";  // for those who cannot pay for any bet
  data["player"] = player.Summary();
  data["player"]["defaultRoom"] = player["carousel"]["room"];
  if (player.IsInHighLimit()) data["savedStates"] = InHighLimit(data["savedStates"]);
  return data;
}

void Machines::Leave(Player& player, const Json& request) {
  // Who has waited long for the answer asks again, and is there already. Tests come home so once more.
  const bool comesHome = bool(std::exchange(player["machines"]["open"], {})) || server->isTalkative;
  if (comesHome) player.BeginVisit();
  SayPanels(player);
  SayJackpots(player);
  player.Answer({{"player", player.Summary()}});
  if (comesHome) CameHome(player);
}

// Whoever was on the way out of a game gets there. For the way into one, the client asks again. A client that was sent
// away has closed its game without a word.
void Machines::Reconnected(Player& player, const Json& request) {
  const bool isInLobby = request["machineId"].Text() == lobby, isAtMachine{player["machines"]["open"]};
  if (isInLobby != isAtMachine) return;
  player["machines"]["open"] = {};
  if (isInLobby) player.BeginVisit();
  SayPanels(player);
  if (isInLobby) return CameHome(player);
  player.Say("RESPONSE", ServerCommands::ReturnToLobby, {{"player", player.Summary()}}, {{"success", true}});
}

// A new player soon sees what he plays for. By then he knows what an ordinary spin is like.
bool Machines::IsWelcomed(Player& player) {
  Json& left = player["machines"]["firstSpins"];
  if (left.Int() <= 0) return false;
  left += -1;
  if (left.Int() >= table["welcome"]["lastSpins"].Int()) return false;
  const bool isWelcomed = server->random.Range(0, table["welcome"]["oneIn"].Int()) == 0;
  if (isWelcomed) left = 0;
  return isWelcomed;
}

const Json& Machines::ChooseOutcome(Player& player, const Machine& machine, const Seat& seat, const Json& request,
                                    int betStop) {
  if (request["cheatCode"]) return machine["outcomes"][request["cheatCode"].Int()];
  std::string name = server->usualOutcome;
  if (!server->nextOutcomes.empty()) {
    name = server->nextOutcomes.front();
    server->nextOutcomes.pop_front();
  }
  if (!name.empty()) return machine.Outcome(name);
  if (const Json& due = seat.Due(betStop)) return due;
  return machine.DrawOutcome(server->random, betStop, IsWelcomed(player) ? Machine::Luck::Bonus : Machine::Luck::Any);
}

// A new spin, and what it costs. He may have won a contest or got a present since he was offered a free one.
std::int64_t Machines::TakeBet(Player& player, const Json& request, const Machine& machine, Seat& seat) {
  const bool isFree = request["useFreeMinBet"].Bool();
  const bool isOffered = player["machines"]["isOutOfCoins"].Bool() || player.Has("Coins") < machine.BetAt(0).total;
  if (isFree && (player.IsInHighLimit() || !isOffered)) throw Refusal("CanPay");
  const int stop = isFree ? 0 : request["BetInformation"]["ServerBetStopIndex"].Int();
  if (stop > HighestBetOf(player, machine)) throw Refusal("BetIsLocked");
  const std::int64_t price = isFree ? 0 : machine.BetAt(stop).total;
  if (price > player.Has("Coins")) throw Refusal("NotEnoughCoins");
  if (!isFree) player["machines"]["lastBet"][SeatsOf(player)] = stop;
  Json outcome = ChooseOutcome(player, machine, seat, request, stop);
  if (server->dealsLineWins && !std::as_const(outcome)["stops"].IsList()) {
    if (!outcome["stops"].IsObject()) outcome["stops"] = Json::Object();  // it was to lose
    outcome["stops"]["pays"] = std::vector<double>{0.3, 3};
  }
  seat.Begin(outcome, stop);
  return price;
}

// What the player says to a feature, whatever the game calls it: {"pick": "2"}, {"Accepted": false}.
static std::string AnswerIn(const Json& request) {
  const Json& response = request["ClientResponse"];
  if (response.Members().empty()) return request["SpecialCommand"].Text();
  const Json& answer = response["pick"] ? response["pick"] : response.Members().front().second;
  return !answer || answer == Json("") || !answer.Text().empty() ? answer.Text() : answer.Write();
}

void Machines::Spin(Player& player, const Json& request) {
  server->Tell([&](Feature& feature) {
    if (feature.IsExcluded(player)) throw Refusal("Excluded");
  });
  const std::string& id = request["machineId"].Text();
  const Machine& machine = MachineOf(player, id);
  Seat seat = SeatOf(player, id);
  const bool wasInFeature = seat.IsInFeature();
  const std::int64_t price = wasInFeature ? 0 : TakeBet(player, request, machine, seat);
  seat.Save(request);
  const Seat::Result result = seat.Spin(server->random, AnswerIn(request));
  if (result.jackpotHits) TellOfJackpot(player, id, result);  // of which the client hears before any coins
  player.Take("Coins", price);
  player.Give({{"Coins", {{"amount", result.win}}}});
  player["machines"]["isOutOfCoins"] = player.Has("Coins") < machine.BetAt(0).total;
  const std::int64_t bet = seat.LastSpin()["BetInformation"]["TotalWager"].Long();
  player["machines"]["wonSinceBet"] = seat.WonSinceBet();
  server->Tell([&](Feature& feature) {
    if (price > 0) feature.SpinPlayed(player, seat.LastSpin());
    if (wasInFeature && result.win > 0) feature.WonInBonus(player, result.win, bet);
  });
  // All that a spin has led to is praised at its end. A jackpot that it hits by itself may have a popup of its own.
  const bool isBonus = wasInFeature || seat.LastSpin()["NextLocation"]["UseSameBet"].Bool();
  const bool isCelebrated = result.jackpotHits && machine["jackpotPopup"];
  if (!seat.IsInFeature() && (isBonus || !isCelebrated)) Praise(player, id, seat.WonSinceBet(), bet, isBonus);
  Json data = {{"spinResult", seat.LastSpin()}, {"player", player.Summary()}};
  // What his pet has added is his when the reels stand, like the win.
  const std::int64_t raised = std::exchange(player["machines"]["raisedBy"], {}).Long();
  if (raised > 0) data["spinResult"]["SpinResult"]["Winnings"]["AdjustedTotal"] = result.win + raised;
  const Json& cheat = request["cheatCode"];
  if (cheat && !wasInFeature) data["spinResult"]["CheatName"] = machine["outcomes"][cheat.Int()]["name"];
  player.Answer(data);
}

void Machines::TellOfJackpot(Player& player, const std::string& id, const Seat::Result& result) {
  const Machine& machine = MachineOf(player, id);
  Json popup = machine["jackpotPopup"];
  for (const auto& [trigger, hits] : result.jackpotHits.Members()) {
    for (const auto& [jackpot, hit] : hits.Members()) {
      if (const Json& own = machine["jackpotPopups"][jackpot]) popup = own;
    }
  }
  Json hit = {{"machineId", id}, {"suppressPopup", !popup}, {"assetId", popup}, {"byTrigger", result.jackpotHits}};
  hit.Lay(table["shareWins"]);
  if (!popup) return player.Event(ServerCommands::ProgressiveJackpotHit, hit);
  Celebrate(player, id, ServerCommands::ProgressiveJackpotHit, hit);
}

// A great win has a popup of its own. A bonus has counted its coins before.
void Machines::Praise(Player& player, const std::string& machine, std::int64_t win, std::int64_t bet, bool isBonus) {
  const Json* kind = nullptr;
  for (const Json& each : table["greatWins"].Items()) {
    if (win >= each["bets"].Long() * bet) kind = &each;
  }
  if (!kind) return;
  Json news = {{"type", (*kind)["type"]}, {"amountWon", win}, {"isCounted", isBonus}};
  news.Lay(table["shareWins"]);
  for (const auto& [id, product] : server->Products()) {
    if ((*kind)["offer"] == id && !player.IsNew())
      news["powerUp"] = Json{{"assetId", "casino_winevents/PowerUp"}, {"product", product}};
  }
  Celebrate(player, machine, ServerCommands::BigWin, news);
}

static void Say(Player& player, const std::string& machine, const Json& praise) {
  const std::string& command = praise["command"].Text();
  player.ExpectEvent();
  player.Say("EVENT", command, praise["data"], {{"passThrough", command + " " + machine}});
}

// It is kept until the player's app confirms that it shows it.
void Machines::Celebrate(Player& player, const std::string& machine, const std::string& command, const Json& data) {
  const Json praise = {{"command", command}, {"data", data}};
  KeptAt(player, machine)["praise"].Add(praise);
  Say(player, machine, praise);
}

// Whoever has closed the app before that hears it again when he has seen the rest of his bonus. He has the coins.
void Machines::CelebrateAtHome(Player& player, const std::string& machine) {
  Json& kept = KeptAt(player, machine);
  const Json& lastSpin = std::as_const(kept)["lastSpin"];
  if (kept["PowerHitData"] || lastSpin["NextLocation"]["UseSameBet"].Bool()) return;
  for (Json& praise : kept["praise"].Items()) {
    if (!std::exchange(praise["isMissed"], {}).Bool()) continue;
    Json& data = praise["data"];
    data["isCounted"] = true;
    // The jackpot has begun anew long since.
    for (auto& [trigger, hits] : data["byTrigger"].Members()) {
      for (auto& [name, hit] : hits.Members()) hit["betStopResets"].Items().clear();
    }
    Say(player, machine, praise);
  }
}

void Machines::SayPanels(Player& player) {
  const std::string open = player["machines"]["open"].Text();
  Json panels = table[open.empty() ? "lobbyPanels" : "gamePanels"];
  if (!open.empty()) player["machines"]["arrived"] = {};
  server->Tell([&](Feature& feature) {
    if (open.empty()) {
      feature.InLobby(player, panels);
    } else {
      feature.InGame(player, open, panels);
    }
  });
  player.Update(ServerCommands::WidgetUpdate, panels);
}

// Clients open a machine with its lowest bet if the player can reach its shared jackpots. So they hear only then from
// which bet on he plays for those, and open it with the bet that he is used to.
void Machines::SayHighestBet(Player& player, bool isSittingDown) {
  Json data = {{"casinoMinBetIndices", Json::Object()}, {"gameMinBetIndices", Json::Object()}};
  for (const auto& [id, machine] : server->machines) {
    data["gameMinBetIndices"][id] = machine.LowestJackpotBet();
    if (machine["module"]) data["casinoMinBetIndices"][id] = machine.LowestSharedJackpotBet();
  }
  const std::string& open = player["machines"]["open"].Text();
  const Machine& machine = open.empty() ? server->machines.begin()->second : MachineOf(player, open);
  if (isSittingDown && machine["module"]) data["casinoMinBetIndices"][open] = machine.Info()["BetStops"].Items().size();
  data["index"] = HighestBetOf(player, machine);
  player.Update(ServerCommands::MaxBetStopUpdate, data);
}

// Those of the machines at which he has a place in this room. However long he stays, others win them meanwhile.
void Machines::SayJackpots(Player& player) {
  Json data = {{"currentState", Json::Object()}};
  for (auto& [id, kept] : player["machines"][SeatsOf(player)].Members()) {
    Seat seat = SeatOf(player, id);
    seat.LetOthersWin();
    if (const Json jackpots = seat.DescribeJackpots()) data["currentState"][id] = jackpots;
  }
  player["machines"]["jackpotsToldAt"] = server->Now();
  player.Update(ServerCommands::ProgressiveJackpotUpdate, data);
}

}  // namespace Practice
