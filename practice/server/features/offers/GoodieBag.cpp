#include "base/commands/offers/GoodieBag.h"

#include "practice/server/Feature.h"

namespace Practice {

// On its days whoever buys coins gets a bag. For a while his wins put something into it, and then it is his.
class GoodieBag : public Feature {
 public:
  GoodieBag() { On(ServerCommands::PromoGoodieBagCollect, &GoodieBag::Collect); }

  Turn TurnFor(Player&) override { return Turn::Offer; }
  void SettledInLobby(Player& player) override {
    Json& own = player["goodieBag"];
    if (!IsOn(player) || own["day"] == Json(server->Today())) return;
    own["day"] = server->Today();
    Json news = table["news"];
    news["accountId"] = player["id"];
    news["expiryTime"] = server->EndOfToday();
    news["maxBonusPercent"] = table["bonusPercent"];
    player.Event(ServerCommands::TriggerPromoGoodieBagInfoPopup, news);
  }
  void SignedIn(Player& player) override {
    if (player["goodieBag"]["purchases"]) SayProgress(player);
  }
  void CameBack(Player& player) override { SignedIn(player); }

  // The day may end while he pays.
  void Selling(Player& player, const Json&) override { player["goodieBag"]["isPromised"] = IsOn(player); }
  void Purchased(Player& player, const Json& product) override {
    const bool isPromised = std::exchange(player["goodieBag"]["isPromised"], {}).Bool() || IsOn(player);
    if (!isPromised || !product["deliverables"]["Coins"]) return;
    const std::int64_t duration = table["minutes"].Long() * 60 * 1000;
    const std::int64_t from = std::max(OpenUntil(player), server->Now());  // who buys again has as much time once more
    Json& purchases = player["goodieBag"]["purchases"];
    purchases.Add({{"bonusPercent", table["bonusPercent"]}, {"expiryTime", from + duration}});
    SayProgress(player);
    Json news = table["activated"];
    news["goodieBagBonus"] = table["bonusPercent"];
    news["goodieBagDuration"] = duration;
    news["numRewards"] = purchases.Items().size();
    player.Event(ServerCommands::TriggerPromoGoodieBagActivatePopup, news);
  }
  void InGame(Player& player, const std::string&, Json& panels) override {
    if (!IsOn(player) && OpenUntil(player) <= server->Now()) return;
    SayProgress(player);  // with the end of the day, at which the button goes
    panels["sidePanel"].AddFirst(table["besideGames"]);
  }
  void SpinPlayed(Player& player, const Json& spin) override {
    Fill(player, spin["SpinResult"]["Winnings"]["Total"].Long());
  }
  void WonInBonus(Player& player, std::int64_t coins, std::int64_t) override { Fill(player, coins); }

 private:
  // 0 when he has none.
  static std::int64_t OpenUntil(Player& player) {
    const Json::List& purchases = std::as_const(player["goodieBag"])["purchases"].Items();
    return purchases.empty() ? 0 : purchases.back()["expiryTime"].Long();
  }
  void Fill(Player& player, std::int64_t win) {
    if (OpenUntil(player) <= server->Now()) return;
    Json& own = player["goodieBag"];
    own["coins"] += win * table["bonusPercent"].Long() / 100;
    SayProgress(player);
  }
  void SayProgress(Player& player) {
    const Json& own = player["goodieBag"];
    // A bag may outlast the day. Then there are no others to be had.
    const std::int64_t end = IsItsDay() ? server->EndOfToday() : server->LastMorning();
    player.Update(ServerCommands::PromoGoodieBagProgressUpdate, {{"accountId", player["id"]},
                                                                 {"expiryTime", end},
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
