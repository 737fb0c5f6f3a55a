#include "base/commands/offers/Store.h"

#include <algorithm>
#include <set>

#include "base/commands/offers/CrashOut.h"
#include "practice/server/Feature.h"

namespace Practice {

// Products for money and for diamonds, and every few days a sale.
class Store : public Feature {
 public:
  Store() {
    On(ServerCommands::ValidatePurchaseReceipt, &Store::ValidateReceipt);
    On(ServerCommands::InGamePurchase, &Store::BuyForDiamonds);
    On(ServerCommands::NotifyPendingPurchase, &Store::BeginPurchase);
    On(ServerCommands::CancelPendingPurchase, &Store::TakeNote);
    On(ServerCommands::SetDefaultCasinoStorePage, &Store::RememberPage);
  }

  void SignedIn(Player& player) override {
    if (!player["store"]["since"]) player["store"]["since"] = server->Now();
    SayInventory(player);
  }
  void TimePassed(Player& player) override {
    if (player["store"]["since"] && player["store"]["offerUntil"] != SaleEnd(player)) SayInventory(player);
  }
  Turn TurnFor(Player&) override { return Turn::Offer; }
  void SettledInLobby(Player& player) override {
    const Json sale = SaleEnd(player);
    if (sale == 0 || player.IsNew() || std::exchange(player["store"]["toldOfSale"], sale) == sale) return;
    Json news = table["sale"]["news"];
    news["expiryTime"] = sale;
    player.Event(ServerCommands::TriggerSalePopup, news);
  }
  // A pack for who is about to run out of coins, once a day. The first one says that it is for him alone. It comes
  // while the reels turn, and must not tell how they will stop: he still sees what his bet has left him.
  void SpinPlayed(Player& player, const Json& spin) override {
    const Json& offer = table["crashoutToast"];
    const std::int64_t enough = spin["BetInformation"]["TotalWager"].Long() * offer["belowBets"].Long();
    const std::int64_t won = spin["SpinResult"]["Winnings"]["Total"].Long() + player["machines"]["raisedBy"].Long();
    const std::int64_t seen = player.Has("Coins") - won;
    if (seen >= enough || player.IsNew()) return;
    Json& day = player["store"]["reloadOffered"];
    const Json before = std::exchange(day, server->Today());
    if (before == day) return;
    Json product = Product(offer["product"]);
    product["assetIdType"] = before ? "QuickReload" : "FirstTimeOffer";
    player.Notify(ServerCommands::CrashOut, {{"assetId", offer["assetId"]}, {"product", product}});
  }

 private:
  void TakeNote(Player&, const Json&) {}
  void RememberPage(Player& player, const Json& request) {
    player["store"]["pages"][request["storeType"].Text()] = request["tabId"];
  }

  // The sale

  // 0 while there is none. The store has one banner, and whoever touches that reads of the largest win on its days.
  std::int64_t SaleEnd(Player& player) const {
    if (player["bigWinner"]["day"] == Json(server->Today())) return 0;
    static constexpr std::int64_t minute = 60'000;
    const std::int64_t period = table["sale"]["everyDays"].Long() * 24 * 60 * minute;
    if (period == 0) return 0;
    const std::int64_t time = (server->Now() - player["store"]["since"].Long()) % period;
    const std::int64_t start = table["sale"]["startsAfterMinutes"].Long() * minute;
    const std::int64_t end = start + table["sale"]["minutes"].Long() * minute;
    return time >= start && time < end ? server->Now() - time + end : 0;
  }
  // The same pack, with more in it. The app store knows it by a name of its own.
  Json OnSale(Json product) const {
    if (!product["priceList"]["USD"]) return product;
    for (const char* id : {"id", "productId"}) product[id] = product[id].Text() + "_sale";
    product["storeId"] = product["storeId"].Text() + ".sale";
    Json& coins = product["deliverables"]["Coins"];
    coins["totalAmount"] = coins["amount"].Long() * (100 + table["sale"]["bonusPercent"].Long()) / 100;
    return product;
  }
  Json CoinsOnSale() const {
    Json store = table["coinStore"];
    for (auto& [name, page] : store["tabs"].Members()) {
      for (Json& product : page["inventory"].Items()) product = OnSale(product);
    }
    return store;
  }

  // The catalogue

