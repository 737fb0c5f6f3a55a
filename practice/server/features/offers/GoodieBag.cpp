#include "base/commands/offers/GoodieBag.h"

#include "practice/server/Feature.h"

namespace Practice {

// On its days whoever buys coins gets a bag. For a while his wins put something into it, and then it is his.
class GoodieBag : public Feature {
 public:
  GoodieBag() { On(ServerCommands::PromoGoodieBagCollect, &GoodieBag::Collect); }

  bool HasNewsOfTheDay() const override { return true; }
  void SettledInLobby(Player& player) override {
    Json& own = player["goodieBag"];
    if (!IsOn(player) || own["day"] == Json(server->Today())) return;
    own["day"] = server->Today();
    Json news = table["news"];
    news["accountId"] = player["id"];
    news["expiryTime"] = server->Midnight();
    news["maxBonusPercent"] = table["bonusPercent"];
    player.Event(ServerCommands::TriggerPromoGoodieBagInfoPopup, news);
  }
  void SignedIn(Player& player) override {
    if (player["goodieBag"]["purchases"]) SayProgress(player);
  }
  void CameBack(Player& player) override { SignedIn(player); }

  void Purchased(Player& player, const Json& product) override {
    const bool isForMoney = product["priceList"]["USD"] && product["deliverables"]["Coins"];
    if (!IsOn(player) || !isForMoney) return;
    Json& purchases = player["goodieBag"]["purchases"];
    const std::int64_t duration = table["minutes"].Long() * 60 * 1000;
    purchases.Add({{"bonusPercent", table["bonusPercent"]}, {"expiryTime", server->Now() + duration}});
    SayProgress(player);
    Json news = table["activated"];
    news["goodieBagBonus"] = table["bonusPercent"];
    news["goodieBagDuration"] = duration;
    news["numRewards"] = purchases.Items().size();
    player.Event(ServerCommands::TriggerPromoGoodieBagActivatePopup, news);
  }
  void InGame(Player& player, const std::string&, Json& panels) override {
    if (!IsOn(player)) return;
    SayProgress(player);  // with the end of the day, at which the button goes
    panels["sidePanel"].AddFirst(table["besideGames"]);
  }
  void SpinPlayed(Player& player, const Json& spin) override {
    Fill(player, spin["SpinResult"]["Winnings"]["Total"].Long());
  }
  void WonInBonus(Player& player, std::int64_t coins, std::int64_t) override { Fill(player, coins); }

 private:
  void Fill(Player& player, std::int64_t win) {
    Json& own = player["goodieBag"];
    const Json::List& purchases = std::as_const(own)["purchases"].Items();
    if (purchases.empty() || purchases.back()["expiryTime"].Long() <= server->Now()) return;
    own["coins"] += win * table["bonusPercent"].Long() / 100;
    SayProgress(player);
  }
  void SayProgress(Player& player) {
    const Json& own = player["goodieBag"];
    player.Update(ServerCommands::PromoGoodieBagProgressUpdate, {{"accountId", player["id"]},
                                                                 {"expiryTime", server->Midnight()},
                                                                 {"goodieBagBalance", own["coins"].Long()},
                                                                 {"purchases", own["purchases"]}});
  }
  void Collect(Player& player, const Json&) {
    Json& own = player["goodieBag"];
    const std::int64_t coins = own["coins"].Long();
    own["coins"] = own["purchases"] = {};
    player.Answer();
    if (coins == 0) return;
    player.Give({{"Coins", {{"amount", coins}}}});
    Json reward = table["reward"];
    reward["coinReward"] = coins;
    player.Event(ServerCommands::TriggerPromoGoodieBagRewardPopup, reward);
  }
};

static const NewFeature<GoodieBag> goodieBag("goodieBag");

}  // namespace Practice
