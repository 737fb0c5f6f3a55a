#include "base/commands/offers/BigWinner.h"

#include "practice/server/Feature.h"

namespace Practice {

// On its days the largest win is paid a second time, on the player's next visit after midnight.
class BigWinner : public Feature {
 public:
  void SignedIn(Player& player) override {
    const bool isToday = player["bigWinner"]["day"] == Json(server->Today());
    if (isToday) player.Update(ServerCommands::PromoBigWinnerBonusUpdate, State(player));
  }
  bool HasUrgentNews(Player&) override { return true; }
  void SettledInLobby(Player& player) override {
    Json& own = player["bigWinner"];
    const bool isToday = own["day"] == Json(server->Today());
    if (own["day"] && !isToday) PayOut(player);
    if (!IsOn(player) || isToday) return;
    const Json& before = player["largestWin"];  // he hears of it only now, but it is a win of today, too
    own = {{"day", server->Today()}, {"coins", before["day"] == Json(server->Today()) ? before["coins"].Long() : 0}};
    player.Event(ServerCommands::TriggerPromoBigWinnerBonusActivatedPopup, State(player));
    player.Update(ServerCommands::PromoBigWinnerBonusUpdate, State(player));
  }
  void InGame(Player& player, const std::string&, Json& panels) override {
    if (player["bigWinner"]["day"] == Json(server->Today())) panels["sidePanel"].AddFirst(table["besideGames"]);
  }
  void SpinPlayed(Player& player, const Json& spin) override {
    Won(player, spin["SpinResult"]["Winnings"]["Total"].Long());
  }
  void WonInBonus(Player& player, std::int64_t coins, std::int64_t) override { Won(player, coins); }

 private:
  void Won(Player& player, std::int64_t coins) {
    const Json today = server->Today();
    const std::int64_t win = std::min(coins, table["most"].Long());
    Json& largest = player["largestWin"];
    if (largest["day"] != today || win > largest["coins"].Long()) largest = {{"day", today}, {"coins", win}};
    Json& own = player["bigWinner"];
    if (own["day"] != today || win <= own["coins"].Long()) return;
    own["coins"] = win;
    player.Update(ServerCommands::PromoBigWinnerBonusUpdate, State(player));
  }
  Json State(Player& player) const {
    return {{"accountId", player["id"]},
            {"bigWinUntil", server->Midnight()},
            {"largestBigWin", player["bigWinner"]["coins"].Long()},
            {"maximumBonus", table["most"]}};
  }
  void PayOut(Player& player) {
    const std::int64_t coins = player["bigWinner"]["coins"].Long();
    player["bigWinner"] = {};
    if (coins == 0) return;
    player.Give({{"Coins", {{"amount", coins}}}});
    Json reward = table["reward"];
    reward["coinReward"] = coins;
    player.Event(ServerCommands::TriggerPromoBigWinnerBonusRewardPopup, reward);
  }
};

static const NewFeature<BigWinner> bigWinner("bigWinner");

}  // namespace Practice
