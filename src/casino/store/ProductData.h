#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"
#include "integration/AssetData.h"
#include "integration/casino/ProductTypes.h"

namespace Vorq::Casino {

struct ProductDeliverableData {
  ProductDeliverableType Type = ProductDeliverableType::Unknown;
  std::string Id;  // of one certain thing, such as a toy for the pet
  std::int64_t Value = 0;
  std::optional<std::int64_t> ValueRegular;  // without the bonus that comes on top

  bool operator==(const ProductDeliverableData&) const = default;
};

// Something that the player can buy or be given, at a price and with all that it brings.
struct ProductData {
  // Without an id when the server has left out something that every product needs.
  static ProductData FromServer(const Integration::INetworkData& product);
  // The first product that the server has sent under a key stands for all others of that kind.
  static const ProductData* Template(const std::string& productKey);
  // What was last offered under a name that the app store knows. nullptr when nothing was.
  static const ProductData* Offered(const std::string& storeId);

  ProductCurrencyType CurrencyType = ProductCurrencyType::Diamonds;
  std::string Price, RegularPrice;  // as the player reads them; a regular one only during a sale
  std::string ProductId, ProductKey, StoreId;
  std::map<ProductDeliverableType, ProductDeliverableData> Deliverables;

  std::optional<Integration::AssetData> AssetData;
  std::optional<float> BonusPercent;
  std::string PromoText;
  std::string ValueFlag;  // the badge on the product: "Best value"

  bool operator==(const ProductData&) const = default;
};

}  // namespace Vorq::Casino
