/*
 * Turns the player's clicks into events and shows what comes of them. Starting a power-up or
 * raising its level darkens the buttons, starts a wait of limited length and raises an event;
 * ShowPet or ShowPowerUpLevelUpSequence ends the wait when the answer is there. After a level-up
 * the new data is stored at once but drawn only when the flying animation is complete. The
 * tutorial check runs again after each step that may call for another hint, and gives at most one
 * hint at a time.
 */
#include "PetProgressPopup.h"
#include "casino/model/ICasinoModel.h"
#include "engine/input/PointerDispatcher.h"
#include "engine/scenes/RectTransform.h"

// What the player does with power-ups, and what he is shown of it.
namespace Vorq::Casino {

using Foundation::IAnalyticButton;

static constexpr double patience = 10;  // seconds in which the server has to answer

static Rect BoundsOf(const Component& view) { return view.Owner().EnsureRect().WorldRect(); }

// Starting one

void PetProgressPopup::SelectPowerUpHandler(IAnalyticButton&) {
  const PetPowerUpData* const powerUp = ShownPowerUp();
  if (!powerUp) return;
  const auto& current = currentPetData.CurrentPowerUp;
  // Tested before the question about switching, so with nothing in stock the player gets the shop
  // even if another power-up is running.
  if (powerUp->AvailableCount == 0) {
    tutorialOverlay->HideSecondaryTooltips();
    purchasePetPowerUpMenu->Show();
  } else if (current && current->PowerUpType != powerUp->PowerUpType) {
    const auto name = [](const PetPowerUpData& each) {
      return PetPowerUpTypes::ConvertPetPowerUpEnumToNamedString(each.PowerUpType);
    };
    confirmSwitchPowerUpDialog->SetDynamicText("%DT%", name(*current), true);
    confirmSwitchPowerUpDialog->SetDynamicText("%DT2%", name(*powerUp), false);
    confirmSwitchPowerUpDialog->Show();
  } else {
    StartPowerUp();
  }
}

void PetProgressPopup::ConfirmSwitchPowerUpDialogHiddenHandler(Foundation::IVisualComponent&) {
  // A dialog closed without a choice counts as a no. The page is looked up again, since the pet
  // may have been renewed while the question was open, and StartPowerUp needs a kind to be set.
  if (confirmSwitchPowerUpDialog->CloseMethod.value_or(false) && ShownPowerUp()) StartPowerUp();
}

// Until the pet has it, nothing else can be chosen.
void PetProgressPopup::StartPowerUp() {
  PointerDispatcher::Renew(activateButton);  // the same button lets it rest, and go on
  const PetPowerUpType type = *currentlyShownPowerUpType;
  EnablePowerUps(false);
  IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
      AnimationOverlayType::PetPowerUpAddTime, {.EmissionDuration = 1,
                                                .StartBounds = BoundsOf(*powerUpMenuItemLookup[type]),
                                                .EndBounds = BoundsOf(*powerUpResourceMeter)});
  // The wait starts before the event. A handler that answers at once then stops it in ShowPet; the
  // other way round it would run on after the answer.
  AwaitAnswer();
  PetPowerUpSelectedEvent(std::string(currentPetData.Id), type);
}

// It may have been damaged on its way.
void PetProgressPopup::AwaitAnswer() {
  // A single wait serves both starting and raising, and the latest request begins it anew.
  waiting.Stop();
  waiting = StartRoutine(GiveUpWaiting());
}

Routine PetProgressPopup::GiveUpWaiting() {
  co_await RealSeconds(patience);
  // The buttons are not lit here. They stay dark until whoever hears this gives the popup its pet
  // data again.
  AnswerMissingEvent();
}

void PetProgressPopup::PowerUpMenuItemClickedHandler(IAnalyticButton& button) {
  tutorialOverlay->HideSecondaryTooltips();
  const auto item = dynamic_cast<PetPowerUpProgressMenuItem*>(&button);
  // During the opening, the closing and a lesson the page must not change under the player.
  const bool mayLeaf = VisualState() == Foundation::ComponentState::Shown && !tutorialOverlay->TutorialSequenceActive();
  if (!mayLeaf || !item || !item->PetPowerUpData()) return;
  ShowPowerUpPage(item->PetPowerUpData()->PowerUpType);
  CheckTutorialStateAndShowPresentation();
}

