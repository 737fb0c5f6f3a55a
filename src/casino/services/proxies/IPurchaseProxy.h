#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino {

// Faults of a purchase that the casino answers in a way of their own. All others have the store's names.
struct TransactionErrorType {
  static constexpr char IAP_INIT_FAILED[] = "IAP_INIT_FAILED";  // the store is not open, or not yet
  static constexpr char USER_CANCELLED[] = "USER_CANCELLED";
};

// A place where players buy for real money.
class IPurchaseProxy {
 public:
  virtual ~IPurchaseProxy() = default;

  virtual bool Initialized() const = 0;
  virtual void PurchaseProduct(const std::string& productId, const std::string& storeId) = 0;

  // The product, its store id, and what was wrong.
  Event<const std::string&, const std::string&, const std::string&> PurchaseFailedEvent;
  // The player has paid for the product. Whoever has the receipt sees to it that the game server gets it.
  Event<const std::string&, const std::string&> PurchaseProcessedEvent;
};

}  // namespace Vorq::Casino
