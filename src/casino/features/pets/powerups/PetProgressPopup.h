#pragma once

#include "PetProgressPopupTutorialOverlay.h"
#include "casino/dialogs/GenericDialog.h"
#include "casino/features/pets/common/PetButtons.h"
#include "casino/features/pets/common/PetMenu.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/popups/PopupComponent.h"
#include "integration/casino/CasinoStorePages.h"

namespace Vorq::Casino {

// Where the player starts the power-ups of a pet and raises their levels: a page for each, and a menu with all of them.
//
// The popup asks for everything by its events; PetProgressPopupController does it.
class PetProgressPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  // PetProgressPopup.cpp: the pet, and the pages

  // Without an id the pet stays, or it is the one that the player has with him.
  void UpdatePetData(const std::vector<PetData>& petList, const std::string& petToShow = {});
  std::string ShownPet() const { return currentPetData.Id; }  // empty while there is none
  void ShowPowerUpPage(PetPowerUpType kind);
  void UpdatePetExperienceProductList(const std::vector<ProductData>& products);
  void UpdatePetPowerUpProductList(std::vector<ProductData> products);
  void ShowPetSwitchedTooltip();
  void AllowPurchaseMenuAutoClose();
  void HidePurchaseMenus();

  // PetProgressPopupActions.cpp: what the player does there, and what he is shown of it

  void ShowPowerUpLevelUpSequence(const PetData& pet);
  void UpdateTutorialState(const PetTutorialStateData& state);
  void EndTutorial();
  void HandleBackKey() override;

  Rect BuyButtonBounds;  // of what was bought last, in the world
  Event<const std::string& /*pet*/, PetPowerUpType> PetPowerUpSelectedEvent;
  Event<const std::string& /*pet*/, PetPowerUpType> PetPowerUpLevelUpEvent;
  Event<const std::string& /*pet*/, const ProductData&> PurchasePetExperienceEvent;
  Event<const ProductData&, const PetPowerUpData&> PurchasePetPowerUpEvent;
  Event<const std::string& /*pet*/, CasinoStorePage> LaunchPetStorePopupEvent;
  Event<const std::string& /*pet*/> ReturnToGameEvent;
  Event<> AnswerMissingEvent;  // what was asked for last is as good as refused
  Event<const PetTutorialStateData&, bool /*write to the server*/> TutorialStateChangedEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void ComponentShown() override;

 private:
  // PetProgressPopup.cpp
  void ShowPet(const PetData& pet);
  void ShowMenu();
  void ShowPage(float duration);
  void ShowGlows();
  void ShowExperience(SceneObject& meter);
  const PetPowerUpData* ShownPowerUp() const;
  std::vector<Ref<PetPowerUpProgressMenuItem>> MenuItems() const;
  void EnablePowerUps(bool enable);
  void PetSelectedHandler(const std::string& petId);

  // PetProgressPopupActions.cpp
  void SelectPowerUpHandler(Foundation::IAnalyticButton&);
  void StartPowerUp();
  void AwaitAnswer();
  Routine GiveUpWaiting();
  void ConfirmSwitchPowerUpDialogHiddenHandler(Foundation::IVisualComponent&);
  void LevelUpButtonClickHandler(Foundation::IAnalyticButton&);
  void StreamAnimationCompleteHandler(AnimationOverlayType type, IAnimationOverlayController::EndPoint);
  void ExperienceMeterClickHandler(Foundation::IAnalyticButton&);
  void PowerUpMenuItemClickedHandler(Foundation::IAnalyticButton& button);
  void ReturnToGameClickHandler(Foundation::IAnalyticButton&) { ReturnToGameEvent(std::string(currentPetData.Id)); }
  void ExperienceSelectedHandler(const ProductData& product);
  void PowerUpPurchaseHandler(const ProductData& product, const PetResourcePurchaseMenu::PowerUp& powerUp);
  void CheckTutorialStateAndShowPresentation();
  void ChangeTutorialState(bool PetTutorialStateData::*flag, bool writeToServer);

  Ref<SceneObject> levelUpButtonPetIconContainer, powerUpMenuContainer, powerUpExperienceBarContainer,
      powerUpIconContainer;
  Ref<Foundation::AnalyticButton> activateButton, levelUpButton, returnToGameButton;
  Ref<PlaceholderText> activateButtonText, topHudPetMenuPetNameField, petSwitchedTooltipText;
  Ref<SceneObject> activateButtonHighlight, returnToGameButtonHighlight, maxLevelOverlay;
  std::vector<Ref<SceneObject>> activateButtonLabels;  // start it, let it rest, go on, buy some
  std::vector<Ref<SceneObject>> levelUpButtonLabels;   // a whole level, or a part of it
  Ref<Foundation::TextFieldWrapper> levelUpButtonCostField, powerUpNameField, powerUpDescriptionField;
  Ref<Foundation::AnimatedComponent> petSwitchedTooltip;
  Ref<SceneObject> tooltipCurrentPetIconContainer;
  Ref<Animator> backgroundStateAnimator;
  Ref<PetProgressBar> powerUpProgressBar;
  Ref<PetPowerUpResourceMeter> powerUpResourceMeter;
  Ref<PetSelectMenu> petSelectMenu;
  Ref<PetProgressPopupTutorialOverlay> tutorialOverlay;
  Ref<SceneObject> powerUpMenuItemPrefab;
  Ref<UserPromptDialog> confirmSwitchPowerUpDialog;
  Ref<PetExperiencePurchaseMenu> purchasePetExperienceMenu;
  Ref<PetResourcePurchaseMenu> purchasePetPowerUpMenu;

  std::map<PetPowerUpType, Ref<PetPowerUpProgressMenuItem>> powerUpMenuItemLookup;
  PetData currentPetData;
  std::vector<PetData> petListData;
  std::optional<PetPowerUpType> currentlyShownPowerUpType;
  PetTutorialStateData currentTutorialState;
  Ref<PetExperienceMeter> currentPowerUpExperienceMeter;
  bool pausedTooltipShown = false;
  RoutineHandle waiting;  // for an answer, with most buttons dark
};

}  // namespace Vorq::Casino
