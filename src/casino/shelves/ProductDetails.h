#pragma once

#include "casino/icons/BundledPicture.h"
#include "casino/store/ProductData.h"
#include "engine/animation/Animator.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/PlaceholderText.h"
#include "network/analytics/ClickAnalytic.h"

namespace Vorq::Casino {

// Shows what a product brings beside its main goods: balls, food for the pet, points for the VIP programme.
class ProductDetailsSecondaryDeliverablesModule final : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetData(const std::map<ProductDeliverableType, ProductDeliverableData>& deliverables);

 protected:
  void OnEnabled() override { PlayState(); }

 private:
  struct DeliverableConfiguration {
    std::string DeliverableAbbreviation, DeliverableType;
    Ref<PlaceholderText> DeliverableValueTextField;
    Ref<SceneObject> DeliverableView;  // there while the product brings it
    void Describe(Fields& fields) {
      fields(NAMED(DeliverableAbbreviation, DeliverableType, DeliverableValueTextField, DeliverableView));
    }
  };
  void PlayState();

  Ref<Animator> animator;  // with a state for each mixture of goods: "BB_PF"
  std::vector<DeliverableConfiguration> secondaryDeliverableConfigurations;
  std::string animationState;
};

// One product as the player reads it, wherever the casino sells something. What its template leaves out is passed over.
class ProductDetails final : public Component {
 public:
  void Describe(Fields& fields) override;

  // The template shows the secondary goods; the view has one of its own when there is none.
  void SetData(const ProductData& product,
               const Ref<ProductDetailsSecondaryDeliverablesModule>& secondaryDeliverables = {});
  const Casino::ProductData& ProductData() const { return productData; }
  void SetDisplayName(const std::string& name);
  void SetThumbnailIcon(const Ref<SceneObject>& icon) {
    if (iconContainer) BundledPicture::Show(*iconContainer, icon);
  }
  void SetThumbnailIcon(const Integration::AssetData& icon) {
    if (iconContainer) BundledPicture::Show(*iconContainer, icon);
  }

  // Of the price, or of the whole view without one. In the world.
  Rect PriceFieldBounds() const;
  // Perks for the pet count in days and its power-ups in minutes, all the rest in pieces.
  static std::string FormatProductValueString(ProductDeliverableType type, std::int64_t value);

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void ShowSecondaryDeliverables(Ref<ProductDetailsSecondaryDeliverablesModule> moduleTemplate);
  void ShowValueSash();

  std::string primaryDeliverableType;
  Ref<PlaceholderText> amountTextField, amountRegularTextField, bonusPercentTextField, currencyTextField;
  Ref<PlaceholderText> displayNameTextField, priceTextField, promoTextField;
  Ref<SceneObject> freeItemText;  // in place of the price
  Ref<SceneObject> iconContainer;
  Ref<SceneObject> valueSashTemplate;
  Ref<Animator> valueSash;
  bool suppressSecondaryDeliverableModule = false;
  Ref<SceneObject> secondaryDeliverableContainer;
  Ref<ProductDetailsSecondaryDeliverablesModule> secondaryDeliverablesModuleTemplate, secondaryDeliverablesModule;

  Casino::ProductData productData;
};

// A tile that a popup sells by itself.
class ProductItem final : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override { fields("ProductDetails, ClickAnalytic", productDetails, clickAnalytic); }
  void SetProductData(const ProductData& product);
  void OnPointerClick(const PointerEvent&) override;

  Event<const ProductData&> PurchaseEvent;

 private:
  Ref<ProductDetails> productDetails;
  Ref<Integration::ClickAnalytic> clickAnalytic;  // the one beside it, when there is none
  std::optional<ProductData> productData;
};

}  // namespace Vorq::Casino
