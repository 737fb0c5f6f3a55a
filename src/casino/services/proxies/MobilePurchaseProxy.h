#pragma once

#include "IPurchaseProxy.h"
#include "platform/services/Purchases.h"

namespace Vorq::Casino {

// Sells through the device's app store.
//
// The store keeps a paid purchase open until it is confirmed, which happens when the game server has answered about its
// receipt. So a purchase that was cut off, by a closed app or a lost line, comes back at the next start.
class MobilePurchaseProxy : public Object, public virtual IPurchaseProxy {
 public:
  // Opens the store with all that the casino sells there.
  void Init(std::vector<std::string> storeIds);
  bool Initialized() const override { return state == Open; }
  // What the casino sells, by store id; the server tells it in parts. It says what was paid for when the settings have
  // been lost.
  void AddProducts(std::map<std::string, std::string> byStoreId) {
    byStoreId.merge(products);
    products = std::move(byStoreId);
  }

  // Who plays now. The account of who played last may have become part of his.
  void SetAccount(const std::string& id, bool isMerged);
  const std::string& Account() const { return account; }
  // The account that has paid. What the app has no note of is for whoever plays now.
  std::string PayerOf(const std::string& receipt) const;

  void PurchaseProduct(const std::string& productId, const std::string& storeId) override;
  void ConfirmProductPurchase(const std::string& storeId);

 protected:
  void OnCreated() override;

 private:
  using Store = Platform::Purchases;

  void Buy(const std::string& productId, const std::string& storeId);
  void ProcessPurchase(const std::string& storeId, const std::string& receipt);
  std::string ProductOf(const std::string& storeId) const;
  // Whether it is paid, but not by whoever plays now.
  bool IsForAnother(const std::string& storeId) const;
  void Fail(const std::string& storeId, Store::Failure reason);
  void ForgetLast(const std::string& storeId);
  void Close(const std::string& storeId);

  enum { Closed, Opening, Open } state = Closed;
  std::unique_ptr<Store> store;
  std::string account;              // until somebody signs in, of who has played last
  std::vector<std::string> onSale;  // the store ids with which it was opened last
  std::map<std::string, std::string> products;
  std::map<std::string, int> asked;             // how often, and not answered yet, by store id
  std::map<std::string, std::string> receipts;  // of what is not confirmed yet, by store id
};

}  // namespace Vorq::Casino
