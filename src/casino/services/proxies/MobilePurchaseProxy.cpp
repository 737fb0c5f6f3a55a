#include "MobilePurchaseProxy.h"

#include <fmt/format.h>

#include <sstream>

#include "platform/Log.h"
#include "platform/storage/Settings.h"

namespace Vorq::Casino {

using Platform::Log;
using Platform::Settings;

// What somebody has begun to pay for.
struct OpenPurchase {
  std::string product;
  std::string account;  // of the player
};

// By store id, and of one pack in the order in which they began. The store tells only the store id of a purchase that
// comes back, and others may have begun after it. The settings hold a line for each.
using Notes = std::multimap<std::string, OpenPurchase>;

static Notes OpenPurchases() {
  Notes open;
  std::istringstream storeIds(Settings::GetText("productStoreId")), products(Settings::GetText("productId")),
      accounts(Settings::GetText("productAccountId"));
  for (std::string storeId, product; std::getline(storeIds, storeId) && std::getline(products, product);) {
    std::string account;
    std::getline(accounts, account);
    open.emplace(storeId, OpenPurchase{product, account});
  }
  return open;
}

// Whoever has begun last is the one who pays: what began before had been given up, or the store would not have let him.
static Notes::const_iterator LastOf(const Notes& open, const std::string& storeId) {
  const auto [first, end] = open.equal_range(storeId);
  return first == end ? open.end() : std::prev(end);
}

static void Keep(const Notes& open) {
  std::vector<std::string> storeIds, products, accounts;
  for (const auto& [storeId, purchase] : open) {
    storeIds.push_back(storeId);
    products.push_back(purchase.product);
    accounts.push_back(purchase.account);
  }
  const auto keep = [](const char* name, const std::vector<std::string>& lines) {
    lines.empty() ? Settings::Delete(name) : Settings::Set(name, fmt::format("{}", fmt::join(lines, "\n")));
  };
  keep("productStoreId", storeIds);
  keep("productId", products);
  keep("productAccountId", accounts);
  Settings::Save();
}

static constexpr char previousAccount[] = "PreviousAccountId";

void MobilePurchaseProxy::OnCreated() { account = Settings::GetText(previousAccount); }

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
  for (const auto& [storeId, purchase] : OpenPurchases()) storeIds.push_back(storeId);
  store->Start(storeIds);
}

void MobilePurchaseProxy::PurchaseProduct(const std::string& productId, const std::string& storeId) {
  if (!Initialized()) {
    Log::Error("Mobile Purchase Plugin attempting purchase before component initialized");
    PurchaseFailedEvent(productId, storeId, TransactionErrorType::IAP_INIT_FAILED);
    if (!onSale.empty()) Init(onSale);  // he may try again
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
  // What is paid already, perhaps by another player, comes back instead. Asked for it, the store might sell it once
  // more when it has just been delivered, and nobody would have noted to whom.
  if (receipts.contains(storeId)) return Fail(storeId, Store::Failure::ExistingPurchasePending);
  // What the store has not answered yet is still being paid, which takes days at a bank: it sells nobody else the same
  // pack meanwhile.
  if (asked[storeId]++ == 0) {
    auto open = OpenPurchases();
    open.emplace(storeId, OpenPurchase{productId, account});
    Keep(open);  // the app may be closed while the player pays
  }
  store->Buy(storeId);
}

std::string MobilePurchaseProxy::ProductOf(const std::string& storeId) const {
  const auto open = OpenPurchases();
  if (const auto begun = LastOf(open, storeId); begun != open.end()) return begun->second.product;
  const auto sold = products.find(storeId);
  return sold == products.end() ? "" : sold->second;
}

void MobilePurchaseProxy::SetAccount(const std::string& id, bool isMerged) {
  const std::string last = std::exchange(account, id);
  if (last == id) return;
  Settings::Set(previousAccount, id);
  auto open = OpenPurchases();
  for (auto& [storeId, purchase] : open) {
    // An older version has not noted who pays. The first one to sign in is the one who has played last.
    if (purchase.account.empty() || (isMerged && purchase.account == last)) purchase.account = id;
  }
  Keep(open);
  // What was on its way has been dropped with the last player's requests. Perhaps he is the one who is back.
  for (const auto& [storeId, receipt] : std::map(receipts)) ProcessPurchase(storeId, receipt);
}

std::string MobilePurchaseProxy::PayerOf(const std::string& receipt) const {
  const auto paid = std::ranges::find(receipts, receipt, &decltype(receipts)::value_type::second);
  if (paid == receipts.end()) return account;
  const Notes open = OpenPurchases();
  const auto begun = LastOf(open, paid->first);
  return begun == open.end() ? account : begun->second.account;
}

void MobilePurchaseProxy::ProcessPurchase(const std::string& storeId, const std::string& receipt) {
  const std::string productId = ProductOf(storeId);
  if (productId.empty()) {
    Log::Error("Mobile Purchase Plugin completed purchase without productId stored on device: " + storeId);
  }
  auto open = OpenPurchases();
  if (!open.contains(storeId) && !productId.empty()) {  // the settings have been lost, and whoever plays now has it
    open.emplace(storeId, OpenPurchase{productId, account});
    Keep(open);
  }
  receipts[storeId] = receipt;
  asked.erase(storeId);
  PurchaseProcessedEvent(productId, receipt);
}

bool MobilePurchaseProxy::IsForAnother(const std::string& storeId) const {
  const auto paid = receipts.find(storeId);
  return paid != receipts.end() && PayerOf(paid->second) != account;
}

void MobilePurchaseProxy::Fail(const std::string& storeId, Store::Failure reason) {
  // He has paid already, and the game server could not look at the receipt then.
  if (reason == Store::Failure::ExistingPurchasePending && receipts.contains(storeId) && !IsForAnother(storeId)) {
    return ProcessPurchase(storeId, std::string(receipts[storeId]));
  }
  const bool isCancelled = reason == Store::Failure::UserCancelled;
  const std::string name(NameOf(reason));
  if (!isCancelled) Log::Error("Mobile Purchase Plugin failed to complete purchase: " + name);
  const std::string productId = ProductOf(storeId);
  if (!receipts.contains(storeId)) ForgetLast(storeId);
  PurchaseFailedEvent(productId, storeId, isCancelled ? TransactionErrorType::USER_CANCELLED : name);
}

// Who was told that another one is still paying leaves the other one's note as it is.
void MobilePurchaseProxy::ForgetLast(const std::string& storeId) {
  int& unanswered = asked[storeId];
  if (unanswered > 0 && --unanswered > 0) return;
  auto open = OpenPurchases();
  if (const auto last = LastOf(open, storeId); last != open.end()) open.erase(last);
  Keep(open);
}

void MobilePurchaseProxy::ConfirmProductPurchase(const std::string& storeId) {
  if (!Initialized()) {
    return Log::Error("Mobile Purchase Plugin attempting to confirm purchase before component initialized");
  }
  if (IsForAnother(storeId)) return;  // who has yet to get it, and this was about an earlier one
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
