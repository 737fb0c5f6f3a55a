#include "base/commands/offers/SpinToWin.h"

#include "practice/server/Feature.h"

namespace Practice {

// On its days so many spins bring a prize, again and again until midnight.
class SpinToWin : public Feature {
 public:
  void SignedIn(Player& player) override {
    const bool isToday = player["spinToWin"]["day"] == Json(server->Today());
    if (isToday) player.Update(ServerCommands::PromoSpinToWinProgressUpdate, Progress(player));
  }
  bool HasUrgentNews(Player&) override { return true; }
  void SettledInLobby(Player& player) override {
    if (!IsOn(player) || player["spinToWin"]["day"] == Json(server->Today())) return;
    player["spinToWin"] = {{"day", server->Today()}};
    player.Event(ServerCommands::TriggerPromoSpinToWinProgressPopup, Progress(player));
  }
  void InGame(Player& player, const std::string&, Json& panels) override {
    if (player["spinToWin"]["day"] == Json(server->Today())) panels["sidePanel"].AddFirst(table["besideGames"]);
  }
  void SpinPlayed(Player& player, const Json& spin) override {
    Json& own = player["spinToWin"];
    if (!IsOn(player) || own["day"] != Json(server->Today())) return;
    own["spins"] += 1;
    own["staked"] += spin["BetInformation"]["TotalWager"].Long();
    const bool isWon = own["spins"] == table["spins"];
    if (isWon) {
      const auto prize = static_cast<std::int64_t>(own["staked"].Double() * table["shareBack"].Double());
      // A prize ends the promotion for the client, which would say goodbye. But the next round begins.
      Json round = Progress(player);
      round["endedAssetId"] = "";
      player.Update(ServerCommands::PromoSpinToWinProgressUpdate, round);
      own["spins"] = own["staked"] = 0;
      own["wins"] += 1;
      player.Give({{"Coins", {{"amount", prize}}}});
      Json reward = table["reward"];
      reward["winCount"] = own["wins"];
      reward["spinReward"] = prize;
      player.Event(ServerCommands::TriggerPromoSpinToWinRewardPopup, reward);
    }
    player.Update(ServerCommands::PromoSpinToWinProgressUpdate, Progress(player));
    if (isWon) server->Tell([&](Feature& feature) { feature.PanelsChanged(player); });  // the prize took its button
  }

 private:
  Json Progress(Player& player) const {
    const Json& own = player["spinToWin"];
    Json progress = {{"accountId", player["id"]},
                     {"expiryTime", server->Midnight()},
                     {"progressBar", own["spins"].Double() / table["spins"].Double()},
                     {"spinCount", own["spins"].Long()},
                     {"spinTarget", table["spins"]},
                     {"winCount", own["wins"].Long()}};
    progress.Lay(table["news"]);
    return progress;
  }
};

static const NewFeature<SpinToWin> spinToWin("spinToWin");

}  // namespace Practice
