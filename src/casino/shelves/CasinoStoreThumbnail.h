#pragma once

#include "ProductDetails.h"
#include "foundation/buttons/SkinnableButton.h"

namespace Vorq::Casino {

// A pack on the shelves of the store. A tap buys it.
class CasinoStoreThumbnail : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;

  // The template for its secondary goods and the background are optional.
  virtual void SetData(const ProductData& product,
                       const Ref<ProductDetailsSecondaryDeliverablesModule>& secondaryDeliverables,
                       const Ref<SceneObject>& background);
  const Casino::ProductData& ProductData() const { return productDetails->ProductData(); }
  Rect PriceFieldBounds() const { return productDetails->PriceFieldBounds(); }

 protected:
  Ref<ProductDetails> productDetails;

 private:
  Ref<SceneObject> backgroundOverride;
};

}  // namespace Vorq::Casino