// Raising one

void PetProgressPopup::LevelUpButtonClickHandler(IAnalyticButton&) {
  if (!currentlyShownPowerUpType) return;
  tutorialOverlay->HideSecondaryTooltips();
  // With nothing learnt there is nothing to send, so the shop opens and no button is darkened.
  if (currentPetData.CurrentPowerUpExperience < 1) return purchasePetExperienceMenu->Show();
  levelUpButton->Disable();
  petSelectMenu->Disable();
  AwaitAnswer();
  PetPowerUpLevelUpEvent(std::string(currentPetData.Id), *currentlyShownPowerUpType);
}

// What the pet has learnt flies into the bar, which then grows.
void PetProgressPopup::ShowPowerUpLevelUpSequence(const PetData& pet) {
  waiting.Stop();
  // Stored without redrawing, so the page keeps the old level on show until the animation arrives.
  currentPetData = pet;
  std::ranges::replace(petListData, pet.Id, pet, &PetData::Id);  // for when the player comes back from another one
  const auto overlay = IAnimationOverlayController::Instance();
  // Subscribed before the animation is made, so that an early end is not missed, and only once,
  // even if a second level-up comes while the first still flies.
  overlay->StreamAnimationCompleteEvent.AddUnique(this, &PetProgressPopup::StreamAnimationCompleteHandler);
  const auto& meter = currentPowerUpExperienceMeter;
  if (meter) meter->SetData(pet);
  overlay->CreateAndPlayStreamAnimation(
      AnimationOverlayType::PetExperienceStreamPopup,
      {.AssetId = pet.Id,
       .ParticleCount = 1,
       .StartBounds = meter ? meter->IconBounds().WorldRect() : BoundsOf(*levelUpButton),
       .EndBounds = BoundsOf(*powerUpProgressBar)});
  // Where nothing can fly, the bar grows at once.
  if (!overlay->IsAnimationPlaying({AnimationOverlayType::PetExperienceStreamPopup})) {
    // Without this call the level-up button and the pet menu would stay dark, as only the handler
    // lights them again here.
    StreamAnimationCompleteHandler(AnimationOverlayType::PetExperienceStreamPopup, {});
  }
}

void PetProgressPopup::StreamAnimationCompleteHandler(AnimationOverlayType type,
                                                      IAnimationOverlayController::EndPoint) {
  // The controller reports other animations as well, such as the one from StartPowerUp, and those
  // must not end the level-up.
  if (type != AnimationOverlayType::PetExperienceStreamPopup) return;
  IAnimationOverlayController::Instance()->StreamAnimationCompleteEvent.Remove(
      this, &PetProgressPopup::StreamAnimationCompleteHandler);
  EnablePowerUps(true);
  ShowMenu();
  ShowPage(1);
  levelUpButton->Enable();
  petSelectMenu->Enable();
  tutorialOverlay->PowerUpLevelUpPresentationComplete();
}

// Buying

void PetProgressPopup::ExperienceMeterClickHandler(IAnalyticButton&) {
  tutorialOverlay->HideSecondaryTooltips();
  purchasePetExperienceMenu->Show();
}

void PetProgressPopup::ExperienceSelectedHandler(const ProductData& product) {
  BuyButtonBounds = purchasePetExperienceMenu->BuyButtonBounds;
  // Holds the menu open during the purchase, until AllowPurchaseMenuAutoClose is called. The
  // bounds are taken before the event, so its handlers can already read them.
  purchasePetExperienceMenu->PreventClose = true;
  PurchasePetExperienceEvent(std::string(currentPetData.Id), product);
}

