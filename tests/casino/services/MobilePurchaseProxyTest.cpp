#include "ServicesTest.h"
#include "base/TakeValue.h"
#include "platform/services/local/LocalPurchases.h"

namespace Vorq::Casino {

class MobilePurchaseProxyTest : public ServicesTest {
 protected:
  MobilePurchaseProxyTest() {
    Services().PurchaseNotProcessedEvent.Add({&stage, [this](const std::string& product, const std::string& error) {
                                                faults += product + ":" + error + " ";
                                              }});
    LogIn();
  }
  void OpenStore() {
    Server().Send(R"({"command": "StoreInventoryUpdate", "data": {"allStoreIds": ["small", "large"]}})");
    Frames(2, 1);
  }
  // Product and receipt of what was handed to the server.
  std::string Receipts() {
    std::string receipts;
    for (const auto& request : std::exchange(Server().requests, {})) {
      if (request["command"].GetStringData() != "ecommerce/validate/receipt") continue;
      const std::string receipt = request["params"]["receipt"].GetStringData();
      receipts += request["params"]["productId"].GetStringData() + ":" + receipt.substr(0, receipt.find('/')) + " ";
    }
    return receipts;
  }

  std::string faults;
};

TEST_F(MobilePurchaseProxyTest, SellsNothingBeforeItIsOpen) {
  Services().PurchaseProduct("coins", "small");
  EXPECT_EQ(faults, "coins:IAP_INIT_FAILED ");
  EXPECT_EQ(Server().TakeRequests(), "ecommerce/cancel/pending ecommerce/notify/pending");
  TakeLog();
  OpenStore();
  Services().PurchaseProduct("coins", "small");
  Frames(2, 1);
  EXPECT_EQ(Receipts(), "coins:small ");
}

TEST_F(MobilePurchaseProxyTest, OpensForTheNextTryWhenItCouldNotBeReached) {
  Server().Send(R"({"command": "StoreInventoryUpdate", "data": {"allStoreIds": ["small", "large"]}})");
  Platform::LocalPurchases::InUse().storeFailure = Platform::Purchases::StoreFailure::PurchasingUnavailable;
  Frames(2, 1);
  Services().PurchaseProduct("coins", "small");
  EXPECT_EQ(faults, "coins:IAP_INIT_FAILED ");
  TakeLog();
  Frames(2, 1);
  Services().PurchaseProduct("coins", "small");
  Frames(2, 1);
  EXPECT_EQ(Receipts(), "coins:small ");
}

// An offer that is newer than the store's list.
TEST_F(MobilePurchaseProxyTest, AsksAgainForAProductThatTheStoreCouldNotFind) {
  OpenStore();
  Platform::LocalPurchases::InUse().storeFailure = Platform::Purchases::StoreFailure::NoProductsAvailable;
  Services().PurchaseProduct("pets", "odd");
  Frames(2, 1);
  EXPECT_EQ(faults, "pets:NoProductsAvailable ");
  EXPECT_NE(TakeLog(), "");
  Platform::LocalPurchases::InUse().storeFailure.reset();
  Services().PurchaseProduct("pets", "odd");
  Frames(4, 1);
  EXPECT_EQ(Receipts(), "pets:odd ");
}

// Each receipt goes with the product that was bought, however many are open.
TEST_F(MobilePurchaseProxyTest, KeepsReceiptsWhileThereIsNoConnection) {
  OpenStore();
  Server().SetReady(false);
  Services().PurchaseProduct("coins", "small");
  Services().PurchaseProduct("diamonds", "large");
  Services().PurchaseProduct("pets", "odd");
  Frames(6, 1);
  EXPECT_EQ(Receipts(), "");
  Server().SetReady(true);
  Server().Send(R"({"command": "account/authenticate", "data": {}})");
  EXPECT_EQ(Receipts(), "coins:small diamonds:large pets:odd ");
  Server().Send(R"({"command": "account/authenticate", "data": {}})");
  EXPECT_EQ(Receipts(), "");

  Server().Send(R"({"command": "PurchaseValidationSuccess", "data": {"storeId": "large"}})");
  EXPECT_EQ(Platform::Settings::GetText("productId"), "pets\ncoins");
  Server().Send(R"({"command": "ClearPurchaseStoreId", "data": {"productId": "coins"}})");
  EXPECT_EQ(TakeLog(), "Handling a ClearPurchaseStoreId event with a productId of coins and no storeId value\n");
}

// He comes back from the page of the social network, where another account of his may be waiting.
TEST_F(MobilePurchaseProxyTest, HandsInAReceiptBeforeItsPayerConnects) {
  OpenStore();
  Server().SetReady(false);
  Services().PurchaseProduct("coins", "small");
  Platform::LocalSocialNetwork::InUse().account = {"friend", std::numeric_limits<std::int64_t>::max()};
  Services().FacebookLogin(false, false);
  Frames(3, 1);
  Server().TakeRequests();
  Server().SetReady(true);
  Server().Send(R"({"command": "account/authenticate", "data": {}})");
  EXPECT_EQ(Server().TakeRequests(), "ecommerce/validate/receipt account/login/facebook");
}

// Whose session it is gets the goods. So nobody else's ever carries her receipt, whatever comes between.
TEST_F(MobilePurchaseProxyTest, HandsInAReceiptOnlyWhileItsPayerPlays) {
  const auto signIn = [this](const std::string& account, const std::string& dialog = "") {
    Server().Send(R"({"command": "account/login/facebook", "data": {"appToken": "t", "showDialog": ")" + dialog +
                  R"(", "player": {"accountId": ")" + account + R"("}}})");
  };
  const auto buy = [this](const char* product, const char* storeId) {
    Services().PurchaseProduct(product, storeId);
    Frames(2, 1);
  };
  signIn("ann");
  OpenStore();
  Server().SetReady(false);
  buy("coins", "small");
  Server().SetReady(true);
  signIn("bob");
  EXPECT_EQ(Receipts(), "") << "the line broke while she paid";
  buy("coins", "small");
  EXPECT_EQ(Receipts(), "");
  EXPECT_EQ(faults, "coins:ExistingPurchasePending ") << "he is told, and waits for nothing";
  EXPECT_NE(TakeLog(), "");
  buy("pets", "odd");
  EXPECT_EQ(Receipts(), "pets:odd ");
  signIn("ann");
  EXPECT_EQ(Receipts(), "coins:small ");
  signIn("bob");
  EXPECT_EQ(Receipts(), "pets:odd ") << "the server had not answered either of them";

  signIn("bob and a friend", "accountMerge");
  EXPECT_EQ(Receipts(), "pets:odd ") << "his account has become part of another one, and hers has not";
  signIn("ann");
  EXPECT_EQ(Receipts(), "coins:small ");
}

