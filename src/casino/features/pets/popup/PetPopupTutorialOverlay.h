#pragma once

#include "PetPopupCarouselItem.h"
#include "casino/buttons/BackKey.h"
#include "casino/features/pets/common/PetButtons.h"
#include "foundation/buttons/GestureComponent.h"

namespace Vorq::Casino {

// Leads a new player by the hand through the home of the pets: love, food, power-ups, clothes. In each step only what
// it is about can be touched. Whoever skips the tour gets three short hints in its place. The other hints are here,
// too; the popup says when.
class PetPopupTutorialOverlay final : public Component, public virtual IPointerHandler {
 public:
  enum class PetTutorialStep {
    Uninitialized,
    StartTutorialPrompt,
    LoveMeter,
    LoveFillMeter,
    LoveMeterFull,
    FoodMeter,
    FoodFillMeter,
    FoodMeterFull,
    PowerUpMeter,
    PetProgressPopup,
    PetStoreButton,
    PetStorePopup,
    TutorialCongratulations,
    TutorialComplete
  };

  void Describe(Fields& fields) override;

  bool TutorialSequenceActive() const { return tutorialSequenceActive; }
  PetTutorialStep CurrentTutorialStep() const { return currentTutorialStep; }
  // Waits for the pet's nameplate to go. Whoever hears that it has gone starts again.
  void StartTutorialSequence();
  // Whoever presses the back key wants no tour. False when he isn't being asked.
  bool SkipByBackKey() const { return ClickByBackKey(skipTutorialButton); }
  void ShowNextTutorialStep();
  void UpdatePetData(const PetData& pet);
  // The popup to which a step has led is closed.
  void ExternalTutorialStepComplete();
  void SetPetCarouselItemComponentReference(const Ref<PetPopupCarouselItem>& item) { petCarouselItem = item; }

  void PreventSecondaryTooltipsFromRendering(bool prevent) { preventSecondaryTooltipsFromRendering = prevent; }
  bool SecondaryTooltipShowing() const;
  void ShowCarouselTooltip() { Show(carouselTooltip); }
  void ShowCollectFreeItemTooltip() { Show(collectFreeItemTooltip); }
  void ShowExperienceMeterTooltip() { Show(experienceMeterTooltip); }
  void ShowFeedPetTooltip() { Show(foodMeterTooltip); }
  void ShowLovePetTooltip() { Show(loveMeterTooltip); }
  void ShowToyMenuTooltip() { Show(toyMenuTooltip); }
  void ShowTrickMenuTooltip() { Show(trickMenuTooltip); }
  void ShowWakePetTooltip() { Show(wakePetTooltip); }

  Event<> TutorialSequenceStartedEvent;
  Event<bool /*skipped*/> TutorialSequenceCompleteEvent;
  Event<> SkippedTutorialSequenceCompleteEvent;
  Event<> SecondaryTooltipHidingEvent;

 protected:
  void OnCreated() override;
  void OnPointerClick(const PointerEvent&) override;

 private:
  using Tooltip = Ref<Foundation::AnimatedComponent>;
  using Buttons = std::vector<Ref<Foundation::AnalyticButton>>;

  static void Show(const Tooltip& tooltip) {
    if (tooltip) tooltip->Show();
  }
  std::vector<Tooltip> Hints() const;
  // A clip calls it when the player has seen what the step is about.
  void EnableUI();
  void SwitchControls(bool enable);
  void ShowMenus();
  void Play(const char* state);
  void PresentStep();
  void ClickHandler(Foundation::IAnalyticButton& button);
  bool HasFood() const { return currentPetData.FoodData.AvailableCount > 0; }  // with none, nobody learns to feed
  // The player has been to the store before. There is nothing left to promise him.
  bool HasPresent() const { return std::ranges::any_of(currentPetData.CosmeticItemsData, &PetItemData::Unlocked); }
  void SkipHandler();
  void SkipTooltipHiddenHandler(Foundation::IVisualComponent& tooltip);

  Ref<Animator> petTutorialAnimator;
  Ref<Foundation::AnalyticButton> startTutorialButton, skipTutorialButton;
  Tooltip tooltipSkipTutorialLoveMeter, tooltipSkipTutorialFoodMeter, tooltipSkipTutorialExperienceMeter;
  Tooltip carouselTooltip, collectFreeItemTooltip, experienceMeterTooltip, foodMeterTooltip, loveMeterTooltip,
      toyMenuTooltip, trickMenuTooltip, wakePetTooltip;
  Ref<Foundation::ReversableAnimatedComponent> leftMenuAnimator, rightMenuAnimator, topMenuAnimator;
  Ref<PetResourceMeter> loveMeter, foodMeter, powerUpMeter;
  Buttons otherButtons;  // all others of the popup
  Buttons waysOut;       // out of it, and out of a pet's sleep. The tour locks none of them.
  Ref<Foundation::AnalyticButton> cosmeticsButton;
  Ref<PetPopupActivePetModule> switchPetModule;
  Ref<SceneObject> clickOverlay;
  Ref<Foundation::GestureComponent> gestureComponent;

  bool tutorialSequenceActive = false;
  PetTutorialStep currentTutorialStep = PetTutorialStep::Uninitialized;
  PetData currentPetData;
  Ref<PetPopupCarouselItem> petCarouselItem;
  bool ignoreOnPointerClickEvents = false;
  bool preventSecondaryTooltipsFromRendering = false;
  bool isBriefing = false;  // with the short hints, one after the other
};

}  // namespace Vorq::Casino
