/*
 * Keeps a copy of the pet on show and draws its menu, its pages and its shop offers from it.
 * UpdatePetData picks a pet from the list, ShowPet stores it and lets ShowMenu and then ShowPage
 * draw it; both find the current power-up through ShownPowerUp, which looks the remembered kind up
 * in the stored pet. ShowMenu has to come first, because it settles which kind is shown and makes
 * the item whose place the page's background follows. Fresh pet data also ends the wait for an
 * answer and lights the buttons that were darkened for it.
 */
#include "PetProgressPopup.h"

#include "casino/features/pets/common/PetChoice.h"
#include "casino/icons/BundledPicture.h"
#include "casino/views/Switch.h"
#include "engine/scenes/RectTransform.h"
#include "foundation/formats/CoinUtils.h"

// The pet, and the pages of its power-ups.
namespace Vorq::Casino {

static const Registered<PetProgressPopup> registeredPetProgressPopup;

void PetProgressPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(
      NAMED(levelUpButtonPetIconContainer, powerUpMenuContainer, powerUpExperienceBarContainer, powerUpIconContainer));
  fields(NAMED(activateButton, activateButtonText, activateButtonHighlight, activateButtonLabels, levelUpButton,
               levelUpButtonLabels, levelUpButtonCostField, returnToGameButton, returnToGameButtonHighlight));
  fields(NAMED(topHudPetMenuPetNameField, powerUpNameField, powerUpDescriptionField, petSwitchedTooltip,
               petSwitchedTooltipText, tooltipCurrentPetIconContainer, backgroundStateAnimator));
  fields(NAMED(maxLevelOverlay, powerUpProgressBar, powerUpResourceMeter, petSelectMenu, tutorialOverlay,
               powerUpMenuItemPrefab, confirmSwitchPowerUpDialog, purchasePetExperienceMenu, purchasePetPowerUpMenu));
}

void PetProgressPopup::OnCreated() {
  PopupComponent::OnCreated();
  activateButton->ClickEvent.Add(this, &PetProgressPopup::SelectPowerUpHandler);
  levelUpButton->ClickEvent.Add(this, &PetProgressPopup::LevelUpButtonClickHandler);
  returnToGameButton->ClickEvent.Add(this, &PetProgressPopup::ReturnToGameClickHandler);
  petSelectMenu->PetSelectedEvent.Add(this, &PetProgressPopup::PetSelectedHandler);
  confirmSwitchPowerUpDialog->ComponentHiddenEvent.Add(this,
                                                       &PetProgressPopup::ConfirmSwitchPowerUpDialogHiddenHandler);
  purchasePetExperienceMenu->PetExperienceSelectedEvent.Add(this, &PetProgressPopup::ExperienceSelectedHandler);
  purchasePetExperienceMenu->LaunchPetStorePopupEvent.Add(
      {this, [this] { LaunchPetStorePopupEvent(std::string(currentPetData.Id), CasinoStorePage::PetExperience); }});
  purchasePetPowerUpMenu->PetResourceSelectedEvent.Add(this, &PetProgressPopup::PowerUpPurchaseHandler);
  const auto seeMoreOffers = [this](const PetResourcePurchaseMenu::PowerUp&) {
    LaunchPetStorePopupEvent(std::string(currentPetData.Id), CasinoStorePage::PetPowerUps);
  };
  purchasePetPowerUpMenu->SeeMoreOffersSelectedEvent.Add({this, seeMoreOffers});
}

void PetProgressPopup::OnEnabled() {
  PopupComponent::OnEnabled();
  // Before the first pet has come there is no power-up to show, and this does nothing.
  ShowPage(0);
}

void PetProgressPopup::ComponentShown() {
  PopupComponent::ComponentShown();
  CheckTutorialStateAndShowPresentation();
}

// The pet

