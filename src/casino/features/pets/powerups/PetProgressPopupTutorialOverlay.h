#pragma once

#include "PetPowerUpProgressMenuItem.h"
#include "casino/features/pets/common/PetMeters.h"

namespace Vorq::Casino {

// Leads a player through his first power-up. At each step only that can be touched of which it speaks, and the ways
// out. Later it points once at the button that raises a power-up.
class PetProgressPopupTutorialOverlay final : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  void StartTutorialSequence(bool petPopupTutorialStartedThisSession);
  void ShowNextTutorialStep();
  // Lets the player go wherever he is in it, since the server won't do what it speaks of.
  void EndTutorialSequence();
  bool TutorialSequenceActive() const { return tutorialSequenceActive; }
  // Part of the tour through the pet's home. Whoever goes to a game now misses the rest of that.
  bool LeadsBackHome() const { return tutorialSequenceActive && petPopupTutorialShownThisSession; }
  void UpdatePetData(const PetData& pet);
  void PowerUpLevelUpPresentationComplete();

  void SetPetExperienceMeterComponentReference(const Ref<PetExperienceMeter>& meter) { petExperienceMeter = meter; }
  void SetMenuItemsComponentReference(const std::vector<Ref<PetPowerUpProgressMenuItem>>& items) { menuItems = items; }

  void ShowIncreaseLevelTooltip();
  void HideSecondaryTooltips();
  bool SecondaryTooltipShowing() const { return levelUpButtonTooltip && levelUpButtonTooltip->ShownOrShowing(); }
  Event<> SecondaryTooltipHiddenEvent;

 protected:
  void OnCreated() override;
  void Update() override;
  void OnPointerClick(const PointerEvent&) override;

 private:
  enum class PetTutorialStep {
    Uninitialized,
    ActivatePowerUp,
    PowerUpActive,
    PowerUpPaused,
    PetExperienceMeter,
    PetExperience,
    LevelUpPowerUp,
    PowerUpLeveledUp,
    ReturnToPetPopup
  };

  void EnableInterface(bool enable);
  void TooltipHiddenHandler(Foundation::IVisualComponent& tooltip);

  using Tooltip = Ref<Foundation::AnimatedComponent>;
  Tooltip CurrentTooltip() const;
  Tooltip activatePowerUpTooltip, powerUpActiveTooltip, powerUpPausedTooltip, experienceMeterTooltip, experienceTooltip,
      levelUpButtonTooltip, firstLevelUpTooltip, closePopupTooltip;
  Ref<SceneObject> levelUpButtonHighlight, clickOverlay;
  Ref<Foundation::AnalyticButton> activateButton, levelUpButton;
  Ref<Foundation::AnalyticButton> closePopupButton, returnToGameButton;  // if the lesson is to hold the player
  Ref<PetPowerUpResourceMeter> powerUpResourceMeter;

  bool tutorialSequenceActive = false;
  PetTutorialStep currentTutorialStep = PetTutorialStep::Uninitialized;
  bool petPopupTutorialShownThisSession = false;
  bool canRaise = false;  // the pet has learnt enough for the next level of its power-up
  Ref<PetExperienceMeter> petExperienceMeter;
  std::vector<Ref<PetPowerUpProgressMenuItem>> menuItems;
};

}  // namespace Vorq::Casino
