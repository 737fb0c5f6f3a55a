/*
 * Plays a store in which a purchase goes from Buy() through Sell() into the receipts and stays
 * there until Confirm(). Both ends of that way write the receipts to a file. Open() reads them
 * back after a start, so that unconfirmed purchases are reported again.
 */
#include "LocalPurchases.h"

#include <sstream>

#include "platform/device/Guid.h"
#include "platform/storage/KeptFile.h"

namespace Platform {

static constexpr double seconds = 1;  // that everything takes
static KeptFile OpenPurchases() { return KeptFile("open-purchases"); }

void LocalPurchases::Start(const std::vector<std::string>& storeIds) {
  products.insert(storeIds.begin(), storeIds.end());
  answers.After(seconds, [this] { Open(); });
}

void LocalPurchases::Open() {
  if (storeFailure) {
    products.clear();
    return Tell(onStartFailed, *storeFailure);
  }
  std::istringstream kept(OpenPurchases().Read());
  // Splits at white space what Save() has joined, so neither a store id nor a receipt may contain
  // any.
  for (std::string storeId, receipt; kept >> storeId >> receipt;) {
    receipts[storeId] = receipt;
    // A receipt for an unknown product is kept, but not reported.
    if (Knows(storeId)) answers.After(0, [=, this] { Tell(onPurchased, storeId, receipt); });
  }
  Tell(onReady);
}

void LocalPurchases::Fetch(const std::string& storeId, std::function<void()> found,
                           std::function<void(StoreFailure reason)> failed) {
  answers.After(seconds, [this, storeId, found = std::move(found), failed = std::move(failed)] {
    if (storeFailure) return failed(*storeFailure);
    products.insert(storeId);
    found();
  });
}

void LocalPurchases::Buy(const std::string& storeId) {
  answers.After(seconds, [this, storeId] {
    // With a failure set nobody is asked, because Sell() would refuse anyway.
    if (failure || !askPlayer) return Sell(storeId);
    askPlayer(storeId, [this, storeId](bool pays) {
      if (pays) return Sell(storeId);
      Tell(onFailed, storeId, Failure::UserCancelled);
    });
  });
}

void LocalPurchases::Sell(const std::string& storeId) {
  if (failure) return Tell(onFailed, storeId, *failure);
  if (!Knows(storeId)) return Tell(onFailed, storeId, Failure::ProductUnavailable);
  // One open purchase for each product: the next has to wait for Confirm().
  if (receipts.contains(storeId)) return Tell(onFailed, storeId, Failure::ExistingPurchasePending);
  receipts[storeId] = storeId + "/" + NewGuid();
  // Saved before the game hears of it, so the receipt outlasts an end of the app during the
  // callback.
  Save();
  Tell(onPurchased, storeId, receipts[storeId]);
}

void LocalPurchases::Confirm(const std::string& storeId) {
  receipts.erase(storeId);
  Save();
}

void LocalPurchases::Save() const {
  std::string text;
  for (const auto& [storeId, receipt] : receipts) text += storeId + " " + receipt + "\n";
  OpenPurchases().Write(text);
}

}  // namespace Platform
