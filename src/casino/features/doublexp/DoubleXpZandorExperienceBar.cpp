#include "DoubleXpZandorExperienceBar.h"

#include "integration/casino/ICasinoManager.h"

namespace Vorq::Casino {

static const Registered<DoubleXpZandorTooltip> registeredDoubleXpZandorTooltip;
static const Registered<DoubleXpZandorExperienceBar> registeredDoubleXpZandorExperienceBar;

void DoubleXpZandorTooltip::Describe(Fields& fields) {
  SelfClosingAnimatedComponent::Describe(fields);
  fields(NAMED(unlockDefaultLevelText, unlockSaleLevelText, activeStateContainer, endedStateContainer,
               lockedStateContainer, purchaseActivatesStateContainer));
}

void DoubleXpZandorTooltip::SetState(DoubleXpZandorState state, bool purchaseActivates, bool activeStateEnded) {
  const bool isActive = state == DoubleXpZandorState::Active, isLocked = state == DoubleXpZandorState::Locked;
  const std::pair<Ref<SceneObject>, bool> states[] = {
      {endedStateContainer, activeStateEnded},
      {activeStateContainer, !activeStateEnded && isActive},
      {lockedStateContainer, !activeStateEnded && isLocked && !purchaseActivates},
      {purchaseActivatesStateContainer, !activeStateEnded && !isActive && purchaseActivates}};
  for (const auto& [container, isShown] : states) {
    if (container) container->SetActive(isShown);
  }
}

void DoubleXpZandorTooltip::SetUnlockLevel(int unlockLevel) {
  for (const auto& text : {unlockDefaultLevelText, unlockSaleLevelText}) {
    if (text) text->SetText(std::to_string(unlockLevel));
  }
}

void DoubleXpZandorExperienceBar::Describe(Fields& fields) {
  fields("ActiveExperienceBar, InactiveExperienceBar, CountdownClock, UnlockLevelText", activeExperienceBar,
         inactiveExperienceBar, countdownClock, unlockLevelText);
  fields("Tooltip, StateAnimator, StateContainer", tooltip, stateAnimator, stateContainer);
}

void DoubleXpZandorExperienceBar::OnCreated() {
  doubleXpZandorModel = ICasinoModel::Instance()->DoubleXpZandorModel().As<DoubleXpZandorModel>();
  if (!doubleXpZandorModel) return;
  doubleXpZandorModel->DataUpdateEvent.Add(this, &DoubleXpZandorExperienceBar::ModelDataUpdateHandler);
  doubleXpZandorModel->ActiveDoubleBetZandorEndedEvent.Add(this, &DoubleXpZandorExperienceBar::EndedHandler);
  if (!tooltip) return;
  tooltip->ComponentShowingEvent.Add(this, &DoubleXpZandorExperienceBar::TooltipShowingHandler);
  tooltip->ComponentHidingEvent.Add(this, &DoubleXpZandorExperienceBar::TooltipHidingHandler);
  tooltip->ComponentHiddenEvent.Add(this, &DoubleXpZandorExperienceBar::TooltipHiddenHandler);
}

// Its animator begins anew.
void DoubleXpZandorExperienceBar::OnEnabled() {
  isLeaving = isTriggeredLocked = false;
  ModelDataUpdateHandler();
}

void DoubleXpZandorExperienceBar::SetProgressBar(float percent, float duration, bool resetMeterOnDecrease) {
  for (const auto& bar : {activeExperienceBar, inactiveExperienceBar}) {
    if (bar) bar->SetProgressBar(percent, duration, resetMeterOnDecrease);
  }
}

void DoubleXpZandorExperienceBar::SetProgressText(const std::string& text) {
  for (const auto& bar : {activeExperienceBar, inactiveExperienceBar}) {
    if (bar) bar->SetProgressText(text);
  }
}

void DoubleXpZandorExperienceBar::ModelDataUpdateHandler() {
  if (!doubleXpZandorModel) return;
  const DoubleXpZandorState state = doubleXpZandorModel->CurrentState();
  const bool isActive = state == DoubleXpZandorState::Active;
  if (isActive) hasEnded = isLeaving = false;
  if (stateContainer) stateContainer->SetActive(state != DoubleXpZandorState::Hidden || isLeaving);
  if (unlockLevelText) unlockLevelText->SetText(std::to_string(doubleXpZandorModel->UnlockLevel()));
  if (tooltip) {
    tooltip->SetUnlockLevel(doubleXpZandorModel->UnlockLevel());
    tooltip->SetState(state, doubleXpZandorModel->PurchaseActivatesDoubleBetZandor(), hasEnded);
  }
  if (stateAnimator && (isActive || !isTriggeredLocked)) {
    if (std::exchange(isTriggeredLocked, false)) stateAnimator->Set("LockedToShow", true);
    stateAnimator->Set("Show", state != DoubleXpZandorState::Hidden);
    stateAnimator->Set("ActiveShow", isActive);
    stateAnimator->Set("DisabledShow", state == DoubleXpZandorState::Locked);
  }
  if (countdownClock) countdownClock->Owner().SetActive(isActive);
  if (isActive) CountDown(countdownClock, doubleXpZandorModel->ExpiryTime());
}

void DoubleXpZandorExperienceBar::EndedHandler() {
  const DoubleXpZandorState state = doubleXpZandorModel->CurrentState();
  hasEnded = true;
  isLeaving = Running() && tooltip && state == DoubleXpZandorState::Hidden;
  isTriggeredLocked = Running() && state == DoubleXpZandorState::Locked;
  if (isTriggeredLocked && stateAnimator) stateAnimator->Set("HideToLocked", true);
  ModelDataUpdateHandler();
}

void DoubleXpZandorExperienceBar::TooltipHiddenHandler(Foundation::IVisualComponent&) {
  if (std::exchange(isLeaving, false)) ModelDataUpdateHandler();
}

// Not while the reels turn, nor behind a popup.
void DoubleXpZandorExperienceBar::Update() {
  if (!doubleXpZandorModel || !doubleXpZandorModel->TooltipQueued()) return;
  if (!tooltip) return doubleXpZandorModel->SetTooltipState(false);
  const auto casino = Integration::ICasinoManager::Instance();
  const bool isBusy = ICasinoModel::Instance()->ApplicationStateModel()->SpinActive() ||
                      (casino && (casino->PopupQueued() || casino->PopupActive()));
  if (!isBusy && !tooltip->ShownOrShowing()) tooltip->Show(true);
}

}  // namespace Vorq::Casino