void PetProgressPopup::UpdatePetData(const std::vector<PetData>& petList, const std::string& petToShow) {
  // PetSelectedHandler passes petListData itself, which this assignment leaves unchanged.
  petListData = petList;
  const PetData* const pet = ChoosePet(petListData, petToShow, currentPetData.Id);
  // Without a pet to choose, the popup goes on showing what it had, although the list is already
  // the new one.
  if (!pet) return;
  // The pointer leads into petListData and would dangle if something called from ShowPet renewed
  // that list. The copy is still good for the menu afterwards.
  const PetData shown = *pet;
  ShowPet(shown);
  petSelectMenu->UpdatePetData(petListData, shown.Id);
}

// A lesson is about one pet. Another may have nothing to raise its power-up with.
void PetProgressPopup::PetSelectedHandler(const std::string& petId) {
  if (!tutorialOverlay || !tutorialOverlay->TutorialSequenceActive()) UpdatePetData(petListData, petId);
}

// What is drawn of it comes as soon as its pictures are there; all that the player can do is there at once.
void PetProgressPopup::ShowPet(const PetData& pet) {
  // New data counts as the answer. If the wait ran on, it would still raise AnswerMissingEvent
  // later.
  waiting.Stop();
  // Has to be compared before currentPetData is overwritten, or no pet would ever count as another
  // one.
  const bool isOther = pet.Id != currentPetData.Id;
  currentPetData = pet;
  // The model has noted it meanwhile, and is told the whole state with the next hint.
  currentTutorialState.FirstPowerUpActivated |= pet.CurrentPowerUp.has_value();
  if (isOther) {
    purchasePetExperienceMenu->UpdateMenuData(pet.AssetList.PurchaseExperience);
    if (levelUpButtonPetIconContainer) {
      BundledPicture::Show(*levelUpButtonPetIconContainer, pet.AssetList.PurchaseExperience);
    }
    if (tooltipCurrentPetIconContainer) BundledPicture::Show(*tooltipCurrentPetIconContainer, pet.AssetList.MenuIcon);
    if (petSwitchedTooltipText) petSwitchedTooltipText->SetText("%DT1%", pet.Name, true);
    if (powerUpExperienceBarContainer) {
      // Subscribed before Show, so that a picture that is there at once is not missed, and only
      // once, since this is reached again with each change of pet.
      powerUpExperienceBarContainer->Ensure<BundledPicture>().PictureShownEvent.AddUnique(
          this, &PetProgressPopup::ShowExperience);
      BundledPicture::Show(*powerUpExperienceBarContainer, pet.AssetList.PowerUpExperienceMeter);
    }
  }
  // When the same pet is renewed no picture is asked for, so ShowExperience is not called and the
  // meter gets its numbers here.
  if (currentPowerUpExperienceMeter) currentPowerUpExperienceMeter->SetData(pet);
  if (topHudPetMenuPetNameField) topHudPetMenuPetNameField->SetText(pet.Name);
  // Comes before ShowPage, which may darken the resource meter again for a power-up that neither
  // runs nor can be started.
  EnablePowerUps(true);
  ShowMenu();
  ShowPage(0);
  levelUpButton->Enable();
  petSelectMenu->Enable();
  if (tutorialOverlay) tutorialOverlay->UpdatePetData(pet);
}

void PetProgressPopup::ShowExperience(SceneObject& meter) {
  currentPowerUpExperienceMeter = meter.Get<PetExperienceMeter>();
  // The picture may come without a meter. The reference is then empty, and level-ups fly from the
  // button instead.
  if (!currentPowerUpExperienceMeter) return;
  currentPowerUpExperienceMeter->ClickEvent.Add(this, &PetProgressPopup::ExperienceMeterClickHandler);
  currentPowerUpExperienceMeter->SetData(currentPetData);
  if (tutorialOverlay) tutorialOverlay->SetPetExperienceMeterComponentReference(currentPowerUpExperienceMeter);
}

void PetProgressPopup::EnablePowerUps(bool enable) {
  Allow(activateButton, enable);
  Allow(powerUpResourceMeter, enable);
  for (const auto& item : MenuItems()) Allow(item, enable);
}

