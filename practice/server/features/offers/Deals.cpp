#include "base/commands/offers/Deals.h"

#include "base/commands/offers/Store.h"
#include "practice/server/Feature.h"

namespace Practice {

// More coins for the same money, for whoever has played a while today. It comes every few days.
class Deals : public Feature {
 public:
  void SignedIn(Player& player) override {
    if (player["deals"]["offerUntil"].Long() <= server->Now()) return;
    Offer(player);
    if (player["deals"]["isTold"].Bool()) player.ExpectEvent();  // he was here just before, and has less to catch up on
  }
  // It comes home with him, and no other news then.
  void InLobby(Player& player, Json&) override {
    Json& own = player["deals"];
    const bool isNews = own["offerUntil"].Long() > server->Now() && !own["isTold"].Bool();
    own["isTold"] = true;
    if (isNews) player.ExpectEvent();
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
    Offer(player);
  }
  void Purchased(Player& player, const Json& product) override {
    if (product != Product()) return;
    player["deals"]["offerUntil"] = 0;
    player.Update(ServerCommands::PurchaseTimedPromo, {{"id", "Deal"}});
  }

 private:
  const Json& Product() const { return table["products"][0]; }

  void Offer(Player& player) {
    const Json deal = {{"expiryTime", player["deals"]["offerUntil"]}, {"product", Product()}};
    player.Update(ServerCommands::StoreInventory, {{"dealButton", deal}});
    Json news = deal;
    news.Lay(table["news"]);
    news["suppressPopup"] = player["deals"]["isTold"];  // then it waits behind its button
    player.Event(ServerCommands::TriggerDealPopup, news);
  }
};

static const NewFeature<Deals> deals("deals");

}  // namespace Practice
