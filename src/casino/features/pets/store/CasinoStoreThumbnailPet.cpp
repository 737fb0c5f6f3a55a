/*
 * Fills the tiles on the pet store's shelves and the header above them. A tile is given either a
 * pack for sale or a pet item, or is kept as an empty place. The item stays in PetItemData, where
 * the click handling and Disable() read it later. Tiles can be filled again, so the setters also
 * switch off what an earlier content may have left on. The header turns a page and an optional
 * power-up into texts and the name of an animator state, which it keeps so that it can play it
 * again when it is enabled.
 */
#include "CasinoStoreThumbnailPet.h"

#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino {

static const Registered<CasinoStoreThumbnailPet> registeredCasinoStoreThumbnailPet;
static const Registered<CasinoStoreThumbnailPetPerk> registeredCasinoStoreThumbnailPetPerk;
static const Registered<CasinoStorePetPowerUpTypeThumbnail> registeredCasinoStorePetPowerUpTypeThumbnail;
static const Registered<CasinoStorePageHeaderPet> registeredCasinoStorePageHeaderPet;

// Things and packs

void CasinoStoreThumbnailPet::Describe(Fields& fields) {
  CasinoStoreThumbnail::Describe(fields);
  fields(NAMED(comingSoonIcon, disabledOverlay, highlight, tutorialHighlight, unlockedIcon, descriptionText));
  fields(NAMED(resourceIcons, priceTag));
}

void CasinoStoreThumbnailPet::SetData(const Casino::ProductData& product,
                                      const Ref<ProductDetailsSecondaryDeliverablesModule>& secondaryDeliverables,
                                      const Ref<SceneObject>& background) {
  CasinoStoreThumbnail::SetData(product, secondaryDeliverables, background);
  Switch(priceTag, !product.ProductId.empty());
  const auto food = product.Deliverables.find(ProductDeliverableType::PetFood);
  // Without food in the pack, or without icons to choose from, the picture set by the base class
  // stays.
  if (food == product.Deliverables.end() || resourceIcons.empty()) return;
  productDetails->SetThumbnailIcon(PetResourceIcon::For(resourceIcons, food->second.Value));
}

void CasinoStoreThumbnailPet::SetData(const Casino::PetItemData& item) {
  PetItemData = item;
  SetThumbnailIcon(item.ThumbnailAssetData);
  productDetails->SetDisplayName(item.Name);
  if (descriptionText) descriptionText->SetText(item.Description);
  ShowHighlight(item.Enabled);
  Switch(unlockedIcon, item.Unlocked);
  // This takes the overlay off but does not put it on. For an item that is not Enabled the overlay
  // stays as it was, and Disable() is what darkens it.
  if (item.Enabled) HideDisabledOverlay();
}

void CasinoStoreThumbnailPet::SetThumbnailIcon(const Integration::AssetData& icon) {
  Switch(comingSoonIcon, false);
  productDetails->SetThumbnailIcon(icon);
}

void CasinoStoreThumbnailPet::ConfigureAsPlaceholderThumbnail() {
  // Otherwise a reused tile would still hand its former item to whoever reads PetItemData.
  PetItemData = {};
  productDetails->SetThumbnailIcon(Ref<SceneObject>());
  productDetails->SetDisplayName("");
  Switch(comingSoonIcon, true);
  Switch(disabledOverlay, true);
  for (const auto& mark : {highlight, tutorialHighlight, unlockedIcon}) Switch(mark, false);
}

void CasinoStoreThumbnailPet::Enable() {
  CasinoStoreThumbnail::Enable();
  HideDisabledOverlay();
}

void CasinoStoreThumbnailPet::Disable() {
  CasinoStoreThumbnail::Disable();
  // An item that is Enabled keeps its bright look even while its tile is locked.
  if (!PetItemData.Enabled) Switch(disabledOverlay, true);
}

void CasinoStoreThumbnailPetPerk::SetData(const Casino::PetItemData& item) {
  CasinoStoreThumbnailPet::SetData(item);
  // Runs after the base class because it replaces the highlight that was set there from Enabled.
  // With an expiration time of 1000 the perk is lit at server time 999 and dark at 1000; without
  // one it is dark. The comparison is made once per call, so the light goes out with the next
  // SetData.
  ShowHighlight(item.ExpirationTime && *item.ExpirationTime > ICasinoModel::Instance()->ServerTime());
}

// Power-ups

void CasinoStorePetPowerUpTypeThumbnail::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields(NAMED(iconContainer, titleText, descriptionText));
}

void CasinoStorePetPowerUpTypeThumbnail::SetData(const PetPowerUpData& petPowerUpData) {
  PowerUpData = petPowerUpData;
  if (titleText) titleText->SetText(PowerUpData.Name);
  if (descriptionText) descriptionText->SetText(PowerUpData.Description);
  if (iconContainer) BundledPicture::Show(*iconContainer, PowerUpData.ThumbnailAssetData);
}

// The header

void CasinoStorePageHeaderPet::Describe(Fields& fields) {
  fields(NAMED(stateAnimator, iconContainer, headerCopyTextField, powerUpNameTextField, powerUpDescriptionTextField));
  fields(NAMED(casinoStorePages, headerCopy));
}

static const char* StateFor(CasinoStorePage page, bool isOfPowerUp) {
  switch (page) {
    case CasinoStorePage::PetCosmetics:
      return "PageHeader_PetCosmetic";
    case CasinoStorePage::PetExperience:
      return "PageHeader_PetXP";
    case CasinoStorePage::PetFood:
      return "PageHeader_PetFood";
    case CasinoStorePage::PetPerks:
      return "PageHeader_Perks";
    case CasinoStorePage::PetPowerUps:
      return isOfPowerUp ? "PageHeader_PowerUp" : "PageHeader_PowerUp_Select";
    case CasinoStorePage::PetToys:
      return "PageHeader_PetToy";
    case CasinoStorePage::PetTricks:
      return "PageHeader_PetTrick";
    default:
      return "Default";
  }
}

std::string CasinoStorePageHeaderPet::HeaderCopyOf(CasinoStorePage page) const {
  // The two lists are matched by position, and the shorter one sets the limit: with three pages
  // and two texts, the third page gets an empty text. The first match wins.
  for (size_t i = 0; i < std::min(casinoStorePages.size(), headerCopy.size()); ++i) {
    if (CasinoStorePages::ConvertCasinoStoreSectionStringToEnum(casinoStorePages[i]) == page) return headerCopy[i];
  }
  return {};
}

void CasinoStorePageHeaderPet::SetCurrentPage(CasinoStorePage page, const PetPowerUpData* powerUp) {
  const std::string copy = HeaderCopyOf(page);
  if (powerUp) {
    if (powerUpNameTextField) powerUpNameTextField->SetText(powerUp->Name);
    if (powerUpDescriptionTextField) powerUpDescriptionTextField->SetText(powerUp->Description);
    if (iconContainer) BundledPicture::Show(*iconContainer, powerUp->ThumbnailAssetData);
  } else if (headerCopyTextField) {
    headerCopyTextField->SetText(copy);
  }
  // Set before SetActive, so that an OnEnabled that comes with the activation already plays the
  // new state.
  state = StateFor(page, powerUp != nullptr);
  // A page without a text hides the header, unless a power-up fills it.
  Owner().SetActive(powerUp || !copy.empty());
  OnEnabled();
}

void CasinoStorePageHeaderPet::OnEnabled() {
  // The state is empty until the first SetCurrentPage, so there is nothing to play before that.
  if (stateAnimator && Running() && !state.empty()) stateAnimator->Play(state);
}

}  // namespace Vorq::Casino
