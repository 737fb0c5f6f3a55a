#include "practice/server/Feature.h"
#include "practice/server/Seat.h"

namespace Practice {

// The jackpots that players see in the lobby, of a few machines which they need not have opened. To tell of all,
// seventy tables would have to be read with every sign-in.
class Jackpots : public Feature {
 public:
  void SigningIn(Player& player, Json& answer) override {
    for (const std::string& id : table["inLobby"].ListOf<std::string>()) SeatOf(player, id);  // he now hears of them
    player["jackpots"]["nextWinAt"] = server->Now() + minutesBetweenWins * 60 * 1000;
  }
  void InGame(Player&, const std::string& machine, Json& panels) override {
    if (const Json& panel = std::as_const(table)["besideGames"][machine]) panels["sidePanel"].Add(panel);
  }
  void TimePassed(Player& player) override;

 private:
  static constexpr int minutesBetweenWins = 10;

  Seat SeatOf(Player& player, const std::string& id) {
    return Seat(server->machines.at(id), player["machines"]["seats"][id], server->Now());
  }
};

static const NewFeature<Jackpots> jackpots("jackpots");

// From time to time somebody else is lucky.
void Jackpots::TimePassed(Player& player) {
  Json& nextWinAt = player["jackpots"]["nextWinAt"];
  if (server->Now() < nextWinAt.Long()) return;
  nextWinAt = server->Now() + minutesBetweenWins * 60 * 1000;
  const Json& win = table["winOfOthers"];
  const Json hit = SeatOf(player, win["machine"].Text()).EmptyJackpot(win["jackpot"].Text(), win["betStop"].Int());
  Json data = win["winner"];
  data["machineId"] = win["machine"];
  data["byTrigger"] = {{"GameTriggered", {{win["jackpot"].Text(), hit}}}};
  player.Notify("ProgressiveJackpotWinner", data);
}

}  // namespace Practice
