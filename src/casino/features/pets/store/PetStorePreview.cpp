/*
 * Lets the pet on the stand try on or perform what the player taps, and opens a menu for what is
 * not owned yet. Three things can decide the outfit: the saved data, the player's choice that has
 * been sent off, and an item that is merely tried on. SynchronizePetCosmetics goes back to the
 * saved data, WearChosenCosmetics reports the choice, and the hiding of a menu takes a tried item
 * off again. Menus are reused, and one may still be closing while the next one opens, so the
 * handlers compare with currentPurchaseMenu before they act.
 */
#include "CasinoStorePopupSectionPet.h"
#include "casino/buttons/BackKey.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IPetModel.h"
#include "engine/input/PointerDispatcher.h"

// The pet tries on what the player looks at, and a menu offers it.
namespace Vorq::Casino {

using enum CasinoStorePage;

// What the pet wears

void CasinoStorePopupSectionPet::PetArrivedHandler(PetAnimator& pet) {
  pet.SetVolume(ICasinoModel::Instance()->PetModel()->Settings().MutePetAudio ? 0 : 1, 0);
  SynchronizePetCosmetics();
}

void CasinoStorePopupSectionPet::SynchronizePetCosmetics() {
  // While a choice is on its way, currentPetData is older than what the pet has on, and dressing
  // it from there would undo the choice.
  if (Pet() && !cosmeticUpdateRequestOutbound) Dress(*Pet(), currentPetData);
}

void CasinoStorePopupSectionPet::WearChosenCosmetics() {
  // Set before the event, so that a refresh started by one of its handlers does not undress the
  // pet. There must be a pet here; both callers check for it.
  cosmeticUpdateRequestOutbound = true;
  CosmeticsAppliedEvent(std::string(currentPetData.Id), Pet()->CurrentCosmetics());
}

void CasinoStorePopupSectionPet::ApplyCosmetic(const std::string& petId, const std::string& cosmeticId) {
  if (petId != currentPetData.Id || !Pet()) return;
  Pet()->ApplyCosmeticById(cosmeticId);
  WearChosenCosmetics();
}

void CasinoStorePopupSectionPet::PerformPetAnimation(const std::string& animationId) {
  if (Pet()) Pet()->PlayAnimation(animationId, false);
}

// Clicks

void CasinoStorePopupSectionPet::CasinoStoreThumbnailClickHandler(Foundation::IAnalyticButton& button) {
  if (progressBarAnimator && progressBarAnimator->ShownOrShowing()) progressBarAnimator->Hide();
  const auto& lesson = tutorialTooltipCosmeticsThumbnail;
  // Done even when clicks are ignored. Hiding the lesson leads to TutorialTooltipHiddenHandler,
  // which takes the tutorial a step further.
  if (lesson && lesson->ShownOrShowing()) lesson->Hide();
  const auto tile = dynamic_cast<CasinoStoreThumbnailPet*>(&button);
  if (!tile || !currentPage || ignoresThumbnailClicks) return;
  // Copies, because what follows may fill this tile with other data.
  const PetItemData item = tile->PetItemData;
  const ProductData product = tile->ProductData();
  switch (*currentPage) {
    case PetCosmetics:
      PointerDispatcher::Renew(tile);  // the next tap takes it off again
      return CosmeticClickHandler(item);
    case PetPerks:
      return ShowPurchaseMenu(item);
    case PetToys:
    case PetTricks:
      if (item.Unlocked) return PerformPetAnimation(item.Id);
      // A trick or toy that is not owned plays its preview: the id "Roll" becomes "Roll_Preview".
      if (Pet()) Pet()->PlayAnimation(item.Id + "_Preview", true);
      return ShowPurchaseMenu(item);
    case PetExperience:
      lastClickedBuyButtonBounds = tile->PriceFieldBounds();
      return PurchasePetExperienceEvent(std::string(currentPetData.Id), product);
    case PetPowerUps:
      // Without a chosen type there is no power-up the pack could be bought for.
      if (!currentPowerUpType) return;
      lastClickedBuyButtonBounds = tile->PriceFieldBounds();
      return PurchasePetPowerUpEvent(product, PetPowerUpType(*currentPowerUpType));
    default:
      CasinoStorePopupSection::CasinoStoreThumbnailClickHandler(button);
  }
}

void CasinoStorePopupSectionPet::CosmeticClickHandler(const PetItemData& item) {
  const auto pet = Pet();
  if (!item.Unlocked) {
    // Goes back to the saved outfit first, so that things tried on one after another do not pile
    // up on the pet.
    SynchronizePetCosmetics();
    if (pet) pet->ApplyCosmeticById(item.Id);
    return ShowPurchaseMenu(item);
  }
  if (!pet) return;
  if (currentPurchaseMenu && !currentPurchaseMenu->CurrentItem().Unlocked) {
    // The item in the open menu is not owned. It has to come off before WearChosenCosmetics reads
    // what the pet has on.
    pet->RemoveCosmeticById(currentPurchaseMenu->CurrentItem().Id);
    SynchronizePetCosmetics();  // it may have taken the place of something
  }
  // Enabled means that the pet wears it, so a tap on an owned item takes it off or puts it on.
  if (item.Enabled) {
    pet->RemoveCosmeticById(item.Id);
  } else {
    pet->ApplyCosmeticById(item.Id);
  }
  WearChosenCosmetics();
}

// The menu

void CasinoStorePopupSectionPet::ShowPurchaseMenu(const PetItemData& item) {
  const bool isPresent = currentPage == PetCosmetics && !currentTutorialState.FreeItemCollected && HasPresent();
  if (currentPurchaseMenu && currentPurchaseMenu->CurrentItem().Id == item.Id) {
    // The same item again keeps its menu. It is held open against this very tap and, unless it is
    // the present, released at the end of the frame.
    currentPurchaseMenu->PreventClose = true;  // a present until he has taken it
    if (!isPresent) StartRoutine(LetMenuCloseAtEndOfFrame());
    return;
  }
  // Cleared before the old menu is hidden below, or its item would stay on the pet as if it had
  // been bought.
  menuHidingAsResultOfPurchase = false;
  PetItemPurchaseMenu& menu = IdlePurchaseMenu();
  const auto before = std::exchange(currentPurchaseMenu, &menu);
  menu.Owner().SetSiblingIndex(static_cast<int>(petItemPurchaseMenuContainer->Children().size()) - 1);  // on top
  menu.UpdateMenuData(item);
  menu.PreventClose = isPresent;
  menu.Show();
  // Hidden last: by now currentPurchaseMenu is the new menu and is showing, so
  // PurchaseMenuHidingHandler takes off the old item but does not reset the pet's outfit and
  // animation.
  if (before) before->Hide();
}

// The tap that has asked for the menu again does not close it.
Routine CasinoStorePopupSectionPet::LetMenuCloseAtEndOfFrame() {
  co_await EndOfFrame();
  AllowCurrentPurchaseMenuToCloseOnClick();
}

PetItemPurchaseMenu& CasinoStorePopupSectionPet::IdlePurchaseMenu() {
  // A menu that is still closing is active and is passed over. The list therefore grows only when
  // all its menus are in use at once.
  const auto idle = std::ranges::find_if(purchaseMenus, [](const auto& menu) { return !menu->Owner().Active(); });
  if (idle != purchaseMenus.end()) return **idle;
  const Ref<PetItemPurchaseMenu> menu =
      petItemPurchaseMenuPrefab->Copy(*petItemPurchaseMenuContainer).Get<PetItemPurchaseMenu>();
  menu->ComponentShownEvent.Add(this, &CasinoStorePopupSectionPet::PurchaseMenuShownHandler);
  menu->ComponentHidingEvent.Add(this, &CasinoStorePopupSectionPet::PurchaseMenuHidingHandler);
  menu->ComponentHiddenEvent.Add(this, &CasinoStorePopupSectionPet::PurchaseMenuHiddenHandler);
  menu->PetItemSelectedEvent.Add(this, &CasinoStorePopupSectionPet::PetItemSelectedHandler);
  purchaseMenus.push_back(menu);
  return *menu;
}

void CasinoStorePopupSectionPet::PetItemSelectedHandler(const PetItemData& item) {
  if (!currentPurchaseMenu) return;
  // Released again by HidePurchaseMenu or AllowCurrentPurchaseMenuToCloseOnClick.
  currentPurchaseMenu->PreventClose = true;  // while it is being bought
  lastClickedBuyButtonBounds = currentPurchaseMenu->BuyButtonBounds();
  PurchasePetItemEvent(std::string(currentPetData.Id), PetItemData(item));
}

void CasinoStorePopupSectionPet::HidePurchaseMenu(bool purchaseMade) {
  // Has to be set before Hide(), since PurchaseMenuHidingHandler reads it.
  menuHidingAsResultOfPurchase = purchaseMade;
  AllowCurrentPurchaseMenuToCloseOnClick();
  if (currentPurchaseMenu) currentPurchaseMenu->Hide();
}

void CasinoStorePopupSectionPet::AllowCurrentPurchaseMenuToCloseOnClick() {
  if (currentPurchaseMenu) currentPurchaseMenu->PreventClose = false;
}

bool CasinoStorePopupSectionPet::StepBack() {
  const bool isOffering = currentPurchaseMenu && currentPurchaseMenu->ShownOrShowing();
  // A menu that is held open does not close by the back key; the key then goes to the back button,
  // as it does when no menu is showing.
  if (!isOffering || currentPurchaseMenu->PreventClose) return ClickByBackKey(backButton);
  currentPurchaseMenu->Hide();
  return true;
}

// What the player has not bought, the pet gives back.
void CasinoStorePopupSectionPet::PurchaseMenuHidingHandler(Foundation::IVisualComponent& hiding) {
  const auto pet = Pet();
  if (menuHidingAsResultOfPurchase || !pet) return;
  const PetItemData item = dynamic_cast<PetItemPurchaseMenu&>(hiding).CurrentItem();
  if (item.ItemType == PetItemType::Cosmetic && !item.Unlocked) pet->RemoveCosmeticById(item.Id);
  // If another menu has taken over, the pet is already presenting the next item and must not be
  // reset.
  if (!currentPurchaseMenu || currentPurchaseMenu->ShownOrShowing()) return;
  pet->PlayIdleAnimation(false);
  SynchronizePetCosmetics();
}

void CasinoStorePopupSectionPet::PurchaseMenuHiddenHandler(Foundation::IVisualComponent& hidden) {
  // An older menu may finish closing after a new one has opened; it must not clear the reference
  // to the new one.
  if (dynamic_cast<PetItemPurchaseMenu*>(&hidden) == currentPurchaseMenu.Get()) currentPurchaseMenu = nullptr;
}

}  // namespace Vorq::Casino