void PetProgressPopup::PowerUpPurchaseHandler(const ProductData& product,
                                              const PetResourcePurchaseMenu::PowerUp& powerUp) {
  // The menu may name no power-up, and then there is nothing to buy for.
  if (!powerUp) return;
  BuyButtonBounds = purchasePetPowerUpMenu->BuyButtonBounds;
  purchasePetPowerUpMenu->PreventClose = true;
  PurchasePetPowerUpEvent(product, *powerUp);
}

// What the player is taught

void PetProgressPopup::UpdateTutorialState(const PetTutorialStateData& state) {
  currentTutorialState = state;
  CheckTutorialStateAndShowPresentation();
}

void PetProgressPopup::EndTutorial() {
  if (tutorialOverlay) tutorialOverlay->EndTutorialSequence();
}

void PetProgressPopup::HandleBackKey() {
  // The back key first closes an open shop menu, and only the next press reaches the popup itself.
  if (purchasePetExperienceMenu->ShownOrShowing() || purchasePetPowerUpMenu->ShownOrShowing()) {
    return HidePurchaseMenus();
  }
  PopupComponent::HandleBackKey();
}

void PetProgressPopup::ChangeTutorialState(bool PetTutorialStateData::*flag, bool writeToServer) {
  // Replaces the popup's own copy, so a flag set only there is lost unless the model has it too.
  currentTutorialState = ICasinoModel::Instance()->PetModel()->TutorialState();  // the store may have taught him more
  currentTutorialState.*flag = true;
  // A copy is passed, since a handler may come back through UpdateTutorialState and overwrite
  // currentTutorialState.
  TutorialStateChangedEvent(PetTutorialStateData(currentTutorialState), writeToServer);
}

void PetProgressPopup::CheckTutorialStateAndShowPresentation() {
  // State that arrives while the popup is still opening is only stored; ComponentShown calls this
  // again.
  if (VisualState() != Foundation::ComponentState::Shown || !tutorialOverlay) return;
  using State = PetTutorialStateData;
  const State& state = currentTutorialState;
  const auto& current = currentPetData.CurrentPowerUp;
  const PetPowerUpData* const shown = ShownPowerUp();
  // It lets go of the player when he has started one, so he needs one that he can start.
  if (!state.FirstPowerUpActivated && !state.SessionPetProgressPopupTutorialSequenceStarted &&
      !tutorialOverlay->TutorialSequenceActive() && shown && shown->AvailableCount > 0) {
    tutorialOverlay->StartTutorialSequence(state.SessionPetPopupTutorialSequenceStarted);
    ChangeTutorialState(&State::SessionPetProgressPopupTutorialSequenceStarted, false);
  } else if (current && current->Paused && !pausedTooltipShown &&
             !state.SessionPetProgressPopupPowerUpPausedTooltipShown) {
    // Set before the hint is shown, because its hidden event leads back here and would otherwise
    // bring it up again.
    pausedTooltipShown = true;
    powerUpResourceMeter->PausedTooltipHiddenEvent.AddUnique(this,
                                                             &PetProgressPopup::CheckTutorialStateAndShowPresentation);
    const bool isHinted = powerUpResourceMeter->ShowPausedPowerUpTooltip();
    ChangeTutorialState(&State::SessionPetProgressPopupPowerUpPausedTooltipShown, false);
    // Leaves before ShowGlows, which would light the button at once. The hidden event runs this
    // method again and gets there.
    if (isHinted) return Switch(returnToGameButtonHighlight, false);  // it shines when the hint has gone
  } else if (!state.LevelUpPowerUpTooltipShown && currentPetData.CurrentPowerUpExperience > 0 &&
             !tutorialOverlay->TutorialSequenceActive()) {
    tutorialOverlay->SecondaryTooltipHiddenEvent.AddUnique(this,
                                                           &PetProgressPopup::CheckTutorialStateAndShowPresentation);
    tutorialOverlay->ShowIncreaseLevelTooltip();
    // Only this flag is written to the server; the two session flags above are not.
    ChangeTutorialState(&State::LevelUpPowerUpTooltipShown, true);
  }
  // Reached also when no hint was due, so the glows fit the current state after a hint has gone.
  ShowGlows();
}

}  // namespace Vorq::Casino