std::vector<Ref<PetPowerUpProgressMenuItem>> PetProgressPopup::MenuItems() const {
  std::vector<Ref<PetPowerUpProgressMenuItem>> items;
  // In the order of the map's keys, and with the items that are hidden because this pet lacks
  // their kind.
  for (const auto& [type, item] : powerUpMenuItemLookup) items.push_back(item);
  return items;
}

void PetProgressPopup::ShowMenu() {
  // Not every pet need have the power-up of the page.
  if (!ShownPowerUp() && !currentPetData.PowerUpsData.empty()) {
    // The page stays on the same kind from pet to pet where it can, and otherwise goes to the
    // first. For a pet without power-ups the old kind is kept, ShownPowerUp gives null and no page
    // is drawn.
    currentlyShownPowerUpType = currentPetData.PowerUpsData.front().PowerUpType;
  }
  for (const PetPowerUpData& powerUp : currentPetData.PowerUpsData) {
    Ref<PetPowerUpProgressMenuItem>& item = powerUpMenuItemLookup[powerUp.PowerUpType];
    // The lookup adds an empty entry for a new kind, which is filled here once. Later pets reuse
    // the item, so its click handler is not added twice.
    if (!item) {
      item = powerUpMenuItemPrefab->Copy(*powerUpMenuContainer).Get<PetPowerUpProgressMenuItem>();
      item->ClickEvent.Add(this, &PetProgressPopup::PowerUpMenuItemClickedHandler);
    }
    item->SetData(powerUp);
    item->SetAsCurrentlySelectedPage(currentlyShownPowerUpType == powerUp.PowerUpType);
  }
  // Another pet may have had more of them.
  for (const auto& [type, item] : powerUpMenuItemLookup) item->SetActive(currentPetData.FindPowerUp(type) != nullptr);
  if (tutorialOverlay) tutorialOverlay->SetMenuItemsComponentReference(MenuItems());
}

// The pages

const PetPowerUpData* PetProgressPopup::ShownPowerUp() const {
  // Null before a kind is chosen or when the pet lacks it. The pointer must not be kept once
  // currentPetData is assigned again.
  return currentlyShownPowerUpType ? currentPetData.FindPowerUp(*currentlyShownPowerUpType) : nullptr;
}

void PetProgressPopup::ShowPowerUpPage(PetPowerUpType kind) {
  // A kind that the pet lacks leaves the page where it is.
  if (currentPetData.FindPowerUp(kind)) currentlyShownPowerUpType = kind;
  ShowMenu();
  ShowPage(0);
}

