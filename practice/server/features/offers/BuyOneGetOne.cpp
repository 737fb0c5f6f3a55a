#include "base/commands/offers/BuyOneGetOne.h"

#include "practice/server/Feature.h"

namespace Practice {

// On Sundays, whatever coins the player buys he gets a second time the next day.
class BuyOneGetOne : public Feature {
 public:
  // He has paid for them and waits for them: no other news goes before the word that they are there.
  Turn TurnFor(Player& player) override { return IsDue(player) ? Turn::First : Turn::Offer; }
  void SettledInLobby(Player& player) override {
    if (IsDue(player)) return PayAgain(player);
    Json& own = player["buyOneGetOne"];
    if (!IsOn(player) || own["told"] == Json(server->Today())) return;
    own["told"] = server->Today();
    Json news = table["news"];
    news["expiryTime"] = server->EndOfToday();
    player.Event(ServerCommands::TriggerPromoBOGOInfoPopup, news);
  }
  void Selling(Player& player, const Json&) override { player["buyOneGetOne"]["isPromised"] = IsItsDay(); }
  void Purchased(Player& player, const Json& product) override {
    const Json& coins = product["deliverables"]["Coins"];
    Json& own = player["buyOneGetOne"];
    const bool isPromised = std::exchange(own["isPromised"], {}).Bool() || IsItsDay();
    if (!isPromised || !coins) return;
    own["day"] = server->Today();
    own["coins"] += player.WithVipBonus(Player::AmountOf(coins), "coinPackagePercentExtra");
    Json thanks = table["thanks"];
    thanks["coinsTomorrow"] = own["coins"];
    player.Event(ServerCommands::TriggerPromoBOGOPurchasePopup, thanks);
  }

 private:
  bool IsDue(Player& player) const {
    const Json& day = std::as_const(player["buyOneGetOne"])["day"];
    return day && day.Long() < server->Today();
  }
  void PayAgain(Player& player) {
    Json& own = player["buyOneGetOne"];
    Json reward = table["reward"];
    reward["coins"] = std::exchange(own["coins"], {});
    own["day"] = {};
    player.Give({{"Coins", {{"amount", reward["coins"]}}}});
    player.EventUntilSeen(ServerCommands::TriggerPromoBOGORewardPopup, reward);
  }
};

static const NewFeature<BuyOneGetOne> buyOneGetOne("buyOneGetOne");

}  // namespace Practice
