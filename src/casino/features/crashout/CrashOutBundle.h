#pragma once

#include "casino/model/features/ICrashOutModel.h"
#include "casino/shelves/CasinoStoreThumbnail.h"

namespace Vorq::Casino {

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
