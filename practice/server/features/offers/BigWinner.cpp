#include "base/commands/offers/BigWinner.h"

#include "practice/server/Feature.h"

namespace Practice {

// On its days the largest win is paid a second time, on the player's next visit after the day has ended. It is all that
// one bet has brought, as the casino praises it.
class BigWinner : public Feature {
 public:
  void SignedIn(Player& player) override {
    const bool isToday = player["bigWinner"]["day"] == Json(server->Today());
    if (isToday) player.Update(ServerCommands::PromoBigWinnerBonusUpdate, State(player));
  }
  Turn TurnFor(Player& player) override { return IsOver(player) ? Turn::Won : Turn::News; }
  void SettledInLobby(Player& player) override {
    if (IsOver(player) && PayOut(player)) return;
    Json& own = player["bigWinner"];
    if (!IsOn(player) || own["day"] || player["store"]["offerUntil"].Long() > 0) return;  // a sale ends first
    const Json& before = player["largestWin"];  // he hears of it only now, but it is a win of today, too
    own = {{"day", server->Today()},
           {"offerUntil", server->EndOfToday()},
           {"coins", before["day"] == Json(server->Today()) ? before["coins"].Long() : 0}};
    player.Event(ServerCommands::TriggerPromoBigWinnerBonusActivatedPopup, State(player));
    player.Update(ServerCommands::PromoBigWinnerBonusUpdate, State(player));
  }
  void InGame(Player& player, const std::string&, Json& panels) override {
    if (player["bigWinner"]["day"] == Json(server->Today())) panels["sidePanel"].AddFirst(table["besideGames"]);
  }
  void SpinPlayed(Player& player, const Json&) override { CountWin(player); }
  void WonInBonus(Player& player, std::int64_t, std::int64_t) override { CountWin(player); }

 private:
  bool IsOver(Player& player) const {
    const Json& day = player["bigWinner"]["day"];
    return day && day != Json(server->Today());
  }
  void CountWin(Player& player) {
    const Json today = server->Today();
    const std::int64_t win = std::min(player["machines"]["wonSinceBet"].Long(), table["most"].Long());
    Json& largest = player["largestWin"];
    if (largest["day"] != today || win > largest["coins"].Long()) largest = {{"day", today}, {"coins", win}};
    Json& own = player["bigWinner"];
    if (own["day"] != today || win <= own["coins"].Long()) return;
    own["coins"] = win;
    player.Update(ServerCommands::PromoBigWinnerBonusUpdate, State(player));
  }
  Json State(Player& player) const {
    return {{"accountId", player["id"]},
            {"bigWinUntil", server->EndOfToday()},
            {"largestBigWin", player["bigWinner"]["coins"].Long()},
            {"maximumBonus", table["most"]}};
  }
  // False when he has won nothing on that day.
  bool PayOut(Player& player) {
    const std::int64_t coins = player["bigWinner"]["coins"].Long();
    player["bigWinner"] = {};
    if (coins == 0) return false;
    player.Give({{"Coins", {{"amount", coins}}}});
    Json reward = table["reward"];
    reward["coinReward"] = coins;
    player.Event(ServerCommands::TriggerPromoBigWinnerBonusRewardPopup, reward);
    return true;
  }
};

static const NewFeature<BigWinner> bigWinner("bigWinner");

}  // namespace Practice
