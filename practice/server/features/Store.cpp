#include <algorithm>

#include "base/ServerCommands.h"
#include "practice/server/Feature.h"

namespace Practice {

// Products for money and for diamonds.
class Store : public Feature {
 public:
  Store() {
    On(ServerCommands::ValidatePurchaseReceipt, &Store::ValidateReceipt);
    On(ServerCommands::InGamePurchase, &Store::BuyForDiamonds);
    On(ServerCommands::NotifyPendingPurchase, &Store::TakeNote);
    On(ServerCommands::CancelPendingPurchase, &Store::TakeNote);
  }

  void SignedIn(Player& player) override { player.Update("StoreInventoryUpdate", table); }

 private:
  void TakeNote(Player&, const Json&) {}

  const Json& Product(const Json& id) const {
    for (const auto& [store, pages] : table.Members()) {
      for (const auto& [name, tab] : pages["tabs"].Members()) {
        for (const Json& product : tab["inventory"].Items()) {
          if (product["id"] == id) return product;
        }
      }
    }
    throw Refusal("UnknownProduct");
  }

  // A receipt names what was sold: "practice.coins.small/4f0c…". It pays once, and for nothing else.
  void ValidateReceipt(Player& player, const Json& request) {
    const Json& product = Product(request["productId"]);
    const std::string& receipt = request["receipt"].Text();
    const size_t end = receipt.find('/');
    player.Answer();

    Json data = {{"productId", product["id"]}, {"storeId", receipt.substr(0, end)}};
    const bool isKnown = std::ranges::any_of(server->Players(), [&](auto& each) {
      return std::ranges::count(each.second["store"]["receipts"].Items(), Json(receipt)) > 0;
    });
    if (isKnown) return player.Event("ClearPurchaseStoreId", data);
    if (end == std::string::npos || data["storeId"] != product["storeId"]) {
      return player.Event("PurchaseValidationFailure", data);
    }
    Json& receipts = player["store"]["receipts"];
    receipts.Add(receipt);
    player.Give(product["deliverables"]);
    data["numPurchases"] = receipts.Items().size();
    // The receipt comes back when the client has taken note of the purchase.
    player.Say("EVENT", "PurchaseValidationSuccess", data, {{"passThrough", {{"eventId", receipt}}}});
    player.Celebrate(product["deliverables"]);
  }

  void BuyForDiamonds(Player& player, const Json& request) {
    const Json& product = Product(request["productId"]);
    player.Take("Diamonds", product["priceList"]["Diamonds"]["amount"].Long());
    player.Give(product["deliverables"]);
  }
};

static const NewFeature<Store> store("store");

}  // namespace Practice
