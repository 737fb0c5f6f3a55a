#include "base/commands/offers/PiggyBank.h"

#include "base/commands/offers/Store.h"
#include "practice/server/Feature.h"

namespace Practice {

// Every spin puts some coins aside. They are the player's when he buys them out, which costs the same however many they
// are. After a week there is another one, and it is empty.
class PiggyBank : public Feature {
 public:
  void SignedIn(Player& player) override { SayAll(player); }
  void CameBack(Player& player) override { SayBank(player); }

  void SpinPlayed(Player& player, const Json& spin) override {
    Json& coins = player["piggyBank"]["coins"];
    const bool wasFull = IsFull(player), wasWorthTelling = IsWorthTelling(player);
    const auto share =
        static_cast<std::int64_t>(spin["BetInformation"]["TotalWager"].Double() * table["share"].Double());
    coins = std::min(coins.Long() + share, table["holds"].Long());
    SayBank(player);
    if (IsFull(player)) {
      if (!wasFull) player.Notify(ServerCommands::PiggyBankCapped);
    } else if (IsWorthTelling(player) && !wasWorthTelling) {
      player.Notify(ServerCommands::PiggyBankDealUpgrade);
    }
  }

  // Its time may run out while he pays, or before the app can tell of it.
  void Selling(Player& player, const Json& product) override {
    if (product["deliverables"]["PiggyBank"]) player["piggyBank"]["promised"] = player["piggyBank"]["coins"];
  }
  void Purchased(Player& player, const Json& product) override {
    if (!product["deliverables"]["PiggyBank"]) return;
    Json& own = player["piggyBank"];
    const Json saved = {{"Coins", {{"amount", std::max(own["coins"].Long(), own["promised"].Long())}}}};
    own["coins"] = table["startsWith"];
    own["promised"] = {};
    player.Give(saved);
    player.Celebrate(saved);
    SayBank(player);
  }
  void PromotionOver(Player& player, const std::string& name) override {
    if (name == "PiggyBank") SayAll(player);
  }

 private:
  // It has become a much better deal, and there is still room in it.
  bool IsWorthTelling(Player& player) const { return player["piggyBank"]["coins"].Long() >= table["tellsAt"].Long(); }
  bool IsFull(Player& player) const { return player["piggyBank"]["coins"].Long() >= table["holds"].Long(); }

  void SayAll(Player& player) {
    Json& own = player["piggyBank"];
    if (own["until"].Long() <= server->Now()) {
      own["until"] = server->Now() + table["days"].Long() * GameServer::day;
      own["coins"] = table["startsWith"];
    }
    SayBank(player);
    player.Update(ServerCommands::StoreInventory, {{"piggyBankData", {{"inventory", table["products"][0]}}}});
  }
  void SayBank(Player& player) {
    player.Update(ServerCommands::PiggyBankUpdate, {{"assetId", table["assetId"]},
                                                    {"expiryTime", player["piggyBank"]["until"]},
                                                    {"total", player["piggyBank"]["coins"]},
                                                    {"capped", IsFull(player)}});
  }
};

static const NewFeature<PiggyBank> piggyBank("piggyBank");

}  // namespace Practice
