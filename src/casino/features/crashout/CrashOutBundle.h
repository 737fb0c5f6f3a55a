#pragma once

#include "casino/model/features/ICrashOutModel.h"
#include "casino/shelves/CasinoStoreSaleConfiguration.h"

namespace Vorq::Casino {

// Puts a pack of coins there, which looks as today's sale wants it. Empty when the content has none.
Ref<CasinoStoreThumbnail> AddCrashOutPack(SceneObject& place, CasinoStoreSaleConfiguration::CrashOutBundle kind,
                                          const ProductData& product, CrashOutType crashOutType);

// The places for so many packs of coins in the popup for players who are out of them.
class CrashOutBundle final : public Component {
 public:
  void Describe(Fields& fields) override { fields("Bundles", bundles); }

  size_t BundleCount() const { return bundles.size(); }
  void AddItems(const std::vector<ProductData>& products, CrashOutType crashOutType);

  Event<const ProductData&> PurchaseEvent;

 private:
  void PurchaseHandler(Foundation::IAnalyticButton& button);

  std::vector<Ref<SceneObject>> bundles;
  std::vector<Ref<CasinoStoreThumbnail>> items;
};

}  // namespace Vorq::Casino
