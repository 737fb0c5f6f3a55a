#pragma once

#include <map>
#include <optional>
#include <set>

#include "StandIn.h"
#include "platform/services/Purchases.h"

namespace Platform {

// A store that sells everything for nothing, within a second. Like a real one it keeps what is not confirmed in a file.
// Its receipts say for what they are: "practice.coins.small/4f0c…".
class LocalPurchases final : public Purchases, public StandIn<LocalPurchases> {
 public:
  void Start(const std::vector<std::string>& storeIds) override;
  bool Knows(const std::string& storeId) const override { return products.contains(storeId); }
  void Fetch(const std::string& storeId, std::function<void()> found,
             std::function<void(StoreFailure reason)> failed) override;
  void Buy(const std::string& storeId) override;
  void Confirm(const std::string& storeId) override;

  // Asks the player to pay. Without it he always does.
  using Answer = std::function<void(bool pays)>;
  static inline std::function<void(const std::string& storeId, Answer answer)> askPlayer;

  // How the next purchases and starts end; with success when there is none.
  std::optional<Failure> failure;
  std::optional<StoreFailure> storeFailure =
      standInsServe ? std::nullopt : std::optional(StoreFailure::PurchasingUnavailable);

 private:
  void Open();
  void Sell(const std::string& storeId);
  void Save() const;

  std::set<std::string> products;
  std::map<std::string, std::string> receipts;  // of the open purchases, by store id
};

}  // namespace Platform