// A bank takes its time. Meanwhile somebody else plays on the same tablet and touches the same pack, and the app may be
// started anew before and after that. The store says only that one is open, and one day that it is paid.
TEST_F(MobilePurchaseProxyTest, WhoPaysSlowlyGetsWhatHeHasPaidFor) {
  using Failure = Platform::Purchases::Failure;
  Owned<MobilePurchaseProxy> proxy;
  const auto start = [&](const char* player) {
    proxy = nullptr;
    Frames(1);
    proxy = Make<MobilePurchaseProxy>();
    proxy->Init({"small"});
    Frames(2, 1);
    proxy->SetAccount(player, false);
  };
  const auto touch = [&](std::optional<Failure> answer) {
    proxy->PurchaseProduct("coins", "small");
    if (answer) Platform::LocalPurchases::InUse().onFailed("small", *answer);
  };
  const auto payerOf = [&](const char* receipt) {
    Platform::LocalPurchases::InUse().onPurchased("small", receipt);
    const std::string payer = proxy->PayerOf(receipt), player = proxy->Account();
    proxy->ConfirmProductPurchase("small");  // as when the server says once more that he has another one
    EXPECT_EQ(Platform::Settings::Has("productId"), payer != player);
    proxy->SetAccount(payer, false);
    proxy->ConfirmProductPurchase("small");
    proxy->SetAccount(player, false);
    return payer;
  };
  for (int order = 0; order < 16; ++order) {
    SCOPED_TRACE(order);
    const bool startsBefore = order & 1, startsAfter = order & 2, isPaidFirst = order & 4, isAnnBack = order & 8;
    start("ann");
    touch({});
    startsBefore ? start("bob") : proxy->SetAccount("bob", false);
    touch(isPaidFirst && !startsBefore ? std::nullopt : std::optional(Failure::ExistingPurchasePending));
    touch(Failure::ExistingPurchasePending);
    if (startsAfter) start("bob");
    if (isAnnBack) proxy->SetAccount("ann", false);
    EXPECT_EQ(payerOf("hers"), "ann");
    touch({});
    EXPECT_EQ(payerOf("next"), isAnnBack ? "ann" : "bob") << "whoever plays now";
  }
  // The app was closed in front of the store's question. So there is nothing open when the next one is asked.
  start("ann");
  touch({});
  start("bob");
  touch(Failure::UserCancelled);
  touch({});
  EXPECT_EQ(payerOf("his"), "bob");
  EXPECT_FALSE(Platform::Settings::Has("productId")) << "nothing is left open";

  // An older version has not noted who pays. He signs in again, and then another one does.
  start("ann");
  touch({});
  for (const char* unknown : {"productAccountId", "PreviousAccountId"}) Platform::Settings::Delete(unknown);
  start("ann");
  proxy->SetAccount("bob", false);
  EXPECT_EQ(payerOf("hers"), "ann");
  // The app was closed while his account became part of another one.
  touch({});
  proxy = nullptr;
  Frames(1);
  proxy = Make<MobilePurchaseProxy>();
  proxy->Init({"small"});
  Frames(2, 1);
  proxy->SetAccount("bob and a friend", true);
  EXPECT_EQ(payerOf("theirs"), "bob and a friend");
  TakeLog();
}

}  // namespace Vorq::Casino
