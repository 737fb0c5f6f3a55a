#include "base/commands/offers/Deals.h"

#include "base/commands/offers/Store.h"
#include "practice/server/Feature.h"

namespace Practice {

// More coins for the same money, for whoever has played a while today. It comes every few days, behind its button. At
// home it opens by itself if he hears of nothing else then.
class Deals : public Feature {
 public:
  void SignedIn(Player& player) override {
    if (IsOpen(player)) Offer(player, true);
  }
  Turn TurnFor(Player&) override { return Turn::Offer; }
  void SettledInLobby(Player& player) override {
    if (IsOpen(player) && !std::exchange(player["deals"]["isTold"], true).Bool()) Offer(player, false);
  }
  void SpinPlayed(Player& player, const Json&) override {
    Json& own = player["deals"];
    const std::int64_t today = server->Today();
    if (std::exchange(own["day"], Json(today)) != Json(today)) own["spins"] = 0;
    own["spins"] += 1;
    const bool mayBuy = !player.IsNew() && player.Has("PlayerLevel") >= table["fromLevel"].Long();
    if (own["spins"] != table["afterSpins"] || !mayBuy) return;
    if (today < own["offeredOn"].Long() + table["everyDays"].Long()) return;
    own["offeredOn"] = today;
    own["product"] = Product();
    own["offerUntil"] = server->Now() + table["minutes"].Long() * 60 * 1000;
    own["isTold"] = false;
    Offer(player, true);
  }
  void Purchased(Player& player, const Json& product) override {
    if (product != Product()) return;
    player["deals"]["offerUntil"] = 0;
    player.Update(ServerCommands::PurchaseTimedPromo, {{"id", "Deal"}});
  }

 private:
  const Json& Product() const { return table["products"][0]; }

  bool IsOpen(Player& player) const { return player["deals"]["offerUntil"].Long() > server->Now(); }
  void Offer(Player& player, bool waits) {
    const Json deal = {{"expiryTime", player["deals"]["offerUntil"]}, {"product", Product()}};
    player.Update(ServerCommands::StoreInventory, {{"dealButton", deal}});
    Json news = deal;
    news.Lay(table["news"]);
    news["suppressPopup"] = waits;
    player.Event(ServerCommands::TriggerDealPopup, news);
  }
};

static const NewFeature<Deals> deals("deals");

}  // namespace Practice
