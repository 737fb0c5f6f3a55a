#include "ProductData.h"

#include "base/TakeValue.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using namespace Integration;

static std::map<std::string, ProductData>& Templates() {
  static std::map<std::string, ProductData> templates;
  return templates;
}

static std::map<std::string, ProductData>& Offers() {
  static std::map<std::string, ProductData> offers;
  return offers;
}

static void ReadPrice(const INetworkData& priceList, ProductData& product) {
  const INetworkData inMoney = priceList["USD"];
  const INetworkData price = inMoney ? inMoney : priceList["Diamonds"];
  if (!price) return;
  product.CurrencyType = ProductCurrencyTypes::ConvertTypeStringToEnum(TextOf(price["currency"]));
  if (!inMoney) product.CurrencyType = ProductCurrencyType::Diamonds;
  const std::string amount =
      inMoney ? TextOf(price["amount"]) : FormatNumber(ValueOr(price["amount"], std::int64_t{0}), "n0");
  const std::string salePrice = TextOf(price["salePrice"]);
  product.Price = salePrice.empty() ? amount : salePrice;
  if (!salePrice.empty()) product.RegularPrice = amount;
}

// What is counted, and may come with a bonus.
static bool IsCounted(ProductDeliverableType type) {
  using enum ProductDeliverableType;
  return type == Coins || type == Diamonds || type == BingoBalls;
}

static ProductDeliverableData ReadDeliverable(const INetworkData& data) {
  ProductDeliverableData deliverable;
  deliverable.Type = ProductDeliverableTypes::ConvertTypeStringToEnum(data.Name());
  TakeValue(data["amount"], deliverable.Value);
  const std::int64_t regular = deliverable.Value;
  if (IsCounted(deliverable.Type)) TakeValue(data["totalAmount"], deliverable.Value);
  if (deliverable.Value != regular) deliverable.ValueRegular = regular;
  if (deliverable.Type == ProductDeliverableType::BingoTime) deliverable.Value /= 1000;  // seconds
  return deliverable;
}

static ProductData LeaveOut(const INetworkData& data) {
  Platform::Log::Error("A product that cannot be bought or delivered is left out: " + TextOf(data["id"]));
  return {};
}

ProductData ProductData::FromServer(const INetworkData& data) {
  if (!data["id"] || !data["storeId"] || !data["deliverables"]) return LeaveOut(data);
  ProductData product;
  TakeValue(data["id"], product.ProductId);
  TakeValue(data["productId"], product.ProductKey);
  TakeValue(data["storeId"], product.StoreId);
  ReadPrice(data["priceList"], product);
  for (const INetworkData& child : ChildrenOf(data["deliverables"])) {
    const ProductDeliverableData deliverable = ReadDeliverable(child);
    if (IsCounted(deliverable.Type) && !child["amount"]) return LeaveOut(data);
    product.Deliverables[deliverable.Type] = deliverable;
  }
  if (const INetworkData assetId = data["assetId"]) product.AssetData = AssetData::FromId(TextOf(assetId));
  if (const INetworkData bonus = data["bonusPercent"]) product.BonusPercent = ValueOr(bonus, 0.0f);
  TakeValue(data["promoText"], product.PromoText);
  TakeValue(data["valueFlag"], product.ValueFlag);
  if (!product.ProductKey.empty()) Templates().try_emplace(product.ProductKey, product);
  if (!product.StoreId.empty()) Offers()[product.StoreId] = product;
  return product;
}

const ProductData* ProductData::Template(const std::string& productKey) {
  const auto found = Templates().find(productKey);
  return found == Templates().end() ? nullptr : &found->second;
}

const ProductData* ProductData::Offered(const std::string& storeId) {
  const auto found = Offers().find(storeId);
  return found == Offers().end() ? nullptr : &found->second;
}

}  // namespace Vorq::Casino
