/*
 * Sends inventory updates to a real casino model and reads the shelves back as one line of text.
 * Further tests let a sale run out by moving the server's clock and fill the placeholders in
 * product patterns. The fixture installs the bundles and the model before it touches the store,
 * and gathers in one string the names of the sections whose sale has ended.
 */
#include <fmt/format.h>

#include "FromJson.h"
#include "TestCasinoBundles.h"
#include "casino/hub/CasinoModel.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/model/features/IPetModel.h"
#include "games/core/GameTest.h"

namespace Vorq::Casino {
namespace {

class CasinoStoreModelTest : public Games::Shared::GameTest {
 protected:
  CasinoStoreModelTest() {
    Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
    ICasinoModel::Use<CasinoModel>();
    ICasinoModel::Instance()->UpdateServerTime(now);
    // Store() goes through ICasinoModel::Instance(), so this has to come after the model is put in
    // place.
    Store().CasinoStoreSaleEndedEvent.Add({&Stage(), [this](CasinoStoreSection section) { ended += NameOf(section); }});
  }
  static SceneObject& Stage() { return World::Instance().Root(); }
  static ICasinoStoreModel& Store() { return *ICasinoModel::Instance()->CasinoStoreModel(); }
  // The data is the inside of an object: the callers give keys and values without the outer
  // braces.
  static void Say(const std::string& data) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(
        FromJson(R"({"command": "StoreInventoryUpdate", "data": {)" + data + "}}"));
  }
  // Each page holds one whole product and one with nothing but an id. The expected shelves never
  // name "half", so such a product has to be left out without costing its neighbour its place.
  static std::string Page(const std::string& tab, const std::string& product) {
    return fmt::format(
        R"({{"tab": "{}", "inventory": [{{"id": "{}", "storeId": "s", "deliverables": {{}}}}, {{"id": "half"}}]}})",
        tab, product);
  }
  // "CoinDefault: a; CoinHighRoller: b"
  static std::string Shelves(CasinoStoreSection section = CasinoStoreSection::CoinStore) {
    std::string shelves;
    for (const auto& page : Store().GetCasinoStoreSectionData(section).StoreSectionPages) {
      shelves += (shelves.empty() ? "" : "; ") + std::string(NameOf(page.CasinoStorePage)) + ":";
      for (const ProductData& product : page.Products) shelves += " " + product.ProductId;
    }
    return shelves;
  }

  static constexpr std::int64_t now = 1'000'000'000;
  std::string ended;
};

}  // namespace

TEST_F(CasinoStoreModelTest, KeepsWhatAnUpdateLeavesOut) {
  // The tabs come as an object here and as a list further down; the model has to read both.
  Say(R"("coinStore": {"sectionLevel": 4, "sectionLevelNextUnlock": 9, "defaultTab": "Tab2", "isSaleOn": true,
         "promoTextMap": {"default": "SALE"}, "tabs": {"x": )" +
      Page("Tab1", "a") + R"(, "y": )" + Page("Tab2", "b") + "}}");
  EXPECT_EQ(Shelves(), "CoinDefault: a; CoinHighRoller: b");
  auto coins = Store().GetCasinoStoreSectionData(CasinoStoreSection::CoinStore);
  EXPECT_EQ(coins.DefaultPage, CasinoStorePage::CoinHighRoller);
  EXPECT_TRUE(coins.SaleActive);

  // This coin store has no tabs and no level, so the pages and level 4 stay. The next unlock, the
  // default page and the sale do not: left out, they fall back to nothing, CoinDefault and false.
  Say(R"("coinStore": {"assetId": "casino_store_coins/Sale"}, "diamondStore": {"tabs": [)" + Page("DiamondTab1", "d") +
      "]}");
  coins = Store().GetCasinoStoreSectionData(CasinoStoreSection::CoinStore);
  EXPECT_EQ(Shelves(), "CoinDefault: a; CoinHighRoller: b");
  EXPECT_EQ(Shelves(CasinoStoreSection::DiamondStore), "DiamondDefault: d");
  EXPECT_EQ(coins.SectionLevel, 4);
  EXPECT_FALSE(coins.SectionLevelNextUnlock);
  EXPECT_EQ(coins.DefaultPage, CasinoStorePage::CoinDefault);
  EXPECT_FALSE(coins.SaleActive);
  EXPECT_TRUE(coins.SaleConfigurationAssetData);
  EXPECT_EQ(Shelves(CasinoStoreSection::PetStore), "");
  TakeLog();  // of the half products
}

TEST_F(CasinoStoreModelTest, PutsTheUsualCoinsBackAfterASale) {
  const auto sale = [](std::int64_t end, const std::string& page) {
    return fmt::format(R"({{"isSaleOn": true, "expiryTime": {}, "tabs": [{}]}})", end, page);
  };
  // The bingo sale ends at now + 1000 and has no default to go back to. The coin sale ends at now
  // + 3000, and coinStoreDefault holds its usual shelf, "dear".
  Say(R"("bingoStore": )" + sale(now + 1000, Page("BingoTab1", "balls")) + R"(, "coinStore": )" +
      sale(now + 3000, Page("Tab1", "cheap")) + R"(, "coinStoreDefault": {"tabs": [)" + Page("Tab1", "dear") + "]}");
  TakeLog();
  const auto passTo = [this](std::int64_t time) {
    ICasinoModel::Instance()->UpdateServerTime(time);
    Frames(2);
  };
  // Past the end of the bingo sale but not of the coin sale: no event, and both sections stay as
  // they are.
  passTo(now + 2000);
  EXPECT_EQ(ended, "") << "only the coins have a default";
  EXPECT_TRUE(Store().GetCasinoStoreSectionData(CasinoStoreSection::BingoStore).SaleActive);
  EXPECT_EQ(Shelves(), "CoinDefault: cheap");
  passTo(now + 4000);
  EXPECT_EQ(ended, "CoinStore");
  EXPECT_EQ(Shelves(), "CoinDefault: dear");
  TakeLog();
}

TEST_F(CasinoStoreModelTest, MakesOutPatterns) {
  ProductData pattern;
  pattern.ProductId = "%petId%/%productId%/%powerUpType%/%petId%";
  // The value put in is the placeholder itself. Replacing until none is left would never come to
  // an end, so what was put in must not be looked at again.
  EXPECT_EQ(Store().GetTemplatedPetProductData(pattern, "%petId%").ProductId,
            "%petId%/%productId%/%powerUpType%/%petId%");
  // Only the product's placeholder is filled; the others stay for a later call.
  EXPECT_EQ(Store().GetTemplatedProductData(pattern, "hat").ProductId, "%petId%/hat/%powerUpType%/%petId%");
  PetItemData unknown;
  unknown.ProductKey = "never sent";
  // A key that no update has brought gives an empty result, not a half-filled product.
  EXPECT_FALSE(Store().GetTemplatedPetProductData("Lucky", unknown));
}

}  // namespace Vorq::Casino
