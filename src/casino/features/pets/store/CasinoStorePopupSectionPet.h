#pragma once

#include "CasinoStoreThumbnailPet.h"
#include "casino/features/pets/animator/PetStand.h"
#include "casino/features/pets/common/PetButtons.h"
#include "casino/features/pets/common/PetMenu.h"
#include "casino/features/store/CasinoStorePopupSection.h"
#include "casino/views/BaseProgressBar.h"

namespace Vorq::Casino {

// The part of the store for pets: seven pages of things, and a pet that tries them on.
//
// It sells nothing itself. PetStoreKeeper does what its events ask for, and tells it when something has been bought.
class CasinoStorePopupSectionPet final : public CasinoStorePopupSection {
 public:
  void Describe(Fields& fields) override;

  // CasinoStorePopupSectionPet.cpp: the pet and the pages

  void UpdatePetData(const std::vector<PetData>& petList, const std::string& petToShow = {});
  std::string ShownPet() const { return currentPetData.Id; }  // empty while there is none
  void ShowStoreSectionPage(CasinoStorePage page, bool animate) override;
  void ShowProgressBar();

  // PetStorePreview.cpp: what the player does there

  void ApplyCosmetic(const std::string& petId, const std::string& cosmeticId);
  void PerformPetAnimation(const std::string& animationId);
  void HidePurchaseMenu(bool purchaseMade);
  void AllowCurrentPurchaseMenuToCloseOnClick();
  bool StepBack() override;

  // PetStoreTutorial.cpp

  void UpdateTutorialState(const PetTutorialStateData& state);
  // The pet that comes with the home gets its first outfit for nothing.
  bool HasPresent() const {
    const auto& outfits = currentPetData.CosmeticItemsData;
    return currentPetData.UnlockLevel < 2 && !outfits.empty() && outfits.front().Price == "0";
  }

  StoreKeeper* Keeper() override;  // PetStoreKeeper.cpp

  Event<const std::string& /*pet*/, const std::vector<std::string>& /*worn*/> CosmeticsAppliedEvent;
  Event<const std::string& /*pet*/, const ProductData&> PurchasePetExperienceEvent;
  Event<const std::string& /*pet*/, const PetItemData&> PurchasePetItemEvent;
  Event<const ProductData&, PetPowerUpType> PurchasePetPowerUpEvent;
  Event<const PetTutorialStateData&, bool /*write to the server*/> TutorialStateChangedEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void CarouselMenuItemSelectedHandler(const std::string& pageId) override;
  void ClearCurrentThumbnails(bool addToObjectPool) override;
  void CreatePageThumbnails() override;
  void CasinoStoreThumbnailClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  // CasinoStorePopupSectionPet.cpp
  void ShowPet(const PetData& pet);
  const std::vector<PetItemData>* ItemsOfPage() const;  // nullptr on the pages with packs
  const PetPowerUpData* ChosenPowerUp() const;
  bool ShowsPowerUpTypes() const { return currentPage == CasinoStorePage::PetPowerUps && !ChosenPowerUp(); }
  void ChoosePowerUp(std::optional<PetPowerUpType> type);
  void CreatePowerUpTypes();
  void CreateItems(const std::vector<PetItemData>& items);
  std::vector<Ref<CasinoStoreThumbnailPet>> CurrentPetThumbnails() const;
  void PetSelectedHandler(const std::string& petId) { UpdatePetData(petListData, petId); }
  void PowerUpTypeSelectedHandler(Foundation::IAnalyticButton& button);
  void BackButtonClickHandler(Foundation::IAnalyticButton&) { ChoosePowerUp({}); }

  // PetStorePreview.cpp
  Ref<PetAnimator> Pet() const { return marqueeContainer ? PetStand::At(*marqueeContainer).Pet() : nullptr; }
  void PetArrivedHandler(PetAnimator& pet);
  void SynchronizePetCosmetics();
  void WearChosenCosmetics();
  void CosmeticClickHandler(const PetItemData& item);
  void ShowPurchaseMenu(const PetItemData& item);
  PetItemPurchaseMenu& IdlePurchaseMenu();
  Routine LetMenuCloseAtEndOfFrame();
  void PurchaseMenuShownHandler(Foundation::IVisualComponent&) { CheckTutorialStateAndShowPresentation(); }
  void PurchaseMenuHidingHandler(Foundation::IVisualComponent& menu);
  void PurchaseMenuHiddenHandler(Foundation::IVisualComponent& menu);
  void PetItemSelectedHandler(const PetItemData& item);

  // PetStoreTutorial.cpp
  void CheckTutorialStateAndShowPresentation();
  void LeadToFreeCosmetic();
  void ShowTutorialTooltip(const Ref<Foundation::AnimatedComponent>& tooltip);
  void TutorialTooltipHiddenHandler(Foundation::IVisualComponent&);
  void SetTutorialFlag(bool PetTutorialStateData::*flag, bool writeToServer);
  void DisableInteraction();
  void LetTouchFirstOnly(bool answers);
  void LetLook();
  void EnableInteraction();

  Ref<SceneObject> petMenuThumbnailContainer;
  Ref<Foundation::TextFieldWrapper> petNameTextField;
  Ref<Foundation::AnalyticButton> backButton;
  Ref<SceneObject> petItemPurchaseMenuContainer, petItemPurchaseMenuPrefab, powerUpTypeThumbnailPrefab;
  Ref<Foundation::AnimatedComponent> progressBarAnimator;
  Ref<BaseProgressBar> progressBar;
  Ref<CasinoStorePageHeaderPet> pageHeader;
  Ref<PetSelectMenu> petSelectMenu;
  Ref<Foundation::AnimatedComponent> tutorialTooltipClosePopup, tutorialTooltipCosmetics,
      tutorialTooltipCosmeticsThumbnail, tutorialTooltipCosmeticCollected, tutorialTooltipExperience,
      tutorialTooltipFood, tutorialTooltipPerks, tutorialTooltipPowerUps, tutorialTooltipToys, tutorialTooltipTricks;

  PetData currentPetData;
  std::vector<PetData> petListData;
  std::optional<PetPowerUpType> currentPowerUpType;
  std::vector<Ref<CasinoStorePetPowerUpTypeThumbnail>> powerUpTypeThumbnails;

  std::vector<Ref<PetItemPurchaseMenu>> purchaseMenus;  // one opens while another one closes
  Ref<PetItemPurchaseMenu> currentPurchaseMenu;
  bool menuHidingAsResultOfPurchase = false;   // the pet keeps what it has on
  bool cosmeticUpdateRequestOutbound = false;  // until then the pet wears what the player has chosen

  PetTutorialStateData currentTutorialState;
  bool ignoresThumbnailClicks = false;  // while something is explained
};

}  // namespace Vorq::Casino
