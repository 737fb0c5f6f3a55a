#include "base/commands/offers/BigWinner.h"

#include "practice/server/Feature.h"

namespace Practice {

// On its days the largest win is paid a second time, as soon as the player comes after the day has ended. It is all
// that one bet has brought, as the casino praises it.
class BigWinner : public Feature {
 public:
  void SignedIn(Player& player) override {
    const bool isToday = player["bigWinner"]["day"] == Json(server->Today());
    if (isToday) player.Update(ServerCommands::PromoBigWinnerBonusUpdate, State(player));
  }
  // He was promised it for today, and waits for it: no other news goes before the word that it is there.
  Turn TurnFor(Player& player) override { return IsOver(player) ? Turn::First : Turn::News; }
  void SettledInLobby(Player& player) override {
    if (IsOver(player)) return PayAgain(player);
    Begin(player);
    Json& own = player["bigWinner"];
    if (own["day"] != Json(server->Today()) || std::exchange(own["isTold"], true).Bool()) return;
    player.Event(ServerCommands::TriggerPromoBigWinnerBonusActivatedPopup, State(player));
  }
  // Else nobody would take part who has other news to hear first.
  void SatDown(Player& player, const Json&) override { Begin(player); }
  void InGame(Player& player, const std::string&, Json& panels) override {
    if (player["bigWinner"]["day"] == Json(server->Today())) panels["sidePanel"].AddFirst(table["besideGames"]);
  }
  void SpinPlayed(Player& player, const Json&) override { CountWin(player); }
  void WonInBonus(Player& player, std::int64_t, std::int64_t) override { CountWin(player); }

 private:
  bool IsOver(Player& player) const {
    const Json& day = std::as_const(player["bigWinner"])["day"];
    return day && day != Json(server->Today());
  }
  void PayAgain(Player& player) {
    Json reward = table["reward"];
    reward["coinReward"] = std::exchange(player["bigWinner"], {})["coins"];
    if (reward["coinReward"].Long() == 0) return;
    player.Give({{"Coins", {{"amount", reward["coinReward"]}}}});
    player.EventUntilSeen(ServerCommands::TriggerPromoBigWinnerBonusRewardPopup, reward);
  }
  void Begin(Player& player) {
    Json& own = player["bigWinner"];
    if (!IsOn(player) || own["day"] || player["store"]["offerUntil"].Long() > 0) return;  // a sale ends first
    const Json& before = player["largestWin"];  // it begins only now, but that is a win of today, too
    own = {{"day", server->Today()},
           {"offerUntil", server->EndOfToday()},
           {"coins", before["day"] == Json(server->Today()) ? before["coins"].Long() : 0}};
    player.Update(ServerCommands::PromoBigWinnerBonusUpdate, State(player));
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
};

static const NewFeature<BigWinner> bigWinner("bigWinner");

}  // namespace Practice
