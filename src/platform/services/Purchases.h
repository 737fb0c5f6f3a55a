#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Platform {

// The app store, which sells coin packages and other products for real money.
//
// It keeps every paid purchase open until it is confirmed, and reports it again after each start. So whoever closes the
// app before the game server has seen the receipt still gets the coins.
class Purchases {
 public:
  // Why a purchase came to nothing, and why the store has nothing to sell. The game server knows them by these names.
  enum class Failure {
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown
  };
  enum class StoreFailure { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };

  // The store of this device. Apps and tests may put another function here.
  static std::unique_ptr<Purchases> (*Make)();
  virtual ~Purchases() = default;

  std::function<void()> onReady;
  std::function<void(StoreFailure reason)> onStartFailed;
  std::function<void(const std::string& storeId, const std::string& receipt)> onPurchased;
  std::function<void(const std::string& storeId, Failure reason)> onFailed;

  virtual void Start(const std::vector<std::string>& storeIds) = 0;
  virtual bool Knows(const std::string& storeId) const = 0;
  // For one product more than it was started with.
  virtual void Fetch(const std::string& storeId, std::function<void()> found,
                     std::function<void(StoreFailure reason)> failed) = 0;
  // Asks the player to pay. One of the callbacks above tells how it went.
  virtual void Buy(const std::string& storeId) = 0;
  virtual void Confirm(const std::string& storeId) = 0;
};

}  // namespace Platform
