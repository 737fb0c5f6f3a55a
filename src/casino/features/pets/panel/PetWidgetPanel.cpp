/*
 * Keeps the fold state and places the meters and the whistle to match it. Fold changes the state
 * at once and starts the animation, whose events then lead to UpdateMeterLayout. Buttons and taps
 * on the panel set a mark that Update uses up before it decides whether a released touch folds the
 * panel. Tooltips are checked once the panel is shown and again when its unfolded layout is in
 * place.
 */
#include "PetWidgetPanel.h"

#include "engine/input/Input.h"
#include "engine/scenes/RectTransform.h"

// How the panel unfolds, and where the meters stand.
namespace Vorq::Casino {

using Foundation::IAnalyticButton;

static const Registered<PetWidgetPanel> registeredPetWidgetPanel;

void PetWidgetPanel::Describe(Fields& fields) {
  CasinoWidgetPanel::Describe(fields);
  fields(NAMED(menuButtonsContainer, menuResourceMetersContainer, marqueeContainer, petAnimatorContainer,
               petBackgroundContainer));
  fields(NAMED(showPopupButton, cosmeticsButton, petStoreButton, toysButton, tricksButton, expandButton, collapseButton,
               whistleButton, gestureComponent));
  fields(NAMED(foodMeter, loveMeter, powerUpMeter, expandAnimator, expandEventDispatcher));
  fields(NAMED(loveMeterTooltip, foodMeterTooltip, powerUpMeterTooltip, whistleTooltip, superWhistleTooltip,
               purchaseTooltip, purchaseToyTooltip, purchaseTrickTooltip, purchaseTooltipOpenStoreButtons));
  fields(NAMED(loveMeterTutorialTooltip, foodMeterTutorialTooltip, powerUpMeterTutorialTooltip));
  fields(NAMED(progressiveWidgetAnimator, progressiveIcon));
}

// Buttons that do nothing while the panel is switched off.
void PetWidgetPanel::Connect(const Button& button, void (PetWidgetPanel::*clicked)()) {
  // A layout may leave a button out.
  if (!button) return;
  button->ClickEvent.Add({this, [this, clicked](IAnalyticButton&) {
                            if (!enabledState) return;
                            // Set before the action, so that Update does not take the same tap for
                            // one beside the panel. Otherwise a tap on the expand button could
                            // unfold the panel and fold it again.
                            preventCollapseThisFrame = true;
                            (this->*clicked)();
                          }});
}

void PetWidgetPanel::OnCreated() {
  ModelWidget::OnCreated();
  Connect(showPopupButton, &PetWidgetPanel::OpenPopup);
  Connect(cosmeticsButton, &PetWidgetPanel::OpenCosmetics);
  Connect(petStoreButton, &PetWidgetPanel::OpenStore);
  Connect(toysButton, &PetWidgetPanel::OpenToys);
  Connect(tricksButton, &PetWidgetPanel::OpenTricks);
  Connect(whistleButton, &PetWidgetPanel::Whistle);
  Connect(foodMeter, &PetWidgetPanel::Feed);
  Connect(loveMeter, &PetWidgetPanel::Love);
  Connect(powerUpMeter, &PetWidgetPanel::OpenProgress);
  Connect(expandButton, &PetWidgetPanel::ExpandPanel);
  Connect(collapseButton, &PetWidgetPanel::CollapsePanel);
  if (gestureComponent) gestureComponent->Gesture.Add(this, &PetWidgetPanel::GestureHandler);
  if (expandEventDispatcher) {
    expandEventDispatcher->AnimationEvent.Add(this, &PetWidgetPanel::AnimationEventHandler);
  }
}

void PetWidgetPanel::OnEnabled() {
  ModelWidget::OnEnabled();
  if (!expandedState || !expandAnimator) return;
  // The panel was unfolded when it was last disabled, so its animator is brought back in line with
  // expandedState.
  expandAnimator->Play("Expand", 1);
  expandAnimator->Evaluate();
  // A touch that ends just as the panel comes back does not fold it.
  preventCollapseThisFrame = true;
}

void PetWidgetPanel::OnDisabled() {
  ModelWidget::OnDisabled();
  // A menu that was open when the panel was disabled must not keep it from folding later.
  preventCollapse = preventCollapseThisFrame = false;
  for (const auto& tooltip : TutorialTooltips()) tooltip->SetActive(false);
}

void PetWidgetPanel::Enable() {
  CasinoWidgetPanel::Enable();
  if (const auto pet = Animator()) pet->DisableToyIconButton(false);
  PresentPurchase();
  Refresh();
  // Comes last, because PetPanelKeeper answers with ListenToPet, which asks whether the panel is
  // enabled and may unfold it.
  InteractionEnabledEvent();
}

void PetWidgetPanel::Disable() {
  CasinoWidgetPanel::Disable();
  if (const auto pet = Animator()) pet->DisableToyIconButton(true);
}

// Unfolding

void PetWidgetPanel::Fold(bool expand) {
  expandedState = expand;
  if (expandAnimator) expandAnimator->Play(expand ? "Expand" : "Collapse");
}

void PetWidgetPanel::ExpandPanel() {
  // A repeated call does not start the animation again.
  if (!expandedState) Fold(true);
}

void PetWidgetPanel::CollapsePanel() {
  // The tidying also runs for a folded panel, since tutorial tooltips can stand there too. Only a
  // real fold goes on to raise PanelCollapsedEvent.
  HideTutorialTooltips();
  ForceUpdateTutorialStateAfterPresentationCutShort();
  // An explicit collapse overrides the hold of an open dash menu; only the tap in Update respects
  // it.
  preventCollapse = false;
  if (!expandedState) return;
  Fold(false);
  PanelCollapsedEvent();
}

void PetWidgetPanel::Show(bool autoHide) {
  CasinoWidgetPanel::Show(autoHide);
  // A panel that is already shown gets its tooltips here; one that is still on its way gets them
  // in ComponentShown.
  if (VisualState() == Foundation::ComponentState::Shown) CheckForAndShowTooltips();
}

void PetWidgetPanel::ComponentShown() {
  CheckForAndShowTooltips();  // before the menu hears that it may lie over the panel
  CasinoWidgetPanel::ComponentShown();
}

void PetWidgetPanel::Hide() {
  CasinoWidgetPanel::Hide();
  CollapsePanel();
}

void PetWidgetPanel::HideButtonClickHandler(IAnalyticButton& button) {
  CasinoWidgetPanel::HideButtonClickHandler(button);
  if (enabledState && expandedState) CollapsePanel();
}

// The |= keeps a mark that a button has already set for this touch.
void PetWidgetPanel::OnPointerClick(const PointerEvent&) { preventCollapseThisFrame |= expandedState; }

// A tap beside the panel folds it up, unless it answers a question.
void PetWidgetPanel::Update() {
  // Read and cleared before all other checks, so that the mark covers one update and does not
  // swallow a later tap.
  if (std::exchange(preventCollapseThisFrame, false)) return;
  if (!Input::Released() || !expandedState || !enabledState || preventCollapse) return;
  if (gestureComponent && gestureComponent->IsGesturing()) return;
  const auto asks = [](const Ref<UserPromptTooltip>& prompt) { return prompt && prompt->ShownOrShowing(); };
  if (asks(foodMeterTutorialTooltip) || asks(loveMeterTutorialTooltip) || asks(powerUpMeterTutorialTooltip)) return;
  if (!powerUpMeter || !powerUpMeter->TooltipShowing()) Fold(false);
}

bool PetWidgetPanel::FocusedState() const {
  const auto pet = Animator();
  // Without a pet the empty name matches none of the animations below.
  const std::string playing = pet ? pet->CurrentAnimation() : "";
  // A folded panel counts as focused too while the pet wakes up or asks for something, or while a
  // tutorial tooltip is up.
  return expandedState || playing == "WakeUp" || playing == "AskForLove" || playing == "AskForFood" ||
         std::ranges::any_of(TutorialTooltips(), [](const auto& tooltip) { return tooltip->ShownOrShowing(); });
}

// The meters

void PetWidgetPanel::Put(const Component* view, const Ref<SceneObject>& container, bool first) {
  if (!view || !container) return;
  SceneObject& object = view->Owner();
  object.SetParent(*container);
  // The view is already among the children here, so the last place is the count less one: with 3
  // children it is index 2.
  object.SetSiblingIndex(first ? 0 : static_cast<int>(container->Children().size()) - 1);
}

void PetWidgetPanel::PutForward(const Component* meter) {
  const Component* const meters[] = {loveMeter.Get(), foodMeter.Get(), powerUpMeter.Get()};
  // The other meters go back first, each to the end, so they keep the order love, food, power-up.
  // With food in front, love and power-up are left in the menu.
  for (const Component* each : meters) {
    if (each != meter) Put(each, menuResourceMetersContainer, false);
  }
  Put(meter, marqueeContainer, true);
}

// Folded, the panel shows what runs out first.
void PetWidgetPanel::UpdateMeterLayout() {
  const PetData pet = Pet();
  if (expandedState) {
    for (const Component* each :
         {static_cast<const Component*>(loveMeter.Get()), static_cast<const Component*>(foodMeter.Get()),
          static_cast<const Component*>(powerUpMeter.Get())}) {
      // Each goes to the end in turn, which restores the order love, food, power-up wherever they
      // stood before.
      Put(each, menuResourceMetersContainer, false);
    }
    Put(whistleButton.Get(), menuButtonsContainer, false);
    return CheckForAndShowTooltips();
  }
  if (!pet.Awake) {
    // The meter goes to the front of the marquee and the whistle to its end, since a sleeping pet
    // has to be woken.
    PutForward(powerUpMeter.Get());
    return Put(whistleButton.Get(), marqueeContainer, false);
  }
  // The earlier reminder decides. With reminders at 100 for love and 140 for food, time 120 is
  // past 100, so a need comes forward. If love runs out at 200 and food at 180, it is the food
  // meter; a tie goes to love. At time 80 neither test holds, and the power-up meter is put in
  // front.
  const std::int64_t reminder = std::min(pet.LoveData.ReminderTimeTooltip, pet.FoodData.ReminderTimeTooltip);
  const std::int64_t love = pet.LoveData.ExpirationTime, food = pet.FoodData.ExpirationTime;
  if (ICasinoModel::Instance()->ServerTime() >= reminder || std::min(love, food) < reminder) {
    return PutForward(love <= food ? loveMeter.Get() : foodMeter.Get());
  }
  PutForward(powerUpMeter.Get());
  Put(whistleButton.Get(), menuButtonsContainer, false);
}

// What flies here

Rect PetWidgetPanel::AnimationTargetBounds() const {
  // Without a container for the pet, the panel's own bounds serve as the target.
  return (petAnimatorContainer ? *petAnimatorContainer : Owner()).EnsureRect().WorldRect();
}

std::map<UIAnimationPoint, Rect> PetWidgetPanel::AnimationPoints() const {
  if (!powerUpMeter) return {};
  return {{UIAnimationPoint::PetPowerUpTimeAddedPanelTarget, powerUpMeter->Owner().EnsureRect().WorldRect()}};
}

Ref<SceneObject> PetWidgetPanel::ShowProgressiveWidget(Integration::ProgressivePanelType progressiveType,
                                                       const std::string& casinoTriggeredProgressiveId) {
  // Both parts are needed; an empty result tells the caller that there is no icon to aim at.
  if (!progressiveWidgetAnimator || !progressiveIcon) return {};
  progressiveWidgetAnimator->Show();
  progressiveIcon->UpdateProgressiveIcon(progressiveType, casinoTriggeredProgressiveId);
  // Asked for after the update, so that it belongs to the icon that was just set.
  return &progressiveIcon->CurrentIconTransform();
}

void PetWidgetPanel::HideProgressiveWidget() {
  if (progressiveWidgetAnimator) progressiveWidgetAnimator->Hide();
}

}  // namespace Vorq::Casino
