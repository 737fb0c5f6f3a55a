#include "CasinoStoreThumbnail.h"

#include "network/analytics/ClickAnalytic.h"

namespace Vorq::Casino {

static const Registered<CasinoStoreThumbnail> registeredCasinoStoreThumbnail;

void CasinoStoreThumbnail::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields("ProductDetails", productDetails);
}

void CasinoStoreThumbnail::SetData(const Casino::ProductData& product,
                                   const Ref<ProductDetailsSecondaryDeliverablesModule>& secondaryDeliverables,
                                   const Ref<SceneObject>& background) {
  productDetails->SetData(product, secondaryDeliverables);
  if (const auto analytic = Get<Integration::ClickAnalytic>()) {
    analytic->parameters.Description = product.ProductId;
    analytic->parameters.Value = product.Price;
  }
  if (backgroundOverride) backgroundOverride->Destroy();
  backgroundOverride = background ? &background->Copy(Owner()) : nullptr;
  if (backgroundOverride) backgroundOverride->SetSiblingIndex(0);
}

}  // namespace Vorq::Casino
