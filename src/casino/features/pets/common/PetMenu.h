#pragma once

#include "PetThumbnails.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

// The small menus that unfold beside a pet. They show and ask; who opens one does what the player has chosen.
namespace Vorq::Casino {

// It folds up when the player touches anything else.
class PetMenu : public Foundation::SelfClosingReversableAnimatedComponent, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  using SelfClosingReversableAnimatedComponent::Show;
  void Hide() override;

  // While something is being bought.
  void PreventMenuCloseOnClick(bool preventClose) { PreventClose = preventClose; }
  bool PreventClose = false;

 protected:
  bool CloseInput() const override { return !PreventClose && SelfClosingReversableAnimatedComponent::CloseInput(); }
  void OnPointerClick(const PointerEvent&) override { StayOpen(); }

  // A tile for each thing. Another pet may have had more of them, and the shop before a sale.
  template <class Thumbnail, class Thing>
  void Fill(std::vector<Ref<Thumbnail>>& tiles, const std::vector<Thing>& things) {
    while (tiles.size() < things.size()) {
      tiles.push_back(thumbnailPrefab->Copy(*ThumbnailContainer).template Get<Thumbnail>());
      tiles.back()->ClickEvent.Add(this, &PetMenu::ThumbnailClickHandler);
    }
    for (size_t i = 0; i < tiles.size(); ++i) {
      tiles[i]->SetActive(i < things.size());
      if (i < things.size()) tiles[i]->SetData(things[i]);
    }
  }
  // The click does not close the menu.
  virtual void ThumbnailClickHandler(Foundation::IAnalyticButton&) { StayOpen(); }

  static void Show(const Ref<Foundation::AnimatedComponent>& tooltip) {
    if (tooltip) tooltip->Show();
  }

  Ref<SceneObject> ThumbnailContainer;
  Ref<SceneObject> thumbnailPrefab;
};

// The toys or the tricks of a pet.
class PetItemMenu final : public PetMenu {
 public:
  void Describe(Fields& fields) override;

  void UpdateMenuData(const std::vector<PetItemData>& menuData);
  void ShowTutorialTooltip() { Show(tutorialTooltip); }
  void ShowThumbnailTooltip(int index);

  Event<const PetItemData&> PetItemSelectedEvent;

 protected:
  void ThumbnailClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  Ref<Foundation::AnimatedComponent> tutorialTooltip;
  std::vector<Ref<Foundation::AnimatedComponent>> thumbnailTooltips;
  std::vector<Ref<PetItemThumbnail>> currentThumbnails;
};

// One thing for the pet, with all that is to be said of it, and its price.
class PetItemPurchaseMenu final : public PetMenu {
 public:
  void Describe(Fields& fields) override;

  void UpdateMenuData(const PetItemData& itemData);
  PetItemData CurrentItem() const { return itemThumbnail ? itemThumbnail->PetItemData : PetItemData(); }
  Rect BuyButtonBounds() const;  // in the world
  void Hide() override;

  void ShowTutorialCosmeticsTooltip();
  void ShowTutorialToysTooltip() { Show(tutorialToyTooltip); }
  void ShowTutorialTricksTooltip() { Show(tutorialTrickTooltip); }

  Event<const PetItemData&> PetItemSelectedEvent;

 protected:
  void OnCreated() override;
  void OnPointerClick(const PointerEvent& event) override;

 private:
  void BuyButtonClickHandler(Foundation::IAnalyticButton&);

  Ref<Foundation::AnalyticButton> buyButton;
  Ref<Foundation::TextFieldWrapper> descriptionTextField, nameTextField;
  Ref<PlaceholderText> priceTextField;
  Ref<SceneObject> freeItemText;
  Ref<Foundation::AnimatedComponent> tooltipDiamondPurchase, tutorialCosmeticTooltip, tutorialToyTooltip,
      tutorialTrickTooltip;
  Ref<SceneObject> tutorialCosmeticHighlight;
  Ref<PetItemThumbnail> itemThumbnail;
};

// Packs of experience for the pet.
class PetExperiencePurchaseMenu final : public PetMenu {
 public:
  void Describe(Fields& fields) override;

  void UpdateMenuData(const std::vector<ProductData>& productData);
  // The pet's own sign of experience.
  void UpdateMenuData(const Integration::AssetData& badge);

  Rect BuyButtonBounds;  // of the price that was clicked, in the world
  Event<const ProductData&> PetExperienceSelectedEvent;
  Event<> LaunchPetStorePopupEvent;

 protected:
  void OnCreated() override;
  void ThumbnailClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  Ref<Foundation::AnalyticButton> petStoreButton;
  std::vector<Ref<PetExperienceThumbnail>> currentThumbnails;
};

// Packs of food, or of time with one power-up.
class PetResourcePurchaseMenu final : public PetMenu {
 public:
  void Describe(Fields& fields) override;

  void UpdateMenuData(const std::vector<ProductData>& productData);
  void UpdateMenuData(const PetPowerUpData& powerUpData);
  void UpdateMenuData(const std::vector<ProductData>& productData, const PetPowerUpData& powerUpData);

  Rect BuyButtonBounds;                           // of the price that was clicked, in the world
  using PowerUp = std::optional<PetPowerUpData>;  // none for food
  Event<const ProductData&, const PowerUp&> PetResourceSelectedEvent;
  Event<const PowerUp&> SeeMoreOffersSelectedEvent;

 protected:
  void OnCreated() override;
  void ThumbnailClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  Ref<Foundation::AnalyticButton> seeMoreOffersButton;
  std::vector<Ref<PetResourceThumbnail>> currentThumbnails;
  PowerUp powerUpData;
};

// The power-ups that a pet can be given.
class PetPowerUpMenu final : public PetMenu {
 public:
  void Describe(Fields& fields) override;

  void UpdateMenuData(const std::vector<PetPowerUpData>& powerUps);
  void UpdateMenuHeader(const std::string& petName);
  // Points at one of them, or at none.
  void HighlightThumbnail(const std::optional<PetPowerUpData>& powerUp, bool disableOtherThumbnails);

  Rect LastSelectedPowerUpBounds;  // in the world
  Event<const PetPowerUpData&> PetPowerUpSelectedEvent;

 protected:
  void ThumbnailClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  Ref<PlaceholderText> menuHeaderText;
  std::vector<Ref<PetResourceThumbnail>> currentThumbnails;
};

}  // namespace Vorq::Casino
