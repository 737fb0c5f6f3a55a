/*
 * Fills the pet section of the store for one pet and one page. UpdatePetData picks the pet, and
 * ShowPet keeps a copy of it in currentPetData, from which the tiles, the power-up rows and the
 * progress bar are drawn. CreatePageThumbnails then decides what a page holds: a list of power-up
 * types, the pet's own items, or the plain products of the base class with icons put on top.
 * currentPowerUpType tells whether the power-up page shows the types or the packs for one of them,
 * so it has to be set before the page is built.
 */
#include "CasinoStorePopupSectionPet.h"

#include "casino/features/pets/common/PetChoice.h"

// The pet and the pages.
namespace Vorq::Casino {

using enum CasinoStorePage;

static const Registered<CasinoStorePopupSectionPet> registeredCasinoStorePopupSectionPet;

void CasinoStorePopupSectionPet::Describe(Fields& fields) {
  CasinoStorePopupSection::Describe(fields);
  fields(NAMED(petMenuThumbnailContainer, petNameTextField, backButton, petItemPurchaseMenuContainer));
  fields(NAMED(petItemPurchaseMenuPrefab, powerUpTypeThumbnailPrefab, progressBarAnimator, progressBar, pageHeader));
  fields(NAMED(petSelectMenu, tutorialTooltipClosePopup, tutorialTooltipCosmetics, tutorialTooltipCosmeticsThumbnail));
  fields(NAMED(tutorialTooltipCosmeticCollected, tutorialTooltipExperience, tutorialTooltipFood, tutorialTooltipPerks));
  fields(NAMED(tutorialTooltipPowerUps, tutorialTooltipToys, tutorialTooltipTricks));
}

void CasinoStorePopupSectionPet::OnCreated() {
  CasinoStorePopupSection::OnCreated();
  if (backButton) backButton->ClickEvent.Add(this, &CasinoStorePopupSectionPet::BackButtonClickHandler);
  if (petSelectMenu) petSelectMenu->PetSelectedEvent.Add(this, &CasinoStorePopupSectionPet::PetSelectedHandler);
}

void CasinoStorePopupSectionPet::OnEnabled() {
  CasinoStorePopupSection::OnEnabled();
  // A purchase menu left from the last time must not come back with the section.
  if (currentPurchaseMenu) currentPurchaseMenu->SetActive(false);
  currentPurchaseMenu = nullptr;
  // ShowProgressBar does nothing unless the section is running, so a page chosen before that gets
  // its bar here.
  ShowProgressBar();
  CheckTutorialStateAndShowPresentation();
}

// The pet. Its pictures may come later than what is sold for it.

void CasinoStorePopupSectionPet::UpdatePetData(const std::vector<PetData>& petList, const std::string& petToShow) {
  petListData = petList;
  const PetData* const found = ChoosePet(petListData, petToShow, currentPetData.Id);
  // If no pet is found, the list is replaced all the same, but the pet on show and its tiles stay.
  if (!found) return;
  // Passes a copy, since found points into petListData and would dangle if something set off by
  // ShowPet replaced the list.
  ShowPet(PetData(*found));
  if (petSelectMenu) petSelectMenu->UpdatePetData(petListData, currentPetData.Id);
}

void CasinoStorePopupSectionPet::ShowPet(const PetData& pet) {
  // Compared before currentPetData is overwritten. Another pet gets its name, picture, stand and
  // page anew, while the same pet only gets new data in the tiles that are there.
  const bool isOther = pet.Id != currentPetData.Id;
  currentPetData = pet;
  cosmeticUpdateRequestOutbound = false;
  if (isOther) {
    if (petNameTextField) petNameTextField->SetText(pet.Name);
    if (petMenuThumbnailContainer) BundledPicture::Show(*petMenuThumbnailContainer, pet.AssetList.MenuIcon);
    PetStand& stand = PetStand::At(*marqueeContainer);
    // Comes by with each change of pet, and AddUnique keeps that from adding a second listener.
    stand.PetArrivedEvent.AddUnique(this, &CasinoStorePopupSectionPet::PetArrivedHandler);
    stand.Show(pet);
    ClearCurrentThumbnails(false);
    if (currentPage) ShowStoreSectionPage(*currentPage, false);
  } else if (const auto* const items = ItemsOfPage()) {
    const auto tiles = CurrentPetThumbnails();
    // Tiles stand in the order of the items, with the placeholders of CreateItems behind them, so
    // the shorter length is the limit. With 6 cosmetics in 3 columns there are 9 tiles, and the
    // last 3 are left alone.
    for (size_t i = 0; i < std::min(tiles.size(), items->size()); ++i) tiles[i]->SetData((*items)[i]);
  }
  // The pet keeps on what the player is thinking about.
  const bool isTryingOn = currentPage == PetCosmetics && currentPurchaseMenu && currentPurchaseMenu->ShownOrShowing();
  if (!isTryingOn) SynchronizePetCosmetics();
}

// The pages

void CasinoStorePopupSectionPet::ShowStoreSectionPage(CasinoStorePage page, bool animate) {
  CasinoStorePopupSection::ShowStoreSectionPage(page, animate);
  ShowProgressBar();
  CheckTutorialStateAndShowPresentation();
  // Going back makes sense only from the packs of a chosen power-up to the list of types.
  if (backButton) backButton->SetActive(currentPage == PetPowerUps && ChosenPowerUp());
}

void CasinoStorePopupSectionPet::CarouselMenuItemSelectedHandler(const std::string& pageId) {
  // Cleared before the base class handles the page, so the power-up tab opens on its types and not
  // on the packs looked at last.
  currentPowerUpType.reset();
  CasinoStorePopupSection::CarouselMenuItemSelectedHandler(pageId);
}

const std::vector<PetItemData>* CasinoStorePopupSectionPet::ItemsOfPage() const {
  // Without a page, PetFood stands in and leads to null, as do the pages that sell products
  // instead of items. The pointers reach into currentPetData and are good until that changes.
  switch (currentPage.value_or(PetFood)) {
    case PetCosmetics:
      return &currentPetData.CosmeticItemsData;
    case PetPerks:
      return &currentPetData.PerkItemsData;
    case PetToys:
      return &currentPetData.ToyItemsData;
    case PetTricks:
      return &currentPetData.TrickItemsData;
    default:
      return nullptr;
  }
}

std::vector<Ref<CasinoStoreThumbnailPet>> CasinoStorePopupSectionPet::CurrentPetThumbnails() const {
  std::vector<Ref<CasinoStoreThumbnailPet>> tiles;
  for (const auto& each : currentThumbnails) {
    if (const auto tile = each.As<CasinoStoreThumbnailPet>()) tiles.push_back(tile);
  }
  return tiles;
}

void CasinoStorePopupSectionPet::CreatePageThumbnails() {
  if (!currentPage) return;
  // Null on other pages even if a type is still chosen, so their tiles don't get the icon of a
  // power-up.
  const PetPowerUpData* const powerUp = currentPage == PetPowerUps ? ChosenPowerUp() : nullptr;
  if (pageHeader) pageHeader->SetCurrentPage(*currentPage, powerUp);
  if (ShowsPowerUpTypes()) return CreatePowerUpTypes();
  if (const auto* const items = ItemsOfPage()) return CreateItems(*items);
  CasinoStorePopupSection::CreatePageThumbnails();
  // The icons go on after the base class has made the tiles.
  for (const auto& tile : CurrentPetThumbnails()) {
    if (powerUp) tile->SetThumbnailIcon(powerUp->ThumbnailAssetData);
    if (currentPage == PetExperience) tile->SetThumbnailIcon(currentPetData.AssetList.StorePurchaseExperience);
  }
}

// Behind all that there is to wear, some places are kept for what is to come. Whether they fill the last row is up to
// the number of columns.
void CasinoStorePopupSectionPet::CreateItems(const std::vector<PetItemData>& items) {
  // Both lookups are used without a check, so the page needs a configuration and an entry in the
  // section's data.
  const CasinoStorePageConfiguration& look = *FindConfiguration(*currentPage);
  const CasinoStorePageData& shelf = *SectionData().FindPage(*currentPage);
  ShapeThumbnailGrid(look.GridColumnCount, look.GridCellAspectRatio);
  currentlyShownGridThumbnailCount = 0;
  // At least 1, because the number of items is divided by it below.
  const auto columns = static_cast<size_t>(std::max(1, look.GridColumnCount));
  const size_t kept = currentPage == PetCosmetics ? items.size() % columns + columns : 0;
  const auto& tiles = look.ListThumbnailTemplates;
  // The templates take turns: with two of them, tiles 0, 2 and 4 come from the first. Without
  // templates the loop doesn't start, and there is no division by zero.
  for (size_t i = 0; i < items.size() + kept && !tiles.empty(); ++i) {
    const bool isItem = i < items.size();
    // isItem is asked first, as items[i] doesn't exist for a placeholder. An item that no product
    // matches gets an empty ProductData and still has its tile.
    const auto product = std::ranges::find_if(
        shelf.Products, [&](const ProductData& each) { return isItem && each.ProductKey == items[i].ProductKey; });
    const auto tile = CreateThumbnail(tiles[i % tiles.size()], *productListContainer,
                                      product == shelf.Products.end() ? ProductData() : *product)
                          .As<CasinoStoreThumbnailPet>();
    ++currentlyShownGridThumbnailCount;
    if (!tile) continue;
    if (isItem) {
      // Said outright and not taken for granted, in case the tile was disabled as a placeholder
      // before.
      tile->Enable();
      tile->SetData(items[i]);
    } else {
      tile->ConfigureAsPlaceholderThumbnail();
      tile->Disable();
    }
  }
}

// Power-ups: first the player chooses one, and then a pack

const PetPowerUpData* CasinoStorePopupSectionPet::ChosenPowerUp() const {
  // The type outlasts a change of pet and is then looked up in the new one. The result points into
  // currentPetData.
  return currentPowerUpType ? currentPetData.FindPowerUp(*currentPowerUpType) : nullptr;
}

void CasinoStorePopupSectionPet::ChoosePowerUp(std::optional<PetPowerUpType> type) {
  // Without a type the page goes back to the list of types.
  currentPowerUpType = type;
  ShowStoreSectionPage(PetPowerUps, false);
}

void CasinoStorePopupSectionPet::PowerUpTypeSelectedHandler(Foundation::IAnalyticButton& button) {
  const auto row = dynamic_cast<CasinoStorePetPowerUpTypeThumbnail*>(&button);
  if (row) ChoosePowerUp(row->PowerUpData.PowerUpType);
}

void CasinoStorePopupSectionPet::CreatePowerUpTypes() {
  static constexpr glm::vec2 shape{6, 1};
  ShapeThumbnailGrid(1, shape);
  for (size_t i = 0; i < currentPetData.PowerUpsData.size(); ++i) {
    // Rows are made when first needed and kept. A pet with 3 power-ups makes 3, and a later one
    // with 5 adds 2. The click listener is added here, so a row used again doesn't get a second
    // one.
    if (i == powerUpTypeThumbnails.size()) {
      SceneObject& made = powerUpTypeThumbnailPrefab->Copy(*productListContainer);
      powerUpTypeThumbnails.push_back(made.Get<CasinoStorePetPowerUpTypeThumbnail>());
      powerUpTypeThumbnails[i]->ClickEvent.Add(this, &CasinoStorePopupSectionPet::PowerUpTypeSelectedHandler);
    }
    powerUpTypeThumbnails[i]->SetData(currentPetData.PowerUpsData[i]);
    powerUpTypeThumbnails[i]->SetActive(true);
  }
  currentlyShownGridThumbnailCount = static_cast<int>(currentPetData.PowerUpsData.size());
}

void CasinoStorePopupSectionPet::ClearCurrentThumbnails(bool addToObjectPool) {
  CasinoStorePopupSection::ClearCurrentThumbnails(addToObjectPool);
  // The rows are kept apart from currentThumbnails, so they are hidden here whatever
  // addToObjectPool says. CreatePowerUpTypes relies on it, as it shows the rows it needs but hides
  // none.
  for (const auto& row : powerUpTypeThumbnails) row->SetActive(false);
}

// How much of a collection the player has

void CasinoStorePopupSectionPet::ShowProgressBar() {
  if (!currentPage || !progressBarAnimator || !Running()) return;
  // Perks are items too, but get no bar.
  const auto* const items = currentPage == PetPerks ? nullptr : ItemsOfPage();
  // An empty collection ends here as well, before its size is divided by.
  if (!items || items->empty()) return progressBarAnimator->Hide();
  const auto owned = std::ranges::count_if(*items, &PetItemData::Unlocked);
  const auto& tab = FindConfiguration(*currentPage)->MenuItem;
  if (progressBar) {
    // With 3 of 12 items unlocked the bar stands at 0.25, and the text begins with "3 of 12".
    progressBar->SetProgressBar(static_cast<float>(owned) / static_cast<float>(items->size()));
    progressBar->SetProgressText(std::to_string(owned) + " of " + std::to_string(items->size()) + " " +
                                 (tab ? tab->DisplayName() : "") + " collected");
  }
  progressBarAnimator->Show();
}

}  // namespace Vorq::Casino
