#include "base/commands/offers/SpinToWin.h"

#include "practice/server/Feature.h"

namespace Practice {

// On its days so many spins bring a prize, again and again until the day ends. The player gets it on a way home, or on
// the next day.
class SpinToWin : public Feature {
 public:
  void SignedIn(Player& player) override {
    if (HasBegun(player)) player.Update(ServerCommands::PromoSpinToWinProgressUpdate, Progress(player));
  }
  // Prizes are small, and add up until there is time for them. The next day begins with those that are left.
  Turn TurnFor(Player& player) override {
    return !HasPrize(player) ? Turn::News : HasBegun(player) ? Turn::Won : Turn::First;
  }
  void SettledInLobby(Player& player) override {
    if (HasPrize(player)) return GivePrize(player);
    Begin(player);
    if (!HasBegun(player) || std::exchange(player["spinToWin"]["isTold"], true).Bool()) return;
    player.Event(ServerCommands::TriggerPromoSpinToWinProgressPopup, Progress(player));
  }
  // Else nobody would take part who has other news to hear first.
  void SatDown(Player& player, const Json&) override { Begin(player); }
  void InGame(Player& player, const std::string&, Json& panels) override {
    if (HasBegun(player)) panels["sidePanel"].AddFirst(table["besideGames"]);
  }
  void SpinPlayed(Player& player, const Json& spin) override {
    if (!IsOn(player) || !HasBegun(player)) return;
    if (IsFull(player)) BeginRound(player);
    Json& own = player["spinToWin"];
    own["spins"] += 1;
    own["staked"] += spin["BetInformation"]["TotalWager"].Long();
    if (IsFull(player)) {
      own["prize"] += static_cast<std::int64_t>(own["staked"].Double() * table["shareBack"].Double());
      own["wins"] += 1;
    }
    player.Update(ServerCommands::PromoSpinToWinProgressUpdate, Progress(player));
  }

 private:
  void Begin(Player& player) {
    if (!IsOn(player) || HasBegun(player)) return;
    Json& own = player["spinToWin"];
    own = {{"day", server->Today()}, {"prize", own["prize"]}, {"wins", HasPrize(player) ? own["wins"] : Json()}};
    SignedIn(player);
  }
  bool HasBegun(Player& player) const { return player["spinToWin"]["day"] == Json(server->Today()); }
  static bool HasPrize(Player& player) { return player["spinToWin"]["prize"].Long() > 0; }
  // He sees that it is, until he spins again or comes home.
  bool IsFull(Player& player) const { return player["spinToWin"]["spins"] == table["spins"]; }
  static void BeginRound(Player& player) { player["spinToWin"]["spins"] = player["spinToWin"]["staked"] = 0; }
  void GivePrize(Player& player) {
    player["spinToWin"]["isTold"] = true;
    if (IsFull(player)) BeginRound(player);
    // A prize ends the promotion for the client, which would say goodbye. But the next round begins.
    Json round = Progress(player);
    round["endedAssetId"] = "";
    player.Update(ServerCommands::PromoSpinToWinProgressUpdate, round);
    Json reward = table["reward"];
    reward["winCount"] = player["spinToWin"]["wins"];
    reward["spinReward"] = std::exchange(player["spinToWin"]["prize"], {});
    player.Give({{"Coins", {{"amount", reward["spinReward"]}}}});
    player.Event(ServerCommands::TriggerPromoSpinToWinRewardPopup, reward);
    SignedIn(player);
  }
  Json Progress(Player& player) const {
    const Json& own = player["spinToWin"];
    Json progress = {{"accountId", player["id"]},
                     {"expiryTime", server->EndOfToday()},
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
