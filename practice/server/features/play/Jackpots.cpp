#include "base/commands/play/Jackpots.h"

#include "practice/server/Feature.h"
#include "practice/server/Seat.h"

namespace Practice {

// The jackpots that players see in the lobby, of a few machines which they need not have opened. To tell of all,
// every table would have to be read with each sign-in.
class Jackpots : public Feature {
 public:
  void SigningIn(Player& player, Json& answer) override {
    for (const std::string& id : table["inLobby"].ListOf<std::string>()) {
      for (const char* seats : {"seats", "highLimitSeats"}) player["machines"][seats][id];  // he now hears of it
    }
    player["jackpots"]["nextWinAt"] = server->Now() + minutesBetweenWins * 60 * 1000;
  }
  void InGame(Player& player, const std::string& machine, Json& panels) override {
    const Json& shared = std::as_const(server->machines.at(machine))["besideGames"];
    for (const Json* panel : {&std::as_const(table)["besideGames"][machine], &shared}) {
      if (*panel) panels["sidePanel"].Add(*panel);
    }
    OfferBets(player, machine);
  }
  void TimePassed(Player& player) override;

 private:
  static constexpr int minutesBetweenWins = 10;

  void OfferBets(Player& player, const std::string& id);
  Seat SeatOf(Player& player, const std::string& id) {
    Json& machines = player["machines"];
    return Seat(server->machines.at(id), machines["seats"][id], server->Now(), &machines["shared"]["seats"]);
  }
};

static const NewFeature<Jackpots> jackpots("jackpots");

// Only higher bets win the greater jackpots. Those who may place them are asked once a day.
void Jackpots::OfferBets(Player& player, const std::string& id) {
  const Json& offer = std::as_const(table)["bets"][id];
  const std::int64_t level = player.Has("PlayerLevel");
  if (!offer || level < offer["fromLevel"].Long()) return;
  if (std::exchange(player["jackpots"]["askedOn"], Json(server->Today())) == Json(server->Today())) return;
  const Machine& machine = (player.IsInHighLimit() ? server->highLimitMachines : server->machines).at(id);
  Json& seat = player["machines"][player.IsInHighLimit() ? "highLimitSeats" : "seats"][id];
  if (Seat(machine, seat, server->Now()).IsInFeature()) return;  // free games that he has left go on with their own bet
  Json news = offer["news"];
  news["defaultBetStop"] = seat["betStop"];  // for those who do not choose: their last one
  for (int stop = 0; stop <= machine.HighestBetStop(static_cast<int>(level)); ++stop) {
    if (stop >= machine.LowestJackpotBet())
      news["betStops"].Add({{"index", stop}, {"totalWager", machine.BetAt(stop).total}});
  }
  player.Event(ServerCommands::TriggerProgressiveBetSelectorPopup, news);
}

// From time to time somebody else is lucky. Among the high limits there are other jackpots.
void Jackpots::TimePassed(Player& player) {
  Json& nextWinAt = player["jackpots"]["nextWinAt"];
  if (server->Now() < nextWinAt.Long() || player.IsInHighLimit()) return;
  nextWinAt = server->Now() + minutesBetweenWins * 60 * 1000;
  const auto& wins = table["winsOfOthers"].Items();
  if (wins.empty()) return;
  Json& turn = player["jackpots"]["turn"];
  const Json& win = wins[static_cast<size_t>(turn.Long()) % wins.size()];
  turn = turn.Long() + 1;
  const Json hit = SeatOf(player, win["machine"].Text()).EmptyJackpot(win["jackpot"].Text(), win["betStop"].Int());
  Json data = win["winner"];
  data["machineId"] = win["machine"];
  data["byTrigger"] = {{"GameTriggered", {{win["jackpot"].Text(), hit}}}};
  player.Notify(ServerCommands::ProgressiveJackpotWinner, data);
}

}  // namespace Practice
