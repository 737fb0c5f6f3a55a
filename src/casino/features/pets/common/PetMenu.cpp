/*
 * Fills the small menus and turns clicks in them into events. PetMenu::Fill makes the tiles for
 * the lists and leads their clicks to ThumbnailClickHandler. Each override calls the base first,
 * so that the menu stays open, and then casts the button to the kind of tile it expects. Where the
 * place of a click matters later, it is stored before the event is raised, so that a handler can
 * already read it.
 */
#include "PetMenu.h"

#include "casino/model/ICasinoModel.h"
#include "engine/input/Input.h"
#include "engine/scenes/RectTransform.h"

namespace Vorq::Casino {

using Foundation::IAnalyticButton;

static const Registered<PetItemMenu> registeredPetItemMenu;
static const Registered<PetItemPurchaseMenu> registeredPetItemPurchaseMenu;
static const Registered<PetExperiencePurchaseMenu> registeredPetExperiencePurchaseMenu;
static const Registered<PetResourcePurchaseMenu> registeredPetResourcePurchaseMenu;
static const Registered<PetPowerUpMenu> registeredPetPowerUpMenu;

void PetMenu::Describe(Fields& fields) {
  SelfClosingReversableAnimatedComponent::Describe(fields);
  fields(NAMED(ThumbnailContainer, thumbnailPrefab));
}

void PetMenu::Hide() {
  SelfClosingReversableAnimatedComponent::Hide();
  // The hold ends with each Hide, so a menu kept open for a purchase closes on a click again when
  // it is next shown.
  PreventClose = false;
}

// Toys and tricks

void PetItemMenu::Describe(Fields& fields) {
  PetMenu::Describe(fields);
  fields(NAMED(tutorialTooltip, thumbnailTooltips));
}

void PetItemMenu::UpdateMenuData(const std::vector<PetItemData>& menuData) { Fill(currentThumbnails, menuData); }

void PetItemMenu::ShowThumbnailTooltip(int index) {
  // An index outside the list, below zero too, shows nothing.
  if (index >= 0 && index < static_cast<int>(thumbnailTooltips.size())) Show(thumbnailTooltips[index]);
}

void PetItemMenu::ThumbnailClickHandler(IAnalyticButton& button) {
  PetMenu::ThumbnailClickHandler(button);
  // The event gets a copy, because a handler may refill the menu and so overwrite the data in the
  // tile.
  if (const auto tile = dynamic_cast<PetItemThumbnail*>(&button)) PetItemSelectedEvent(PetItemData(tile->PetItemData));
}

// One thing

void PetItemPurchaseMenu::Describe(Fields& fields) {
  PetMenu::Describe(fields);
  fields(NAMED(buyButton, descriptionTextField, nameTextField, priceTextField, freeItemText, tooltipDiamondPurchase));
  fields(NAMED(tutorialCosmeticTooltip, tutorialToyTooltip, tutorialTrickTooltip, tutorialCosmeticHighlight));
}

void PetItemPurchaseMenu::UpdateMenuData(const PetItemData& itemData) {
  // The tile is made for the first item and used again for later ones. Without a prefab or
  // container the texts and the price are still filled in.
  if (!itemThumbnail && thumbnailPrefab && ThumbnailContainer) {
    SceneObject& made = thumbnailPrefab->Copy(*ThumbnailContainer);
    made.SetActive(true);
    itemThumbnail = made.Get<PetItemThumbnail>();
    if (itemThumbnail) itemThumbnail->SwitchOn(false);  // it is only looked at
  }
  if (itemThumbnail) itemThumbnail->SetData(itemData);
  if (descriptionTextField) descriptionTextField->SetText(itemData.Description);
  if (nameTextField) nameTextField->SetText(itemData.Name);
  // The shop may have another one since the pet was told of.
  const auto product = ICasinoModel::Instance()->PetModel()->GetPetItemPurchaseProductData("", itemData);
  // The price of the shop's product goes first, and the one in the item data serves when no
  // product is found.
  const std::string price = product ? product->Price : itemData.Price;
  // The price is text, so only exactly "0" counts as free, and only where freeItemText can say so.
  // Without that field the 0 is shown like any other price.
  const bool isFree = freeItemText && price == "0";
  if (freeItemText) freeItemText->SetActive(isFree);
  if (buyButton) buyButton->SetActive(!price.empty());  // not everything is for sale
  if (!priceTextField) return;
  priceTextField->SetText(price);
  priceTextField->Owner().SetActive(!isFree);
}

Rect PetItemPurchaseMenu::BuyButtonBounds() const {
  // Without a buy button the bounds of the whole menu serve instead.
  return (buyButton ? buyButton->Owner() : Owner()).EnsureRect().WorldRect();
}

void PetItemPurchaseMenu::OnCreated() {
  PetMenu::OnCreated();
  if (buyButton) buyButton->ClickEvent.Add(this, &PetItemPurchaseMenu::BuyButtonClickHandler);
}

void PetItemPurchaseMenu::Hide() {
  PetMenu::Hide();
  // ShowTutorialCosmeticsTooltip switches the highlight on together with the tooltip, but a click
  // on the buy button hides only the tooltip. The highlight stays until the menu goes.
  if (tutorialCosmeticHighlight) tutorialCosmeticHighlight->SetActive(false);
}

void PetItemPurchaseMenu::ShowTutorialCosmeticsTooltip() {
  if (tutorialCosmeticHighlight) tutorialCosmeticHighlight->SetActive(true);
  Show(tutorialCosmeticTooltip);
}

void PetItemPurchaseMenu::BuyButtonClickHandler(IAnalyticButton&) {
  // A click that comes while the menu is no longer shown must not start a purchase.
  if (!ShownOrShowing()) return;
  StayOpen();
  if (tutorialCosmeticTooltip) tutorialCosmeticTooltip->Hide();
  PetItemSelectedEvent(CurrentItem());
}

void PetItemPurchaseMenu::OnPointerClick(const PointerEvent& event) {
  PetMenu::OnPointerClick(event);
  // The hint about diamonds waits while the cosmetics tooltip is there, so that the two don't
  // appear together.
  const bool isTaught = tutorialCosmeticTooltip && tutorialCosmeticTooltip->ShownOrShowing();
  if (ShownOrShowing() && !isTaught) Show(tooltipDiamondPurchase);
}

// Packs

void PetExperiencePurchaseMenu::Describe(Fields& fields) {
  PetMenu::Describe(fields);
  fields(NAMED(petStoreButton));
}

void PetExperiencePurchaseMenu::OnCreated() {
  PetMenu::OnCreated();
  if (petStoreButton) {
    petStoreButton->ClickEvent.Add({this, [this](IAnalyticButton&) { LaunchPetStorePopupEvent(); }});
  }
}

void PetExperiencePurchaseMenu::UpdateMenuData(const std::vector<ProductData>& productData) {
  Fill(currentThumbnails, productData);
}

void PetExperiencePurchaseMenu::UpdateMenuData(const Integration::AssetData& badge) {
  // Only tiles that already exist get the badge, so this belongs after the list of products.
  // Before the first one it changes nothing.
  for (const auto& tile : currentThumbnails) tile->UpdateThumbnailIcon(badge);
}

void PetExperiencePurchaseMenu::ThumbnailClickHandler(IAnalyticButton& button) {
  PetMenu::ThumbnailClickHandler(button);
  const auto tile = dynamic_cast<PetExperienceThumbnail*>(&button);
  if (!tile || !tile->ProductData()) return;
  BuyButtonBounds = tile->PriceFieldBounds();
  PetExperienceSelectedEvent(ProductData(*tile->ProductData()));
}

void PetResourcePurchaseMenu::Describe(Fields& fields) {
  PetMenu::Describe(fields);
  fields(NAMED(seeMoreOffersButton));
}

void PetResourcePurchaseMenu::OnCreated() {
  PetMenu::OnCreated();
  if (seeMoreOffersButton) {
    seeMoreOffersButton->ClickEvent.Add(
        {this, [this](IAnalyticButton&) { SeeMoreOffersSelectedEvent(PowerUp(powerUpData)); }});
  }
}

void PetResourcePurchaseMenu::UpdateMenuData(const std::vector<ProductData>& productData) {
  Fill(currentThumbnails, productData);
  // The tiles have just been given new products, and some may be new themselves, so they are told
  // the power-up again. The copy matters: the other overload assigns to powerUpData, and its
  // argument would otherwise lie inside the very object that it writes to.
  if (powerUpData) UpdateMenuData(PetPowerUpData(*powerUpData));
}

void PetResourcePurchaseMenu::UpdateMenuData(const PetPowerUpData& data) {
  powerUpData = data;
  for (const auto& tile : currentThumbnails) tile->SetData(data);
}

void PetResourcePurchaseMenu::UpdateMenuData(const std::vector<ProductData>& productData, const PetPowerUpData& data) {
  // This may first give the tiles the former power-up. The next call puts the new one over it.
  UpdateMenuData(productData);
  UpdateMenuData(data);
}

void PetResourcePurchaseMenu::ThumbnailClickHandler(IAnalyticButton& button) {
  PetMenu::ThumbnailClickHandler(button);
  const auto tile = dynamic_cast<PetResourceThumbnail*>(&button);
  if (!tile || !tile->ProductData()) return;
  BuyButtonBounds = tile->PriceFieldBounds();
  PetResourceSelectedEvent(ProductData(*tile->ProductData()), PowerUp(tile->PetPowerUpData()));
}

// Power-ups

void PetPowerUpMenu::Describe(Fields& fields) {
  PetMenu::Describe(fields);
  fields(NAMED(menuHeaderText));
}

void PetPowerUpMenu::UpdateMenuData(const std::vector<PetPowerUpData>& powerUps) { Fill(currentThumbnails, powerUps); }

void PetPowerUpMenu::UpdateMenuHeader(const std::string& petName) {
  if (menuHeaderText) menuHeaderText->SetText(petName);
}

void PetPowerUpMenu::HighlightThumbnail(const std::optional<PetPowerUpData>& powerUp, bool disableOtherThumbnails) {
  for (const auto& tile : currentThumbnails) {
    // Tiles are matched by PowerUpType alone, so the other data in powerUp may differ from what
    // the tile holds.
    const bool isMeant =
        powerUp && tile->PetPowerUpData() && tile->PetPowerUpData()->PowerUpType == powerUp->PowerUpType;
    if (isMeant) {
      tile->PlayHighlightAnimation();
    } else {
      tile->StopHighlightAnimation();
    }
    // Without a powerUp no tile is meant: every highlight stops and every tile can be clicked
    // again. With one, and disableOtherThumbnails false, the other tiles stay enabled or disabled
    // as they were.
    if (isMeant || !powerUp) {
      tile->Enable();
    } else if (disableOtherThumbnails) {
      tile->Disable();
    }
  }
}

void PetPowerUpMenu::ThumbnailClickHandler(IAnalyticButton& button) {
  PetMenu::ThumbnailClickHandler(button);
  const auto tile = dynamic_cast<PetResourceThumbnail*>(&button);
  if (!tile || !tile->PetPowerUpData()) return;
  LastSelectedPowerUpBounds = tile->Owner().EnsureRect().WorldRect();
  PetPowerUpSelectedEvent(PetPowerUpData(*tile->PetPowerUpData()));
}

}  // namespace Vorq::Casino
