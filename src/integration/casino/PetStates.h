#pragma once

#include <string>
#include <vector>

namespace Vorq::Casino {

// What the player has chosen for the pet.
struct PetSettingsData {
  bool MutePetAudio = false;
  bool HidePetDashModule = false;
  bool SnoozeModeActive = false;
};

// What the player has seen of the pets already, so that each hint comes once.
struct PetTutorialStateData {
  int DailySessionsSinceFeatureUnlock = 0;

  bool FreeItemCollected = false;
  bool FirstPowerUpActivated = false;
  bool FoodTooltipAccepted = false;
  int LastDailySessionSwitchPetTooltipShown = 0;
  bool LoveTooltipAccepted = false;
  bool LevelUpPowerUpTooltipShown = false;
  bool PowerUpTooltipAccepted = false;
  bool PetPopupTutorialSequenceStarted = false;
  bool PetPopupTutorialSequenceSkipped = false;
  bool PetPopupCarouselTooltipShown = false;
  bool PetWidgetPanelShownAfterFeatureUnlocked = false;
  bool PetStoreCosmeticsPageShown = false;
  bool PetStoreExperiencePageShown = false;
  bool PetStoreFoodPageShown = false;
  bool PetStorePerksPageShown = false;
  bool PetStorePowerUpsPageShown = false;
  bool PetStoreToysPageShown = false;
  bool PetStoreTricksPageShown = false;
  bool ToyMenuShown = false;
  bool ToyPurchaseMenuShown = false;
  bool TrickMenuShown = false;
  bool TrickPurchaseMenuShown = false;

  // For this run only.
  bool SessionPetPopupTutorialSequenceStarted = false;
  bool SessionPetProgressPopupTutorialSequenceStarted = false;
  bool SessionAskForFoodAnimationShown = false;
  bool SessionAskForLoveAnimationShown = false;
  bool SessionCarouselTooltipShown = false;
  bool SessionFoodTooltipShown = false;
  bool SessionFreeItemTooltipShown = false;
  bool SessionLoveTooltipShown = false;
  std::vector<std::string> SessionPerkPurchasePromptsShown;
  bool SessionPetStoreCosmeticTooltipShown = false;
  bool SessionPetStoreCosmeticCollectedTooltipShown = false;
  bool SessionPetStorePurchaseMenuShown = false;
  bool SessionPetStoreTutorialFinished = false;
  bool SessionPetProgressPopupPowerUpPausedTooltipShown = false;
  bool SessionPurchaseTooltipShown = false;
  bool SessionUsePowerUpTooltipShown = false;
  bool SessionToyMenuTooltipShown = false;
  bool SessionTrickMenuTooltipShown = false;
  bool SessionWakePetTooltipShown = false;
};

}  // namespace Vorq::Casino
