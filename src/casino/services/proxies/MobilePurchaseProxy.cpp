#include "MobilePurchaseProxy.h"

#include <sstream>

#include "platform/Log.h"
#include "platform/storage/Settings.h"

namespace Vorq::Casino {

using Platform::Log;
using Platform::Settings;

// The products that the player has begun to pay for, by store id. The store tells only the store id of a purchase that
// comes back, and others may have begun after it. The settings hold a line for each.
static std::map<std::string, std::string> OpenPurchases() {
  std::map<std::string, std::string> open;
  std::istringstream storeIds(Settings::GetText("productStoreId")), products(Settings::GetText("productId"));
  for (std::string storeId, product; std::getline(storeIds, storeId) && std::getline(products, product);) {
    open[storeId] = product;
  }
  return open;
}

static void Keep(const std::map<std::string, std::string>& open) {
  std::string storeIds, products;
  for (const auto& [storeId, product] : open) {
    storeIds += storeIds.empty() ? storeId : "\n" + storeId;
    products += products.empty() ? product : "\n" + product;
  }
  const auto keep = [](const char* name, const std::string& text) {
    text.empty() ? Settings::Delete(name) : Settings::Set(name, text);
  };
  keep("productStoreId", storeIds);
  keep("productId", products);
  Settings::Save();
}

void MobilePurchaseProxy::Init(std::vector<std::string> storeIds) {
  if (state != Closed) return;
  state = Opening;
  onSale = storeIds;
  store = Store::Make();
  store->onReady = [this] { state = Open; };
  store->onStartFailed = [this](Store::StoreFailure reason) {
    state = Closed;
    Log::Error("Mobile Purchase Plugin failed to initialize: " + std::string(NameOf(reason)));
  };
  store->onPurchased = [this](const std::string& storeId, const std::string& receipt) {
    ProcessPurchase(storeId, receipt);
  };
  store->onFailed = [this](const std::string& storeId, Store::Failure reason) { Fail(storeId, reason); };
  // The casino may sell it no longer, and the player has paid for it all the same.
  for (const auto& [storeId, product] : OpenPurchases()) storeIds.push_back(storeId);
  store->Start(storeIds);
}

void MobilePurchaseProxy::PurchaseProduct(const std::string& productId, const std::string& storeId) {
  if (!Initialized()) {
    Log::Error("Mobile Purchase Plugin attempting purchase before component initialized");
    PurchaseFailedEvent(productId, storeId, TransactionErrorType::IAP_INIT_FAILED);
    if (!onSale.empty()) Init(onSale);  // he is asked to try again later
    return;
  }
  if (store->Knows(storeId)) return Buy(productId, storeId);
  store->Fetch(
      storeId, [=, this] { Buy(productId, storeId); },
      [=, this](Store::StoreFailure reason) {
        const std::string name(NameOf(reason));
        Log::Error("Mobile Purchase Plugin failed to load product when attempting purchase: " + name);
        PurchaseFailedEvent(productId, storeId, name);
      });
}

void MobilePurchaseProxy::Buy(const std::string& productId, const std::string& storeId) {
  auto open = OpenPurchases();
  open[storeId] = productId;
  Keep(open);  // the app may be closed while the player pays
  store->Buy(storeId);
}

std::string MobilePurchaseProxy::ProductOf(const std::string& storeId) const {
  const auto open = OpenPurchases();
  if (const auto begun = open.find(storeId); begun != open.end()) return begun->second;
  const auto sold = products.find(storeId);
  return sold == products.end() ? "" : sold->second;
}

void MobilePurchaseProxy::ProcessPurchase(const std::string& storeId, const std::string& receipt) {
  const std::string productId = ProductOf(storeId);
  if (productId.empty()) {
    Log::Error("Mobile Purchase Plugin completed purchase without productId stored on device: " + storeId);
  }
  receipts[storeId] = receipt;
  PurchaseProcessedEvent(productId, receipt);
}

void MobilePurchaseProxy::Fail(const std::string& storeId, Store::Failure reason) {
  // He has paid already, and the game server could not look at the receipt then.
  if (reason == Store::Failure::ExistingPurchasePending && receipts.contains(storeId)) {
    return ProcessPurchase(storeId, std::string(receipts[storeId]));
  }
  const bool isCancelled = reason == Store::Failure::UserCancelled;
  const std::string name(NameOf(reason));
  if (!isCancelled) Log::Error("Mobile Purchase Plugin failed to complete purchase: " + name);
  PurchaseFailedEvent(ProductOf(storeId), storeId, isCancelled ? TransactionErrorType::USER_CANCELLED : name);
}

void MobilePurchaseProxy::ConfirmProductPurchase(const std::string& storeId) {
  if (!Initialized()) {
    return Log::Error("Mobile Purchase Plugin attempting to confirm purchase before component initialized");
  }
  if (store->Knows(storeId)) return Close(storeId);
  store->Fetch(
      storeId, [=, this] { Close(storeId); },
      [](Store::StoreFailure reason) {
        Log::Error("Mobile Purchase Plugin failed to load product when confirming purchase: " +
                   std::string(NameOf(reason)));
      });
}

void MobilePurchaseProxy::Close(const std::string& storeId) {
  store->Confirm(storeId);
  receipts.erase(storeId);
  auto open = OpenPurchases();
  open.erase(storeId);
  Keep(open);
}

}  // namespace Vorq::Casino
