/*
 * Spells out the state of the pet tutorial as named values, which the base class sends under the
 * feature id "PetTutorial". It is kept apart from the header because the list is long; the other
 * requests of this family are defined there in full.
 */
#include "CasinoPowerHitRequest.h"

namespace Integration {

// Sends a snapshot of the state: flags that are false go along as well, so the caller must pass
// the complete tutorial data and not just the flag that has changed. The names are written by
// hand, so a new field of PetTutorialStateData is not sent until it gets a line here.
// LastDailySessionSwitchPetTooltipShown is a number, while the others are yes or no.
CasinoPowerHitPetTutorialRequest::CasinoPowerHitPetTutorialRequest(const Vorq::Casino::PetTutorialStateData& tutorial)
    : CasinoPowerHitRequest(
          "PetTutorial",
          {BoolData("petPopupTutorialSequenceSkipped", tutorial.PetPopupTutorialSequenceSkipped),
           BoolData("petPopupTutorialSequenceStarted", tutorial.PetPopupTutorialSequenceStarted),
           BoolData("foodTooltipAccepted", tutorial.FoodTooltipAccepted),
           IntData("lastDailySessionSwitchPetTooltipShown", tutorial.LastDailySessionSwitchPetTooltipShown),
           BoolData("levelUpPowerUpTooltipShown", tutorial.LevelUpPowerUpTooltipShown),
           BoolData("loveTooltipAccepted", tutorial.LoveTooltipAccepted),
           BoolData("firstPowerUpActivated", tutorial.FirstPowerUpActivated),
           BoolData("freeItemCollected", tutorial.FreeItemCollected),
           BoolData("petPopupCarouselTooltipShown", tutorial.PetPopupCarouselTooltipShown),
           BoolData("petStoreCosmeticsPageShown", tutorial.PetStoreCosmeticsPageShown),
           BoolData("petStoreExperiencePageShown", tutorial.PetStoreExperiencePageShown),
           BoolData("petStoreFoodPageShown", tutorial.PetStoreFoodPageShown),
           BoolData("petStorePerksPageShown", tutorial.PetStorePerksPageShown),
           BoolData("petStorePowerUpsPageShown", tutorial.PetStorePowerUpsPageShown),
           BoolData("petStoreToysPageShown", tutorial.PetStoreToysPageShown),
           BoolData("petStoreTricksPageShown", tutorial.PetStoreTricksPageShown),
           BoolData("petWidgetPanelShownAfterFeatureUnlocked", tutorial.PetWidgetPanelShownAfterFeatureUnlocked),
           BoolData("powerUpTooltipAccepted", tutorial.PowerUpTooltipAccepted),
           BoolData("toyMenuShown", tutorial.ToyMenuShown),
           BoolData("toyPurchaseMenuShown", tutorial.ToyPurchaseMenuShown),
           BoolData("trickMenuShown", tutorial.TrickMenuShown),
           BoolData("trickPurchaseMenuShown", tutorial.TrickPurchaseMenuShown)}) {}

}  // namespace Integration