// The duration is only for the progress bar: 1 after a level-up, so that it grows, and 0 for every
// other redraw.
void PetProgressPopup::ShowPage(float duration) {
  const PetPowerUpData* const powerUp = ShownPowerUp();
  if (!powerUp) return;
  if (purchasePetPowerUpMenu) purchasePetPowerUpMenu->UpdateMenuData(*powerUp);
  const auto write = [](const Ref<Foundation::TextFieldWrapper>& field, const std::string& text) {
    if (field) field->SetText(text);
  };
  write(powerUpNameField, powerUp->Name);
  write(powerUpDescriptionField, powerUp->Description);
  const int missing = powerUp->NextLevelExperience - powerUp->CurrentExperience;
  write(levelUpButtonCostField, Integration::CoinUtils::ConvertNumberToCoinString(missing));
  // What the pet has learnt so far is put towards the level, and doesn't make one yet.
  const std::int64_t learnt = currentPetData.CurrentPowerUpExperience;
  // Label 1 is for a part of a level, 0 for the whole. At 200 of 500 experience 300 are missing:
  // 100 learnt gives label 1, 300 learnt gives label 0, and so does nothing learnt.
  const size_t raises = learnt > 0 && learnt < missing ? 1 : 0;
  for (size_t i = 0; i < levelUpButtonLabels.size(); ++i) Switch(levelUpButtonLabels[i], i == raises);
  // Milliseconds to whole minutes: 300000 becomes 5, and a rest below a minute is dropped.
  if (activateButtonText) activateButtonText->SetText(std::to_string(powerUp->TimePerUse / 60'000));
  // An empty stock comes first, even while the power-up runs, because SelectPowerUpHandler tests
  // it first too and opens the shop. Otherwise it is 0 to start, 1 to pause and 2 to go on.
  const size_t label = powerUp->AvailableCount == 0 ? 3 : !powerUp->AssignedToPet ? 0 : powerUp->Paused ? 2 : 1;
  for (size_t i = 0; i < activateButtonLabels.size(); ++i) Switch(activateButtonLabels[i], i == label);
  if (powerUpIconContainer) BundledPicture::Show(*powerUpIconContainer, powerUp->ThumbnailAssetData);
  if (powerUpProgressBar) powerUpProgressBar->SetData(*powerUp, duration);
  powerUpResourceMeter->SetData(*powerUp);

  const bool isHighest = powerUp->Level >= powerUp->MaxLevel;
  levelUpButton->SetActive(!isHighest);
  Switch(maxLevelOverlay, isHighest);
  Allow(returnToGameButton, powerUp->AssignedToPet && !(tutorialOverlay && tutorialOverlay->LeadsBackHome()));
  // The meter stays usable for one that runs on its last supply, when AvailableCount is already 0.
  Allow(powerUpResourceMeter, powerUp->AssignedToPet || powerUp->AvailableCount > 0);
  ShowGlows();
  const auto item = powerUpMenuItemLookup.find(powerUp->PowerUpType);
  if (item != powerUpMenuItemLookup.end() && backgroundStateAnimator) {
    // The states count from 1 and the siblings from 0, so the first item in the container plays
    // Position_1.
    backgroundStateAnimator->Play("Position_" + std::to_string(item->second->Owner().SiblingIndex() + 1));
  }
}

// Only what the player may want next shines.
void PetProgressPopup::ShowGlows() {
  const PetPowerUpData* const powerUp = ShownPowerUp();
  // While the tutorial points at something, both glows are off, so whoever starts or ends a hint
  // has to come back here.
  const bool isQuiet =
      tutorialOverlay && (tutorialOverlay->TutorialSequenceActive() || tutorialOverlay->SecondaryTooltipShowing());
  const auto show = [&](const Ref<SceneObject>& glow, bool shines) { Switch(glow, shines && !isQuiet); };
  // Shines only while the pet has no power-up at all, not when a different one is running.
  show(activateButtonHighlight, powerUp && !currentPetData.CurrentPowerUp && powerUp->AvailableCount > 0);
  show(returnToGameButtonHighlight, powerUp && powerUp->AssignedToPet);
}

// The shop

void PetProgressPopup::UpdatePetExperienceProductList(const std::vector<ProductData>& products) {
  purchasePetExperienceMenu->UpdateMenuData(products);
  // Before the first pet there is no picture to give; ShowPet hands it over when that pet comes.
  if (!currentPetData.Id.empty()) {
    purchasePetExperienceMenu->UpdateMenuData(currentPetData.AssetList.PurchaseExperience);
  }
}

void PetProgressPopup::UpdatePetPowerUpProductList(std::vector<ProductData> products) {
  // Keeps the first 3. The minimum matters for shorter lists: 2 products stay 2, where a plain
  // resize to 3 would add an empty one.
  products.resize(std::min<size_t>(products.size(), 3));
  purchasePetPowerUpMenu->UpdateMenuData(products);
}

void PetProgressPopup::AllowPurchaseMenuAutoClose() {
  // Undoes what the purchase handlers set when the player buys, so it has to be called once a
  // purchase is settled, whichever menu it came from.
  purchasePetExperienceMenu->PreventClose = purchasePetPowerUpMenu->PreventClose = false;
}

void PetProgressPopup::HidePurchaseMenus() {
  purchasePetExperienceMenu->Hide();
  purchasePetPowerUpMenu->Hide();
}

void PetProgressPopup::ShowPetSwitchedTooltip() {
  if (petSwitchedTooltip) petSwitchedTooltip->Show();
}

}  // namespace Vorq::Casino
