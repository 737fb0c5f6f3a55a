/*
 * Leads the wheel popup from opening through the spin and the result screen to closing. For the
 * free turn the wheel's start is passed on as an event, the model's answer goes to the wheel and
 * the result screen, and the screen appears when the wheel stops. DailyBonusPowerUpPopup sells the
 * turn first and leaves the result in the model until the popup is fully shown. SetData has to
 * come before SetModel, which connects the handlers and shows the prizes.
 */
#include "DailyBonusPopup.h"

namespace Vorq::Casino {

using Foundation::ComponentState;

static const Registered<DailyBonusPopup> registeredDailyBonusPopup;
static const Registered<DailyBonusPowerUpPopup> registeredDailyBonusPowerUpPopup;

void DailyBonusPopup::Describe(Fields& fields) {
  PopupLayerComponent::Describe(fields);
  fields("OverlayContainer, ResultScreen, Wheel, WheelBackground", overlayContainer, resultScreen, wheel,
         wheelBackground);
}

void DailyBonusPopup::SetModel(const Ref<IDailyBonusModel>& model) {
  dailyBonusModel = model;
  model->DailyBonusCollectedEvent.AddUnique(this, &DailyBonusPopup::DailyBonusCollectedHandler);
  resultScreen->CollectBonusEvent.AddUnique(this, &DailyBonusPopup::ResultScreenCollectBonusHandler);
  resultScreen->FacebookConnectEvent.AddUnique(this, &DailyBonusPopup::FacebookConnectHandler);
  wheel->StartSpinEvent.AddUnique(this, &DailyBonusPopup::WheelStartSpinHandler);
  wheel->SpinCompleteEvent.AddUnique(this, &DailyBonusPopup::WheelSpinAnimationCompleteHandler);
  model->DataUpdateEvent.AddUnique(this, &DailyBonusPopup::ShowPrizes);
  ShowPrizes();
}

// Coming and going

void DailyBonusPopup::Show(bool autoHide) {
  if (ShownOrShowing()) return;
  visualState = ComponentState::Showing;
  Owner().SetActive(true);
  wheel->ComponentShowingEvent.AddUnique(this, &DailyBonusPopup::WheelShowingHandler);
  wheel->ComponentShownEvent.AddUnique(this, &DailyBonusPopup::WheelShownHandler);
  wheel->Show(autoHide);
}

// The shared way out for Hide and TransitionOut, which differ in how the wheel goes. The handlers
// are attached before anything starts to hide, so a part that is gone at once is still noticed.
void DailyBonusPopup::Leave(const std::function<void()>& hideWheel) {
  if (HiddenOrHiding()) return;
  visualState = ComponentState::Hiding;
  resultScreen->ComponentHiddenEvent.AddUnique(this, &DailyBonusPopup::ComponentHiddenHandler);
  wheel->ComponentHiddenEvent.AddUnique(this, &DailyBonusPopup::ComponentHiddenHandler);
  wheel->PreventAutoTrigger();
  if (resultScreen->ShownOrShowing()) {
    resultScreen->Hide();
  } else {
    resultScreen->SetActive(false);
  }
  AdjustComponentMusicVolume(0, 0.5f);
  ComponentHiding();
  hideWheel();
}

// What is behind the wheel goes along with it.
void DailyBonusPopup::Hide() {
  Leave([this] {
    const auto stage = wheelBackground ? wheelBackground->Get<Animator>() : nullptr;
    if (stage) stage->Play(hideAnimation);
    wheel->Hide();
  });
}

void DailyBonusPopup::ComponentHiddenHandler(Foundation::IVisualComponent&) {
  // The wheel and the result screen may finish in either order; the one that finishes last ends
  // the popup.
  const bool areHidden =
      wheel->VisualState() == ComponentState::Hidden && resultScreen->VisualState() == ComponentState::Hidden;
  if (areHidden && visualState == ComponentState::Hiding) ComponentHidden();
}

Ref<SceneObject> DailyBonusPopup::BackgroundFor(const IEventData& next) const {
  return next.Type() == ServerCommands::TriggerDailyBonusPurchase ? wheelBackground : nullptr;
}

// The spin

void DailyBonusPopup::SetResultData(const DailyBonusResultData& result) {
  // Copied before the model is cleared, so the argument may even refer to the model's own result.
  // Clearing keeps the next popup from playing the same win again.
  const DailyBonusResultData taken = result;
  dailyBonusModel->ClearDailyBonusResultData();
  resultScreen->SetDailyBonusResult(taken);
  wheel->SetDailyBonusResult(taken);
}

void DailyBonusPopup::WheelSpinAnimationCompleteHandler() {
  // The controller lets coins fly on closing when this is set, so a popup closed before the wheel
  // stops brings none.
  bonusCollected = true;
  resultScreen->Show();
}

void DailyBonusPopup::ResultScreenCollectBonusHandler() {
  const auto next = ICasinoModel::Instance()->EventQueueModel()->GetNextQueuedEvent(false);
  // With a paid offer next in the queue and a background to share, the wheel alone makes way. In
  // other cases the background leaves too.
  if (next && BackgroundFor(*next)) {
    TransitionOut();
  } else {
    Hide();
  }
}

void DailyBonusPopup::FacebookConnectHandler() {
  // Raised before hiding, so the login is queued by the time the popup goes.
  FacebookConnectEvent();
  Hide();
}

// For money

void DailyBonusPowerUpPopup::OnCreated() {
  DailyBonusPopup::OnCreated();
  if (PowerUpWheel()) PowerUpWheel()->DismissEvent.Add(this, &DailyBonusPowerUpPopup::DismissWheelHandler);
}

void DailyBonusPowerUpPopup::ShowOffer(const Counted<IEventData>& eventData) {
  const auto offer = eventData.As<TriggerDailyBonusPowerUpEvent>();
  if (!offer || !PowerUpWheel()) return;
  wheel->SetWheelValues(offer->WheelValues);
  PowerUpWheel()->SetData(*offer);
  // Zero means that the offer's time has not begun.
  if (offer->ExpiryTime) PowerUpWheel()->StartCountdown(offer->ExpiryTime);
}

void DailyBonusPowerUpPopup::SetData(const Counted<IEventData>& eventData) {
  const auto offer = eventData.As<TriggerDailyBonusPowerUpEvent>();
  if (!offer) return;
  isForCountdown = offer->IsForCountdown;
  ShowOffer(eventData);
}

Counted<IEventData> DailyBonusPowerUpPopup::Offer() const {
  return isForCountdown ? dailyBonusModel->DailyBonusCountdownOfferPopupData()
                        : dailyBonusModel->DailyBonusPowerUpPopupData();
}

// The time of the offer runs from now on.
void DailyBonusPowerUpPopup::SetModel(const Ref<IDailyBonusModel>& model) {
  // Comes first because it writes the end into the offer, which ShowPrizes then reads from inside
  // the base method to start the clock on the wheel.
  model->StartDailyBonusPowerUpCountdown();
  DailyBonusPopup::SetModel(model);
}

void DailyBonusPowerUpPopup::WheelShownHandler(Foundation::IVisualComponent& view) {
  DailyBonusPopup::WheelShownHandler(view);
  SpinWhenPaid();
}

// A wheel that is on its way in turns when it is there. Whoever is on his way out sees it the next time.
void DailyBonusPowerUpPopup::SpinWhenPaid() {
  const auto result = dailyBonusModel->ResultData();
  // Called when the wheel arrives, when a dialog closes and when the result comes in. Whichever
  // call first finds all three conditions met starts the spin, and SetResultData clears the
  // result, so later calls do nothing.
  if (visualState != ComponentState::Shown || !result || result->Type != DailyBonusType::PowerUp) return;
  KeepPrizes();
  // Puts back the prizes the player has paid for, since a newer offer may have replaced them on
  // the wheel meanwhile.
  ShowOffer(sold);
  wheel->StartSpinAnimation();
  SetResultData(*result);
}

void DailyBonusPowerUpPopup::DismissWheelHandler() {
  resultScreen->SetActive(false);
  Hide();
  PowerUpWheel()->Dismiss();
}

}  // namespace Vorq::Casino
