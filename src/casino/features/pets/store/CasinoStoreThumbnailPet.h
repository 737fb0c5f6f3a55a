#pragma once

#include "casino/features/pets/common/PetThumbnails.h"
#include "casino/shelves/CasinoStoreThumbnail.h"
#include "integration/casino/CasinoStorePages.h"

// What stands on the shelves of the pet store.
namespace Vorq::Casino {

// Something for a pet: a pack of food or experience, or a thing to wear, to play with or to learn. A place may also be
// kept for something that is to come.
class CasinoStoreThumbnailPet : public CasinoStoreThumbnail {
 public:
  void Describe(Fields& fields) override;

  void SetData(const Casino::ProductData& product,
               const Ref<ProductDetailsSecondaryDeliverablesModule>& secondaryDeliverables,
               const Ref<SceneObject>& background) override;
  virtual void SetData(const Casino::PetItemData& item);
  void SetThumbnailIcon(const Integration::AssetData& icon);
  void ConfigureAsPlaceholderThumbnail();

  void Enable() override;
  void Disable() override;
  void ShowHighlight(bool show) { Switch(highlight, show); }
  void ShowTutorialHighlight(bool show) { Switch(tutorialHighlight, show); }
  void HideDisabledOverlay() { Switch(disabledOverlay, false); }

  Casino::PetItemData PetItemData;

 private:
  Ref<SceneObject> comingSoonIcon, disabledOverlay, highlight, tutorialHighlight, unlockedIcon;
  Ref<SceneObject> priceTag;  // of what is for sale
  Ref<PlaceholderText> descriptionText;
  std::vector<PetResourceIcon> resourceIcons;
};

// A perk shines as long as it lasts.
class CasinoStoreThumbnailPetPerk final : public CasinoStoreThumbnailPet {
 public:
  using CasinoStoreThumbnailPet::SetData;
  void SetData(const Casino::PetItemData& item) override;
};

// The way to the packs of one power-up.
class CasinoStorePetPowerUpTypeThumbnail final : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;
  void SetData(const PetPowerUpData& petPowerUpData);

  PetPowerUpData PowerUpData;

 private:
  Ref<SceneObject> iconContainer;
  Ref<Foundation::TextFieldWrapper> titleText, descriptionText;
};

// What is said over a page.
class CasinoStorePageHeaderPet final : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetCurrentPage(CasinoStorePage casinoStorePage, const PetPowerUpData* powerUp);

 protected:
  void OnEnabled() override;

 private:
  std::string HeaderCopyOf(CasinoStorePage page) const;

  Ref<Animator> stateAnimator;
  Ref<SceneObject> iconContainer;
  Ref<Foundation::TextFieldWrapper> headerCopyTextField, powerUpNameTextField, powerUpDescriptionTextField;
  std::vector<std::string> casinoStorePages, headerCopy;  // the text of each page
  std::string state;
};

}  // namespace Vorq::Casino