  void SayInventory(Player& player) {
    const std::int64_t saleEnd = SaleEnd(player);
    player["store"]["offerUntil"] = saleEnd;
    Json usual = table["coinStore"], diamonds = table["diamondStore"];
    for (const auto& [id, store] : {std::pair{"CoinStore", &usual}, {"DiamondStore", &diamonds}}) {
      if (const Json& page = player["store"]["pages"][id]) (*store)["defaultTab"] = page;
    }
    Json coins = usual;
    if (saleEnd > 0) {
      coins["tabs"] = CoinsOnSale()["tabs"];
      coins["isSaleOn"] = true;
      coins["expiryTime"] = saleEnd;
      for (const char* look : {"assetId", "promoTextMap"}) coins[look] = table["sale"][look];
    }
    std::vector<Json> offers = ProductsOf(table["crashoutPopup"]["products"]);
    for (Json& offer : offers) {
      if (saleEnd > 0) offer = OnSale(offer);
      offer["assetIdType"] = table["crashoutPopup"]["assetIdType"];
    }
    player.Update(ServerCommands::StoreInventory, {{"allStoreIds", StoreIds()},
                                                   {"coinStore", coins},
                                                   {"coinStoreDefault", usual},
                                                   {"diamondStore", diamonds},
                                                   {"crashoutPopup", {{"products", offers}}}});
    if (saleEnd == 0) return;
    Json news = table["sale"]["news"];
    news["suppressPopup"] = true;  // for who touches the banner in the store
    player.Event(ServerCommands::TriggerSalePopup, news);
  }

  // With those of the sale: who has one in his hands when it ends still gets it.
  std::vector<Json> Products() const {
    std::vector<Json> products;
    const Json onSale = CoinsOnSale();
    for (const Json* store : {&table["coinStore"], &table["diamondStore"], &onSale}) {
      for (const auto& [name, page] : (*store)["tabs"].Members()) {
        products.insert(products.end(), page["inventory"].Items().begin(), page["inventory"].Items().end());
      }
    }
    for (const auto& [id, product] : server->Products()) products.push_back(product);
    return products;
  }
  Json Product(const Json& id) const {
    for (const Json& product : Products()) {
      if (product["id"] == id) return product;
    }
    Json made;
    server->Tell([&](Feature& feature) { made = made ? made : feature.MakeToOrder(id.Text()); });
    return made ? made : throw Refusal("UnknownProduct");
  }
  std::vector<Json> ProductsOf(const Json& ids) const {
    std::vector<Json> products;
    for (const Json& id : ids.Items()) products.push_back(Product(id));
    return products;
  }
  std::vector<std::string> StoreIds() const {
    std::set<std::string> ids;
    for (const Json& product : Products()) {
      if (!product["storeId"].Text().empty()) ids.insert(product["storeId"].Text());
    }
    return {ids.begin(), ids.end()};
  }

  // Purchases

  void BeginPurchase(Player& player, const Json& request) {
    const Json product = Product(request["productId"]);
    server->Tell([&](Feature& feature) { feature.Selling(player, product); });
  }

  // A receipt names what was sold: "practice.coins.small/4f0c…". It pays once, and for nothing else.
  void ValidateReceipt(Player& player, const Json& request) {
    const Json product = Product(request["productId"]);
    const std::string& receipt = request["receipt"].Text();
    const size_t end = receipt.find('/');
    player.Answer();

    Json data = {{"productId", product["id"]}, {"storeId", receipt.substr(0, end)}};
    const bool isKnown = std::ranges::any_of(server->Players(), [&](auto& each) {
      return std::ranges::count(each.second["store"]["receipts"].Items(), Json(receipt)) > 0;
    });
    if (isKnown) return player.Event(ServerCommands::ClearPurchaseStoreId, data);
    if (end == std::string::npos || data["storeId"] != product["storeId"]) {
      return player.Event(ServerCommands::PurchaseValidationFailure, data);
    }
    Json& receipts = player["store"]["receipts"];
    receipts.Add(receipt);
    player.Give(product["deliverables"]);
    data["numPurchases"] = receipts.Items().size();
    // The receipt comes back when the client has taken note of the purchase.
    player.Say("EVENT", ServerCommands::PurchaseValidationSuccess, data, {{"passThrough", {{"eventId", receipt}}}});
    player.Celebrate(product["deliverables"]);
    server->Tell([&](Feature& feature) { feature.Purchased(player, product); });
  }

  void BuyForDiamonds(Player& player, const Json& request) {
    BeginPurchase(player, request);
    const Json product = Product(request["productId"]);
    const std::int64_t price = product["priceList"]["Diamonds"]["amount"].Long();
    if (player.Has("Diamonds") < price) {
      player.Event(ServerCommands::TriggerDiamondCrashout, {{"products", ProductsOf(table["diamondCrashout"])}});
    }
    player.Take("Diamonds", price);
    player.Give(product["deliverables"]);
    player.Answer();
    player.Celebrate(product["deliverables"]);
    server->Tell([&](Feature& feature) { feature.Purchased(player, product); });
  }
};

static const NewFeature<Store> store("store");

}  // namespace Practice
