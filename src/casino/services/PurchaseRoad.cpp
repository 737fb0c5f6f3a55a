#include "ExternalServicesManager.h"
#include "base/ReadEach.h"
#include "integration/INetworkManager.h"
#include "network/requests/purchases/CancelPendingPurchaseRequest.h"
#include "network/requests/purchases/NotifyPendingPurchaseRequest.h"
#include "network/requests/purchases/ValidatePurchaseReceiptRequest.h"
#include "platform/Log.h"

// From the wish to buy something to the goods. The player pays in the app store, the game server checks the receipt and
// delivers, and only then is the purchase closed in the store. Whatever happens in between, the store brings it back.
namespace Vorq::Casino {

using namespace Integration;

void ExternalServicesManager::StartStore() {
  store = Make<MobilePurchaseProxy>();
  store->PurchaseProcessedEvent.Add(this, &ExternalServicesManager::PurchaseProcessedHandler);
  store->PurchaseFailedEvent.Add(this, &ExternalServicesManager::PurchaseFailedHandler);
}

void ExternalServicesManager::PurchaseProduct(const std::string& id, const std::string& storeId) {
  store->PurchaseProduct(id, storeId);
  INetworkManager::Send(NotifyPendingPurchaseRequest(id, storeId));
  analytics->SendCheckoutEvent(id, storeId);
}

void ExternalServicesManager::PurchaseFailedHandler(const std::string& productId, const std::string& storeId,
                                                    const std::string& error) {
  INetworkManager::Send(CancelPendingPurchaseRequest(productId, storeId, error));
  PurchaseNotProcessedEvent(productId, error);
}

void ExternalServicesManager::PurchaseProcessedHandler(const std::string& productId, const std::string& receipt) {
  std::erase_if(heldReceipts, [&](const Receipt& held) { return held.text == receipt; });
  SendReceipt({productId, receipt, store->PayerOf(receipt)});
}

// The server gives the goods to whoever is signed in when it hears of them.
void ExternalServicesManager::SendReceipt(const Receipt& receipt) {
  const bool mayBeAnothers = !loggedIn || IsSigningIn();
  if (mayBeAnothers || receipt.payer != store->Account()) return heldReceipts.push_back(receipt);
  const ValidatePurchaseReceiptRequest request(receipt.productId, receipt.text);
  sentReceipts[request.RequestId()] = receipt;
  gameServer->CallServer(request);
}

void ExternalServicesManager::SendHeldReceipts() {
  for (const Receipt& receipt : std::exchange(heldReceipts, {})) SendReceipt(receipt);
}

// The products on all pages of the store, by store id.
static void FindProducts(const INetworkData& part, std::map<std::string, std::string>& products) {
  using enum DataType;
  if (!part || (part.DataType() != Object && part.DataType() != ObjectArray && part.DataType() != Array)) return;
  if (part.DataType() == Object && part["id"] && part["storeId"]) {
    products.emplace(TextOf(part["storeId"]), TextOf(part["id"]));
  } else {
    ReadEach(part, [&](const INetworkData& child) { FindProducts(child, products); });
  }
}

void ExternalServicesManager::PurchaseAnswered(const std::string& command, const INetworkData& data) {
  using namespace ServerCommands;
  if (command == StoreInventory) {
    std::map<std::string, std::string> products;
    FindProducts(data, products);
    store->AddProducts(products);
    if (const INetworkData storeIds = data["allStoreIds"]) store->Init(storeIds.GetStringArrayData());
    return;
  }
  // A receipt that was refused does not get better.
  if (command != PurchaseValidationSuccess && command != PurchaseValidationFailure && command != ClearPurchaseStoreId) {
    return;
  }
  const std::string storeId = TextOf(data["storeId"]);
  if (!storeId.empty()) return store->ConfirmProductPurchase(storeId);
  const std::string productId = data["productId"] ? TextOf(data["productId"]) : "null";
  Platform::Log::Error("Handling a " + command + " event with a productId of " + productId + " and no storeId value");
}

}  // namespace Vorq::Casino
