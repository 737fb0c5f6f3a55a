#include "PopupComponent.h"

#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "engine/input/Input.h"
#include "network/analytics/CloseAnalytic.h"

namespace Vorq::Casino {

using UIExitCondition = Integration::AnalyticsManager::UIExitCondition;

static const Registered<PopupComponent> registeredPopupComponent;

void PopupComponent::Describe(Fields& fields) {
  PopupLayerComponent::Describe(fields);
  fields("CloseButton", closeButton);
  fields("CloseButtonAnimator", closeButtonAnimator);
  fields("CloseButtonShowDelay", closeButtonShowDelay);
  fields(NAMED(overlayContainer, watchAdContainer, watchAdButton, watchAdText, watchAdType));
  fields(NAMED(watchAdUnavailableContainer));
}

void PopupComponent::OnCreated() {
  if (watchAdButton) watchAdButton->ClickEvent.Add(this, &PopupComponent::WatchAdClickHandler);
  PopupLayerComponent::OnCreated();
}

void PopupComponent::OnDestroyed() {
  reveal.Stop();
  PopupLayerComponent::OnDestroyed();
}

void PopupComponent::Show(bool autoHide) {
  PopupLayerComponent::Show(autoHide);
  if (!closeButtonAnimator) closeButtonShown = true;
  if (closeButtonShown) return;
  reveal.Stop();
  reveal = StartRoutine(RevealCloseButton());
}

Routine PopupComponent::RevealCloseButton() {
  if (closeButton) closeButton->Disable();
  co_await Seconds(closeButtonShowDelay);
  closeButtonAnimator->Play("Show");
  closeButtonShown = true;
  if (closeButton) closeButton->Enable();
}

void PopupComponent::Update() {
  PopupLayerComponent::Update();
  if (closeButtonShown || !closeButtonAnimator || !Input::Released()) return;
  reveal.Stop();
  reveal = StartRoutine(RevealCloseButton());
}

void PopupComponent::ComponentShown() {
  PopupLayerComponent::ComponentShown();
  if (closeButton) closeButton->ClickEvent.AddUnique(this, &PopupComponent::CloseClickHandler);
}

void PopupComponent::Hide() {
  const auto analytic = Get<Integration::CloseAnalytic>();
  if (analytic && !analytic->parameters.ExitCondition) analytic->parameters.ExitCondition = UIExitCondition::Auto;
  if (closeButton) closeButton->ClickEvent.Remove(this, &PopupComponent::CloseClickHandler);
  PopupLayerComponent::Hide();
}

void PopupComponent::ShowWatchAd(bool show) {
  const auto adverts = IIntegratedAdsProxy::Instance();
  if (!adverts) return;
  const bool isAvailable = show && adverts->CheckAvailability(watchAdType);
  if (isAvailable && watchAdText) watchAdText->SetText(adverts->GetAdRewardAmount(watchAdType));
  if (watchAdContainer) {
    watchAdContainer->SetActive(isAvailable);
  } else if (watchAdButton) {
    watchAdButton->SetActive(isAvailable);
  }
  if (watchAdUnavailableContainer) watchAdUnavailableContainer->SetActive(!isAvailable);
  adverts->AdAvailabilityChanged.Remove(this, &PopupComponent::AdAvailabilityChangedHandler);
  if (isAvailable) adverts->AdAvailabilityChanged.Add(this, &PopupComponent::AdAvailabilityChangedHandler);
}

void PopupComponent::HandleBackKey() {
  if (VisualState() == Foundation::ComponentState::Shown) ClickByBackKey(closeButton);
}

void PopupComponent::CloseClickHandler(Foundation::IAnalyticButton&) {
  DispatchCloseClickEvent();
  Hide();
}

void PopupComponent::DispatchCloseClickEvent() {
  if (const auto analytic = Get<Integration::CloseAnalytic>()) {
    analytic->parameters.ExitCondition = UIExitCondition::CloseButton;
  }
  CloseClickEvent();
}

}  // namespace Vorq::Casino
