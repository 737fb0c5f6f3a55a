#include "base/commands/offers/SpinToWin.h"

#include "practice/server/Feature.h"

namespace Practice {

// On its days so many spins bring a prize, again and again until the day ends. The player gets it when he comes home.
class SpinToWin : public Feature {
 public:
  void SignedIn(Player& player) override {
    if (HasBegun(player)) player.Update(ServerCommands::PromoSpinToWinProgressUpdate, Progress(player));
  }
  void InLobby(Player& player, Json&) override {
    Json& own = player["spinToWin"];
    const std::int64_t prize = std::exchange(own["prize"], {}).Long();
    if (own["paidOn"] != Json(server->Today())) own["untold"] = own["hasToldOfPrize"] = {};  // it is no news any more
    own["isCounted"] = prize == 0 || HasPrize(player);  // he has the others since an earlier visit
    if (prize == 0) return;
    player.Give({{"Coins", {{"amount", prize}}}});
    own["untold"] += prize;
    own["paidOn"] = server->Today();
  }
  // There may be one each time that he comes home, and only the first of a day goes before all that waits.
  Turn TurnFor(Player& player) override {
    return !HasPrize(player) ? Turn::News : player["spinToWin"]["hasToldOfPrize"].Bool() ? Turn::Offer : Turn::Won;
  }
  void SettledInLobby(Player& player) override {
    if (HasPrize(player)) return TellOfPrize(player);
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
    const Json untold = own["untold"], wins = HasPrize(player) ? own["wins"] : Json();
    own = {{"day", server->Today()}, {"untold", untold}, {"paidOn", own["paidOn"]}, {"wins", wins}};
    SignedIn(player);
  }
  bool HasBegun(Player& player) const { return player["spinToWin"]["day"] == Json(server->Today()); }
  static bool HasPrize(Player& player) { return player["spinToWin"]["untold"].Long() > 0; }
  // He sees that it is, until he spins again or comes home.
  bool IsFull(Player& player) const { return player["spinToWin"]["spins"] == table["spins"]; }
  static void BeginRound(Player& player) { player["spinToWin"]["spins"] = player["spinToWin"]["staked"] = 0; }
  void TellOfPrize(Player& player) {
    player["spinToWin"]["isTold"] = player["spinToWin"]["hasToldOfPrize"] = true;
    if (IsFull(player)) BeginRound(player);
    // A prize ends the promotion for the client, which would say goodbye. But the next round begins.
    Json round = Progress(player);
    round["endedAssetId"] = "";
    player.Update(ServerCommands::PromoSpinToWinProgressUpdate, round);
    Json reward = table["reward"];
    reward["winCount"] = player["spinToWin"]["wins"];
    reward["spinReward"] = std::exchange(player["spinToWin"]["untold"], {});
    reward["isCounted"] = player["spinToWin"]["isCounted"];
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
