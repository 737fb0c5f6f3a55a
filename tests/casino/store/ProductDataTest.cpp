#include <fmt/format.h>

#include "FromJson.h"
#include "WorldTest.h"
#include "casino/store/ProductData.h"

namespace Vorq::Casino {

class ProductDataTest : public WorldTest {
 protected:
  // "USD 2.99 instead of 4.99: Coins 1500 (1000)"
  static std::string Read(const std::string& json) {
    const auto product = ProductData::FromServer(FromJson("{" + json + "}"));
    std::string text = std::string(NameOf(product.CurrencyType)) + " " + product.Price;
    if (!product.RegularPrice.empty()) text += " instead of " + product.RegularPrice;
    text += ":";
    for (const auto& [type, goods] : product.Deliverables) {
      text += fmt::format(" {} {}", NameOf(type), goods.Value);
      if (goods.ValueRegular) text += fmt::format(" ({})", *goods.ValueRegular);
    }
    return text;
  }
};

TEST_F(ProductDataTest, ReadsWhatTheServerSells) {
  const struct {
    const char *prices, *goods, *read;
  } cases[] = {
      {"", "", "Diamonds :"},
      {R"("USD": {"currency": "USD", "amount": "4.99"})", R"("Coins": {"amount": 1000})", "USD 4.99: Coins 1000"},
      {R"("USD": {"currency": "USD", "amount": "4.99", "salePrice": "2.99"})",
       R"("Coins": {"amount": 1000, "totalAmount": 1500})", "USD 2.99 instead of 4.99: Coins 1500 (1000)"},
      {"", R"("Coins": {"amount": 1000, "totalAmount": 1000})", "Diamonds : Coins 1000"},
      {R"("Diamonds": {"currency": "Diamonds", "amount": 1500})", R"("BingoTime": {"amount": 90500}, "PetFood": {})",
       "Diamonds 1,500: BingoTime 90 PetFood 0"},
      {R"("Diamonds": {"currency": "Diamonds", "amount": 5}, "USD": {"currency": "USD", "amount": "0.99"})",
       R"("Coins": {"amount": 1}, "coins": {"amount": 2})", "USD 0.99: Coins 2"},
  };
  for (const auto& each : cases) {
    const std::string json = fmt::format(R"("id": "a", "storeId": "b", "priceList": {{{}}}, "deliverables": {{{}}})",
                                         each.prices, each.goods);
    EXPECT_EQ(Read(json), each.read);
  }
  EXPECT_EQ(TakeLog(), "");
  EXPECT_EQ(Read(R"("id": "a", "storeId": "b", "deliverables": {"Luck": {"amount": 7}})"), "Diamonds : Unknown 7");
  EXPECT_NE(TakeLog(), "");
}

TEST_F(ProductDataTest, SellsNothingWithoutAnIdOrGoods) {
  EXPECT_EQ(Read(R"("id": "a", "storeId": "b", "priceList": {"USD": {"currency": "USD", "amount": "4.99"}})"),
            "Diamonds :");
  EXPECT_NE(TakeLog(), "");
  EXPECT_EQ(Read(R"("id": "a", "storeId": "b", "deliverables": {"Coins": {}})"), "Diamonds :") << "how many?";
  EXPECT_NE(TakeLog(), "");
}

TEST_F(ProductDataTest, TheFirstOfAKindStandsForAllOthers) {
  const auto read = [](const std::string& id) {
    ProductData::FromServer(
        FromJson(fmt::format(R"({{"id": "{}", "productId": "kind", "storeId": "", "deliverables": {{}}}})", id)));
  };
  EXPECT_EQ(ProductData::Template("kind"), nullptr);
  read("first");
  read("second");
  EXPECT_EQ(ProductData::Template("kind")->ProductId, "first");
}

}  // namespace Vorq::Casino
