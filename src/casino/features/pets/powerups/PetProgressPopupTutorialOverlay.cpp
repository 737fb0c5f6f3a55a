/*
 * Runs the power-up lesson as a row of steps, and apart from it a single hint at the level-up
 * button. StartTutorialSequence sets the step back, and from then on ShowNextTutorialStep alone
 * moves it. It is called when pet data shows a power-up, when a level-up presentation ends, or on
 * a tap at a step that merely explains. Each move locks the interface and then frees what the new
 * step needs. The hint shares its tooltip with the step LevelUpPowerUp, so its code asks whether
 * the lesson is active.
 */
#include "PetProgressPopupTutorialOverlay.h"

#include "casino/views/Switch.h"
#include "engine/input/Input.h"
#include "engine/input/PointerDispatcher.h"

namespace Vorq::Casino {

static const Registered<PetProgressPopupTutorialOverlay> registeredPetProgressPopupTutorialOverlay;

void PetProgressPopupTutorialOverlay::Describe(Fields& fields) {
  fields(NAMED(activatePowerUpTooltip, powerUpActiveTooltip, powerUpPausedTooltip, experienceMeterTooltip,
               experienceTooltip, levelUpButtonTooltip, firstLevelUpTooltip, closePopupTooltip));
  fields(NAMED(levelUpButtonHighlight, clickOverlay, activateButton, levelUpButton, powerUpResourceMeter));
  fields(NAMED(closePopupButton, returnToGameButton));
}

// Whoever has tapped the button need not be told of it any more.
void PetProgressPopupTutorialOverlay::OnCreated() {
  if (!levelUpButton || !levelUpButtonTooltip) return;
  levelUpButton->ClickEvent.Add({this, [this](Foundation::IAnalyticButton&) { levelUpButtonTooltip->Hide(); }});
}

// All but the button that starts a power-up.
void PetProgressPopupTutorialOverlay::EnableInterface(bool enable) {
  // Goes off whichever way the interface is switched. ShowNextTutorialStep puts it back for the
  // steps that a tap moves on.
  if (clickOverlay) clickOverlay->SetActive(false);
  for (const Ref<Foundation::AnalyticButton>& button :
       {Ref<Foundation::AnalyticButton>(petExperienceMeter), levelUpButton,
        Ref<Foundation::AnalyticButton>(powerUpResourceMeter), closePopupButton, returnToGameButton}) {
    Allow(button, enable);
  }
  for (const auto& item : menuItems) Allow(item, enable);
}

void PetProgressPopupTutorialOverlay::StartTutorialSequence(bool petPopupTutorialStartedThisSession) {
  // Has to be set first, as ShowNextTutorialStep does nothing without it.
  tutorialSequenceActive = true;
  petPopupTutorialShownThisSession = petPopupTutorialStartedThisSession;
  currentTutorialStep = PetTutorialStep::Uninitialized;
  ShowNextTutorialStep();
}

PetProgressPopupTutorialOverlay::Tooltip PetProgressPopupTutorialOverlay::CurrentTooltip() const {
  // Follows the order of PetTutorialStep, so a new step needs its entry at the same place:
  // LevelUpPowerUp is 6 and finds levelUpButtonTooltip. Uninitialized borrows the first tooltip,
  // which is why ShowNextTutorialStep doesn't hide it at that step.
  const Tooltip* const tooltips[] = {&activatePowerUpTooltip, &activatePowerUpTooltip, &powerUpActiveTooltip,
                                     &powerUpPausedTooltip,   &experienceMeterTooltip, &experienceTooltip,
                                     &levelUpButtonTooltip,   &firstLevelUpTooltip,    &closePopupTooltip};
  return *tooltips[static_cast<size_t>(currentTutorialStep)];
}

void PetProgressPopupTutorialOverlay::EndTutorialSequence() {
  // A second call does nothing. The step itself is kept, but ShowNextTutorialStep ignores it from
  // now on.
  if (!std::exchange(tutorialSequenceActive, false)) return;
  if (const Tooltip tooltip = CurrentTooltip()) tooltip->Hide();
  EnableInterface(true);
}

void PetProgressPopupTutorialOverlay::ShowNextTutorialStep() {
  using enum PetTutorialStep;
  if (!tutorialSequenceActive || currentTutorialStep == ReturnToPetPopup) return;
  EnableInterface(false);
  const Tooltip before = CurrentTooltip();
  if (currentTutorialStep != Uninitialized && before) before->Hide();
  do {
    // Whoever can't pay for a whole level yet raises his power-up another day.
    const bool isOver = currentTutorialStep == PetExperience && !canRaise;
    currentTutorialStep =
        isOver ? ReturnToPetPopup : static_cast<PetTutorialStep>(static_cast<int>(currentTutorialStep) + 1);
  } while (!CurrentTooltip() && currentTutorialStep != ReturnToPetPopup);  // nothing is said of some
  // Whoever has not come from the pet's home has nowhere to go back to.
  if (currentTutorialStep == ReturnToPetPopup && !petPopupTutorialShownThisSession) {
    tutorialSequenceActive = false;
    return EnableInterface(true);
  }
  if (const Tooltip tooltip = CurrentTooltip()) tooltip->Show();
  if (currentTutorialStep == ActivatePowerUp) return Allow(activateButton, true);
  if (currentTutorialStep == LevelUpPowerUp) return Allow(levelUpButton, true);
  if (currentTutorialStep == ReturnToPetPopup) return Allow(closePopupButton, true);
  // What remains are the steps that OnPointerClick moves on. The three above wait for their own
  // button instead.
  if (clickOverlay) clickOverlay->SetActive(true);
}

void PetProgressPopupTutorialOverlay::UpdatePetData(const PetData& pet) {
  const auto& powerUp = pet.CurrentPowerUp;
  // Worked out before the step may move, since the move reads it. With 200 of 500 experience in
  // the power-up, the pet needs 300: at 299 this is false, at 300 true, and at MaxLevel false
  // whatever the pet has.
  canRaise = powerUp && powerUp->Level < powerUp->MaxLevel &&
             pet.CurrentPowerUpExperience >= powerUp->NextLevelExperience - powerUp->CurrentExperience;
  if (currentTutorialStep == PetTutorialStep::ActivatePowerUp && pet.CurrentPowerUp) ShowNextTutorialStep();
}

void PetProgressPopupTutorialOverlay::PowerUpLevelUpPresentationComplete() {
  if (currentTutorialStep == PetTutorialStep::LevelUpPowerUp) ShowNextTutorialStep();
}

void PetProgressPopupTutorialOverlay::OnPointerClick(const PointerEvent&) {
  using enum PetTutorialStep;
  const bool explains = currentTutorialStep >= PowerUpActive && currentTutorialStep != LevelUpPowerUp &&
                        currentTutorialStep != ReturnToPetPopup;
  if (tutorialSequenceActive && explains) {
    PointerDispatcher::Renew(this);  // who taps twice wants to read the next one, too
    ShowNextTutorialStep();
  } else if (!tutorialSequenceActive) {
    HideSecondaryTooltips();
  }
}

// The hint that comes once

void PetProgressPopupTutorialOverlay::ShowIncreaseLevelTooltip() {
  if (!levelUpButtonTooltip) return;
  // AddUnique keeps one listener however often the hint is shown. The lesson doesn't add it when
  // it shows the same tooltip.
  levelUpButtonTooltip->ComponentHiddenEvent.AddUnique(this, &PetProgressPopupTutorialOverlay::TooltipHiddenHandler);
  levelUpButtonTooltip->Show();
  if (levelUpButtonHighlight) levelUpButtonHighlight->SetActive(true);
}

void PetProgressPopupTutorialOverlay::HideSecondaryTooltips() {
  // During the lesson this tooltip may belong to the current step, so only the highlight goes.
  if (levelUpButtonTooltip && !tutorialSequenceActive) levelUpButtonTooltip->Hide();
  if (levelUpButtonHighlight) levelUpButtonHighlight->SetActive(false);
}

// Outside the lesson nothing of the overlay is in the way of a tap.
void PetProgressPopupTutorialOverlay::Update() {
  // A tooltip still on its way in doesn't count, so a release at that moment doesn't take it away.
  const bool isShown = levelUpButtonTooltip && levelUpButtonTooltip->VisualState() == Foundation::ComponentState::Shown;
  if (isShown && !tutorialSequenceActive && Input::Released()) HideSecondaryTooltips();
}

void PetProgressPopupTutorialOverlay::TooltipHiddenHandler(Foundation::IVisualComponent& tooltip) {
  // Removed at once, so one showing of the hint raises SecondaryTooltipHiddenEvent once.
  tooltip.ComponentHiddenEvent.Remove(this, &PetProgressPopupTutorialOverlay::TooltipHiddenHandler);
  if (levelUpButtonHighlight) levelUpButtonHighlight->SetActive(false);
  SecondaryTooltipHiddenEvent();
}

}  // namespace Vorq::Casino
