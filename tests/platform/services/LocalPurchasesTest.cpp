/*
 * Takes the local store through purchases, restarts and failures. Its callbacks add words to
 * calls, and Seconds moves the clock on, runs posted work, then returns those words and empties
 * the string, so each check sees just what is new. Open stands for a restart: it replaces the
 * store, and what the old one kept must come back through the new one.
 */
#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "platform/Time.h"
#include "platform/services/local/LocalPurchases.h"

using Platform::LocalPurchases;
using Platform::Purchases;

class LocalPurchasesTest : public testing::Test {
 protected:
  LocalPurchasesTest() { Open({"coins", "gems"}); }

  // A new run of the app.
  void Open(const std::vector<std::string>& storeIds) {
    // Without this the new store would be made while the old one still exists.
    store.reset();
    store = Purchases::Make();
    store->onReady = [this] { calls += "ready "; };
    store->onStartFailed = [this](Purchases::StoreFailure) { calls += "closed "; };
    store->onPurchased = [this](const std::string& storeId, const std::string& newReceipt) {
      calls += "bought " + storeId + " ";
      receipt = newReceipt;
    };
    store->onFailed = [this](const std::string& storeId, Purchases::Failure reason) {
      calls += "failed " + std::to_string(static_cast<int>(reason)) + " ";
    };
    store->Start(storeIds);
  }
  std::string Seconds(double seconds) {
    // Steps of a tenth, so 1.5 makes 15 rounds, and work posted in one round can lead to more in
    // the next.
    for (int i = 0; i < seconds * 10; ++i) {
      Platform::Time::Advance(0.1);
      Platform::RunPosted();
    }
    return std::exchange(calls, "");
  }

  // Declared before the store, so that it is there first and goes last.
  const TemporaryFolder folder;
  std::unique_ptr<Purchases> store;
  std::string calls, receipt;
};

TEST_F(LocalPurchasesTest, APurchaseSurvivesARestartUntilItIsConfirmed) {
  EXPECT_EQ(Seconds(0.5), "");
  EXPECT_EQ(Seconds(1), "ready ");
  store->Buy("coins");
  EXPECT_EQ(Seconds(1.5), "bought coins ");
  const std::string first = receipt;

  Open({"coins"});
  // The unconfirmed purchase is told again with its old receipt; after Confirm, the next restart
  // tells nothing but "ready".
  EXPECT_EQ(Seconds(1.5), "ready bought coins ");
  EXPECT_EQ(receipt, first);
  store->Buy("coins");
  EXPECT_EQ(Seconds(1.5), "failed 1 ");  // there is one already
  store->Confirm("coins");

  Open({"coins"});
  EXPECT_EQ(Seconds(1.5), "ready ");
  store->Buy("coins");
  EXPECT_EQ(Seconds(1.5), "bought coins ");
  EXPECT_NE(receipt, first);
}

TEST_F(LocalPurchasesTest, TestsChooseWhatGoesWrong) {
  Seconds(1.5);
  LocalPurchases::InUse().failure = Purchases::Failure::UserCancelled;
  store->Buy("coins");
  EXPECT_EQ(Seconds(1.5), "failed 4 ");
  LocalPurchases::InUse().failure.reset();
  store->Buy("pets");
  EXPECT_EQ(Seconds(1.5), "failed 2 ");
  // "pets" was not among the ids given to Start, so buying it failed above. Once fetched it can be
  // bought, and the 2.5 seconds cover both steps.
  store->Fetch("pets", [this] { store->Buy("pets"); }, {});
  EXPECT_EQ(Seconds(2.5), "bought pets ");

  Open({"coins"});
  // Set after Start but before the clock moves, which is early enough because the store answers
  // later.
  LocalPurchases::InUse().storeFailure = Purchases::StoreFailure::AppNotKnown;
  EXPECT_EQ(Seconds(1.5), "closed ");
  EXPECT_FALSE(store->Knows("coins"));
}

TEST_F(LocalPurchasesTest, ACallbackMayCloseTheStore) {
  store->onReady = [this] {
    store.reset();
    calls += "ready ";
  };
  EXPECT_EQ(Seconds(1.5), "ready ");
}
