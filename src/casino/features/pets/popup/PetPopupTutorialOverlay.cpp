/*
 * Runs the guided tour as a state machine over PetTutorialStep, and holds the hints shown outside
 * it. ShowNextTutorialStep locks the controls, moves the step on and lets PresentStep play the
 * clip and open what the step needs. Clicks, new pet data and closed popups push it forward, each
 * accepted in certain steps. Skipping leads to a chain of up to three tooltips instead. The popup
 * hears of start, end and hidden hints through events, and asks TutorialSequenceActive and
 * SecondaryTooltipShowing before it prompts for anything else.
 */
#include "PetPopupTutorialOverlay.h"

#include "casino/views/Switch.h"

namespace Vorq::Casino {

using Foundation::GestureType;
using Foundation::IAnalyticButton;
using Foundation::IVisualComponent;
using enum PetPopupTutorialOverlay::PetTutorialStep;

static const Registered<PetPopupTutorialOverlay> registeredPetPopupTutorialOverlay;

// Love counts as full slightly below 1, so 0.98 already ends the step.
static constexpr float fullOfLove = 0.98f;

void PetPopupTutorialOverlay::Describe(Fields& fields) {
  fields(NAMED(petTutorialAnimator, startTutorialButton, skipTutorialButton, tooltipSkipTutorialLoveMeter));
  fields(NAMED(tooltipSkipTutorialFoodMeter, tooltipSkipTutorialExperienceMeter, carouselTooltip));
  fields(NAMED(collectFreeItemTooltip, experienceMeterTooltip, foodMeterTooltip, loveMeterTooltip, toyMenuTooltip));
  fields(NAMED(trickMenuTooltip, wakePetTooltip, leftMenuAnimator, rightMenuAnimator, topMenuAnimator, loveMeter));
  fields(NAMED(foodMeter, powerUpMeter, otherButtons, cosmeticsButton, switchPetModule, clickOverlay));
  fields(NAMED(gestureComponent));
  for (const char* name : {"carouselLeftButton", "carouselRightButton", "infoButton", "petStoreButton",
                           "settingsButton", "toysButton", "tricksButton"}) {
    fields.Formerly(name, otherButtons);
  }
  // Kept in a list of their own, which SwitchControls doesn't touch.
  for (const char* name : {"closePopupButton", "whistleButton"}) fields.Formerly(name, waysOut);
  fields("EnableUI", &PetPopupTutorialOverlay::EnableUI);
}

void PetPopupTutorialOverlay::OnCreated() {
  for (const Ref<Foundation::AnalyticButton>& button :
       Buttons{startTutorialButton, skipTutorialButton, powerUpMeter, cosmeticsButton}) {
    if (button) button->ClickEvent.Add(this, &PetPopupTutorialOverlay::ClickHandler);
  }
  // These three have their own handler because hiding one brings up the next; they are left out of
  // Hints for the same reason.
  for (const Tooltip& tooltip :
       {tooltipSkipTutorialLoveMeter, tooltipSkipTutorialFoodMeter, tooltipSkipTutorialExperienceMeter}) {
    if (tooltip) tooltip->ComponentHiddenEvent.Add(this, &PetPopupTutorialOverlay::SkipTooltipHiddenHandler);
  }
  for (const Tooltip& hint : Hints()) {
    if (hint) hint->ComponentHiddenEvent.Add({this, [this](IVisualComponent&) { SecondaryTooltipHidingEvent(); }});
  }
  if (clickOverlay) clickOverlay->SetActive(false);
}

// The tour

void PetPopupTutorialOverlay::StartTutorialSequence() {
  currentTutorialStep = Uninitialized;
  // Active even while the nameplate holds the first step back. The step then stays Uninitialized,
  // by which the popup knows that it has to start again.
  tutorialSequenceActive = true;
  if (!petCarouselItem || !petCarouselItem->NameplateShowing()) ShowNextTutorialStep();
}

void PetPopupTutorialOverlay::ShowNextTutorialStep() {
  if (!tutorialSequenceActive) return;
  SwitchControls(false);
  // A jump sets the step just before the target, and the increment below does the rest: without
  // food LoveMeterFull becomes FoodMeterFull and then PowerUpMeter. This rests on the order of the
  // enum, so a new step has to be put in with care.
  if (currentTutorialStep == LoveMeterFull && !HasFood()) currentTutorialStep = FoodMeterFull;
  if (currentTutorialStep == PetProgressPopup && HasPresent()) currentTutorialStep = PetStorePopup;
  currentTutorialStep = static_cast<PetTutorialStep>(static_cast<int>(currentTutorialStep) + 1);
  PresentStep();
}

void PetPopupTutorialOverlay::PresentStep() {
  struct Step {
    const char* state;
    std::optional<GestureType> gesture = {};  // with which the player can do it on the pet itself
    bool waitsForClick = false;
  };
  static const std::map<PetTutorialStep, Step> steps = {
      {StartTutorialPrompt, {"Tutorial_Welcome_Show"}},
      {LoveMeter, {"Tutorial_LoveMeter_Show1"}},
      {LoveFillMeter, {"Tutorial_LoveMeter_Show2", GestureType::Tap}},
      {LoveMeterFull, {"Tutorial_LoveMeter_Show3", {}, true}},
      {FoodMeter, {"Tutorial_FoodMeter_Show1"}},
      {FoodFillMeter, {"Tutorial_FoodMeter_Show2", GestureType::DoubleTap}},
      {FoodMeterFull, {"Tutorial_FoodMeter_Show3", {}, true}},
      {PowerUpMeter, {"Tutorial_PowerUps_Show"}},
      {PetProgressPopup, {"Tutorial_PowerUps_Hide"}},
      {PetStoreButton, {"Tutorial_StoreAccessories_Show"}},
      {PetStorePopup, {"Tutorial_StoreAccessories_Hide"}},
      {TutorialCongratulations, {"Tutorial_End_Show", {}, true}},
      {TutorialComplete, {"Tutorial_End_Hide"}}};
  // at() throws for a step without an entry. Uninitialized has none, but the step has been moved
  // on before this is called.
  const Step& step = steps.at(currentTutorialStep);
  if (currentTutorialStep == LoveMeter) ShowMenus();
  if (currentTutorialStep == PowerUpMeter && powerUpMeter) powerUpMeter->Enable();
  if (currentTutorialStep == PetStoreButton && cosmeticsButton) cosmeticsButton->Enable();
  // All gestures were locked just before, so this leaves the pet with the one being taught.
  if (step.gesture && gestureComponent) gestureComponent->EnableGestures({*step.gesture});
  if (clickOverlay) clickOverlay->SetActive(step.waitsForClick);
  // In the two steps about a full meter, clicks are ignored until EnableUI is called, so that a
  // hasty tap can't skip the message. The congratulations can be tapped away at once.
  ignoreOnPointerClickEvents = step.waitsForClick && currentTutorialStep != TutorialCongratulations;
  Play(step.state);
  if (currentTutorialStep != TutorialComplete) return;
  // Cleared before the event, so that whoever hears it finds the tour over and the controls free.
  tutorialSequenceActive = false;
  SwitchControls(true);
  TutorialSequenceCompleteEvent(false);
}

void PetPopupTutorialOverlay::Play(const char* state) {
  if (petTutorialAnimator) petTutorialAnimator->Play(state);
}

void PetPopupTutorialOverlay::EnableUI() {
  const bool isLove = currentTutorialStep == LoveMeter || currentTutorialStep == LoveFillMeter;
  const bool isFood = currentTutorialStep == FoodMeter || currentTutorialStep == FoodFillMeter;
  if (isLove && loveMeter) loveMeter->Enable();
  if (isFood && foodMeter) foodMeter->Enable();
  ignoreOnPointerClickEvents = false;
}

void PetPopupTutorialOverlay::SwitchControls(bool enable) {
  // A copy, so the four added below don't pile up in otherButtons with every call.
  Buttons all = otherButtons;
  all.insert(all.end(), {loveMeter, foodMeter, powerUpMeter, cosmeticsButton});
  for (const auto& button : all) Allow(button, enable);
  if (clickOverlay) clickOverlay->SetActive(false);
  if (switchPetModule && enable) switchPetModule->EnableInteraction();
  if (switchPetModule && !enable) switchPetModule->DisableInteraction();
  static const std::vector<GestureType> gestures = {GestureType::DoubleTap, GestureType::SwipeLeft,
                                                    GestureType::SwipeRight, GestureType::Tap};
  if (gestureComponent && enable) gestureComponent->EnableGestures(gestures);
  if (gestureComponent && !enable) gestureComponent->DisableGestures(gestures);
}

void PetPopupTutorialOverlay::ShowMenus() {
  for (const auto& menu : {leftMenuAnimator, rightMenuAnimator, topMenuAnimator}) {
    if (menu) menu->Show();
  }
}

// A step about a meter is over when that is full; the first tap may be enough.
void PetPopupTutorialOverlay::UpdatePetData(const PetData& pet) {
  // Stored first, because HasFood just below and the jumps in ShowNextTutorialStep read it.
  currentPetData = pet;
  const bool isLoved = pet.LoveData.StartingPercentage >= fullOfLove;
  // With the food used up the pet counts as fed; otherwise the step could not be finished.
  const bool isFed = pet.FoodData.StartingPercentage >= pet.FoodData.ReplenishThreshold || !HasFood();
  if (currentTutorialStep == LoveMeter || currentTutorialStep == FoodMeter) {
    const bool isLove = currentTutorialStep == LoveMeter;
    // If one action filled the meter, the step in between is passed over: at LoveMeter with 0.99
    // the step becomes LoveFillMeter and then LoveMeterFull. With 0.5 it goes on to LoveFillMeter
    // and waits there for more.
    if (isLove ? isLoved : isFed) currentTutorialStep = isLove ? LoveFillMeter : FoodFillMeter;
    ShowNextTutorialStep();
  } else if ((currentTutorialStep == LoveFillMeter && isLoved) || (currentTutorialStep == FoodFillMeter && isFed)) {
    ShowNextTutorialStep();
  }
}

// One that could not be shown is over before the step that leads to it.
void PetPopupTutorialOverlay::ExternalTutorialStepComplete() {
  // From PowerUpMeter this leads past the progress popup to PetStoreButton, or to the
  // congratulations if the player owns a cosmetic item.
  if (currentTutorialStep == PowerUpMeter) currentTutorialStep = PetProgressPopup;
  if (currentTutorialStep == PetStoreButton) currentTutorialStep = PetStorePopup;
  if (currentTutorialStep == PetProgressPopup || currentTutorialStep == PetStorePopup) ShowNextTutorialStep();
}

void PetPopupTutorialOverlay::OnPointerClick(const PointerEvent&) {
  const bool waits = currentTutorialStep == LoveMeterFull || currentTutorialStep == FoodMeterFull ||
                     currentTutorialStep == TutorialCongratulations;
  if (waits && !ignoreOnPointerClickEvents) ShowNextTutorialStep();
}

void PetPopupTutorialOverlay::ClickHandler(IAnalyticButton& button) {
  // The handler stays attached to the power-up meter and the cosmetics button after the tour,
  // where their clicks mean nothing to it.
  if (!tutorialSequenceActive) return;
  const auto is = [&](const auto& other) { return &button == static_cast<IAnalyticButton*>(other.Get()); };
  if (currentTutorialStep == StartTutorialPrompt && is(skipTutorialButton)) return SkipHandler();
  if (currentTutorialStep == StartTutorialPrompt && is(startTutorialButton)) {
    // Raised before the step changes, so the start is on record before the first lesson shows.
    TutorialSequenceStartedEvent();
    ShowNextTutorialStep();
  } else if ((currentTutorialStep == PowerUpMeter && is(powerUpMeter)) ||
             (currentTutorialStep == PetStoreButton && is(cosmeticsButton))) {
    ShowNextTutorialStep();
  }
}

// Without the tour

void PetPopupTutorialOverlay::SkipHandler() {
  tutorialSequenceActive = false;
  Play("Tutorial_Welcome_Hide");
  ShowMenus();
  SwitchControls(true);
  // Must follow SwitchControls, which has just allowed all gestures. Swipes come back when the
  // first short hint is hidden.
  if (gestureComponent) gestureComponent->DisableGestures({GestureType::SwipeLeft, GestureType::SwipeRight});
  isBriefing = bool(tooltipSkipTutorialLoveMeter);
  // isBriefing is set by now, so a check set off by the event below finds SecondaryTooltipShowing
  // true and puts no other hint on top.
  if (isBriefing) tooltipSkipTutorialLoveMeter->Show();
  TutorialSequenceCompleteEvent(true);
}

void PetPopupTutorialOverlay::SkipTooltipHiddenHandler(IVisualComponent& tooltip) {
  if (gestureComponent) gestureComponent->EnableGestures({GestureType::SwipeLeft, GestureType::SwipeRight});
  const bool isPetAway = leftMenuAnimator && leftMenuAnimator->HiddenOrHiding();
  // With another popup in front or the menus gone, the rest of the chain is dropped, and no event
  // announces its end.
  if (preventSecondaryTooltipsFromRendering || isPetAway) {
    isBriefing = false;
    return;
  }
  const auto is = [&](const Tooltip& other) { return &tooltip == static_cast<IVisualComponent*>(other.Get()); };
  if (is(tooltipSkipTutorialLoveMeter) && tooltipSkipTutorialFoodMeter) {
    tooltipSkipTutorialFoodMeter->Show();
  } else if (is(tooltipSkipTutorialFoodMeter) && tooltipSkipTutorialExperienceMeter) {
    tooltipSkipTutorialExperienceMeter->Show();
  } else {
    // Cleared before the event: the popup answers with its next check, which would find a hint
    // still showing and stay silent. A missing next tooltip ends the chain here as well.
    isBriefing = false;
    SkippedTutorialSequenceCompleteEvent();
  }
}

// Other hints

std::vector<PetPopupTutorialOverlay::Tooltip> PetPopupTutorialOverlay::Hints() const {
  // Serves both the subscriptions in OnCreated and the test below, so a new hint has to be added
  // here to be noticed by either.
  return {carouselTooltip,  collectFreeItemTooltip, experienceMeterTooltip, foodMeterTooltip,
          loveMeterTooltip, toyMenuTooltip,         trickMenuTooltip,       wakePetTooltip};
}

bool PetPopupTutorialOverlay::SecondaryTooltipShowing() const {
  const auto isShown = [](const Tooltip& tooltip) { return tooltip && tooltip->ShownOrShowing(); };
  // isBriefing bridges the moment between two short hints, when none of them is on screen.
  return isBriefing || std::ranges::any_of(Hints(), isShown);
}

}  // namespace Vorq::Casino
