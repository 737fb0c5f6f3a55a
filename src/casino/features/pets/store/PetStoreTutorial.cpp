/*
 * Shows the explanation of each page once, and takes the player step by step to the free outfit of
 * the first pet. The flags in currentTutorialState say which step comes next; nothing else
 * remembers the position. Each check does at most one step, and the next check comes when a
 * tooltip has closed, a purchase menu has opened or the keeper brings a new state. Every flag that
 * is set goes out through TutorialStateChangedEvent, while the steps lock and unlock scrolling,
 * menus and tiles to fit.
 */
#include "CasinoStorePopupSectionPet.h"

// Each page explains itself once. With his first pet, a player is led to something to wear that costs nothing.
namespace Vorq::Casino {

using enum CasinoStorePage;
using Flags = PetTutorialStateData;

void CasinoStorePopupSectionPet::UpdateTutorialState(const PetTutorialStateData& state) {
  // Replaces the session flags too. They survive because SetTutorialFlag has passed each of them
  // on, and the keeper stores them in the model.
  currentTutorialState = state;
  CheckTutorialStateAndShowPresentation();
}

void CasinoStorePopupSectionPet::SetTutorialFlag(bool Flags::*flag, bool writeToServer) {
  // Set before the event, so that a check started by one of its handlers does not repeat this
  // step.
  currentTutorialState.*flag = true;
  TutorialStateChangedEvent(PetTutorialStateData(currentTutorialState), writeToServer);
}

void CasinoStorePopupSectionPet::CheckTutorialStateAndShowPresentation() {
  if (!Owner().ActiveInScene() || !currentPage) return;
  if (currentPage == PetCosmetics && HasPresent()) return LeadToFreeCosmetic();
  static const std::map<CasinoStorePage,
                        std::pair<bool Flags::*, Ref<Foundation::AnimatedComponent> CasinoStorePopupSectionPet::*>>
      pages = {
          {PetCosmetics, {&Flags::PetStoreCosmeticsPageShown, &CasinoStorePopupSectionPet::tutorialTooltipCosmetics}},
          {PetExperience,
           {&Flags::PetStoreExperiencePageShown, &CasinoStorePopupSectionPet::tutorialTooltipExperience}},
          {PetFood, {&Flags::PetStoreFoodPageShown, &CasinoStorePopupSectionPet::tutorialTooltipFood}},
          {PetPerks, {&Flags::PetStorePerksPageShown, &CasinoStorePopupSectionPet::tutorialTooltipPerks}},
          {PetPowerUps, {&Flags::PetStorePowerUpsPageShown, &CasinoStorePopupSectionPet::tutorialTooltipPowerUps}},
          {PetToys, {&Flags::PetStoreToysPageShown, &CasinoStorePopupSectionPet::tutorialTooltipToys}},
          {PetTricks, {&Flags::PetStoreTricksPageShown, &CasinoStorePopupSectionPet::tutorialTooltipTricks}}};
  const auto page = pages.find(*currentPage);
  // A page outside the table, or one already explained, shows nothing.
  if (page == pages.end() || currentTutorialState.*page->second.first) return;
  if (const auto& tooltip = this->*page->second.second) tooltip->Show();
  // Set even where the page has no tooltip, so the page counts as explained either way.
  SetTutorialFlag(page->second.first, true);
}

void CasinoStorePopupSectionPet::LeadToFreeCosmetic() {
  // A reference, so it already shows the new value after SetTutorialFlag.
  const Flags& known = currentTutorialState;
  const auto tiles = CurrentPetThumbnails();
  if (!known.PetStoreCosmeticsPageShown) {
    // The first tile is lit but does not answer yet; a tap on it does no more than the hiding at
    // the start of the click handler.
    LetTouchFirstOnly(false);
    if (!tiles.empty()) tiles[0]->ShowTutorialHighlight(true);
    ShowTutorialTooltip(tutorialTooltipCosmetics);
    SetTutorialFlag(&Flags::PetStoreCosmeticsPageShown, true);
  } else if (!known.FreeItemCollected && !known.SessionPetStoreCosmeticTooltipShown) {
    LetTouchFirstOnly(true);
    if (!tiles.empty()) tiles[0]->ShowTutorialHighlight(true);
    ShowTutorialTooltip(tutorialTooltipCosmeticsThumbnail);
    SetTutorialFlag(&Flags::SessionPetStoreCosmeticTooltipShown, false);
  } else if (!known.FreeItemCollected) {
    LetTouchFirstOnly(true);
    if (!currentPurchaseMenu) return;
    if (tutorialTooltipCosmeticsThumbnail) tutorialTooltipCosmeticsThumbnail->Hide();
    currentPurchaseMenu->PreventClose = true;
    // A menu that is still opening is only held open for now. PurchaseMenuShownHandler runs the
    // check again once it is shown.
    if (currentPurchaseMenu->VisualState() != Foundation::ComponentState::Shown) return;
    currentPurchaseMenu->ShowTutorialCosmeticsTooltip();
    // This step can be repeated for as long as the present is not taken, but the flag is reported
    // once.
    if (!known.SessionPetStorePurchaseMenuShown) SetTutorialFlag(&Flags::SessionPetStorePurchaseMenuShown, false);
  } else if (known.SessionPetStorePurchaseMenuShown && !known.SessionPetStoreCosmeticCollectedTooltipShown) {
    // Needs the menu to have been shown in this session. Whoever took the present earlier skips
    // the praise and ends in the last branch, with everything enabled.
    LetLook();
    ShowTutorialTooltip(tutorialTooltipCosmeticCollected);
    SetTutorialFlag(&Flags::SessionPetStoreCosmeticCollectedTooltipShown, false);
  } else if (known.SessionPetStoreCosmeticCollectedTooltipShown && !known.SessionPetStoreTutorialFinished) {
    // Reported before the branch below; the keeper unlocks the popup on this flag.
    SetTutorialFlag(&Flags::SessionPetStoreTutorialFinished, false);
    if (!known.SessionPetPopupTutorialSequenceStarted) return EnableInteraction();
    LetLook();  // his pet waits for him at home
    // Shown directly and not through ShowTutorialTooltip: a check after its closing would reach
    // the last branch and enable everything.
    if (tutorialTooltipClosePopup) tutorialTooltipClosePopup->Show();
  } else {
    EnableInteraction();
  }
}

void CasinoStorePopupSectionPet::ShowTutorialTooltip(const Ref<Foundation::AnimatedComponent>& tooltip) {
  if (!tooltip) return;
  // The same tooltip may be shown more than once, and a second handler would run the check twice.
  tooltip->ComponentHiddenEvent.AddUnique(this, &CasinoStorePopupSectionPet::TutorialTooltipHiddenHandler);
  tooltip->Show();
}

void CasinoStorePopupSectionPet::TutorialTooltipHiddenHandler(Foundation::IVisualComponent&) {
  const auto tiles = CurrentPetThumbnails();
  // Taken off before the check, because the next step may light the same tile again.
  if (!tiles.empty()) tiles[0]->ShowTutorialHighlight(false);
  CheckTutorialStateAndShowPresentation();
}

// What the player can do meanwhile

void CasinoStorePopupSectionPet::DisableInteraction() {
  DisableScroll();
  if (carouselMenu) carouselMenu->Disable();
  if (petSelectMenu) petSelectMenu->Disable();
  for (const auto& tile : CurrentPetThumbnails()) tile->Disable();
}

void CasinoStorePopupSectionPet::LetTouchFirstOnly(bool answers) {
  DisableInteraction();
  // Has no effect on how the tile looks: with false it appears enabled, yet its taps are dropped
  // by the click handler.
  ignoresThumbnailClicks = !answers;
  const auto tiles = CurrentPetThumbnails();
  if (!tiles.empty()) tiles[0]->Enable();
}

void CasinoStorePopupSectionPet::LetLook() {
  DisableInteraction();
  ignoresThumbnailClicks = true;
  // The tiles stay disabled but lose their dark overlay, so the page can still be looked at.
  for (const auto& tile : CurrentPetThumbnails()) tile->HideDisabledOverlay();
}

// Nothing stands yet in the places behind the last thing.
void CasinoStorePopupSectionPet::EnableInteraction() {
  EnableScroll();
  if (carouselMenu) carouselMenu->Enable();
  if (petSelectMenu) petSelectMenu->Enable();
  ignoresThumbnailClicks = false;
  const auto tiles = CurrentPetThumbnails();
  const auto* const items = ItemsOfPage();
  // With three items and six tiles, the first three are enabled. Pages with packs have no item
  // list, so there all tiles are.
  for (size_t i = 0; i < std::min(tiles.size(), items ? items->size() : tiles.size()); ++i) tiles[i]->Enable();
}

}  // namespace Vorq::Casino
