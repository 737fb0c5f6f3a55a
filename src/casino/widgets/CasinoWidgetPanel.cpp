/*
 * Holds what the large panels of the features share: passing on taps, dimming, and the small bingo
 * counter. Taps on the panel and on its hide button go out as events and change nothing here; the
 * listener decides what opens or closes. Both are held back while enabledState is false.
 */
#include "CasinoWidgetPanel.h"

namespace Vorq::Casino {

static const Registered<CasinoWidgetPanel> registeredCasinoWidgetPanel;

void CasinoWidgetPanel::Describe(Fields& fields) {
  ReversableAnimatedComponent::Describe(fields);
  fields(NAMED(widgetType));
  fields("DimmingOverlay, HideButton, Tooltip", dimmingOverlay, hideButton, tooltip);
  fields(NAMED(bingoWidgetAnimator, bingoWidgetTransform, bingoWidgetBallCountText));
}

void CasinoWidgetPanel::OnCreated() {
  ReversableAnimatedComponent::OnCreated();
  if (hideButton) hideButton->ClickEvent.Add(this, &CasinoWidgetPanel::HideButtonClickHandler);
}

void CasinoWidgetPanel::OnDisabled() {
  ReversableAnimatedComponent::OnDisabled();
  // Otherwise a panel switched off under the open menu would still be dark when it is next
  // switched on.
  HideDimmingOverlay();
  if (tooltip) tooltip->SetActive(false);
}

void CasinoWidgetPanel::OnDestroyed() {
  ClearModelReference();
  ReversableAnimatedComponent::OnDestroyed();
}

void CasinoWidgetPanel::Enable() {
  enabledState = true;
  if (hideButton) hideButton->Enable();
}

void CasinoWidgetPanel::Disable() {
  enabledState = false;
  if (hideButton) hideButton->Disable();
}

void CasinoWidgetPanel::Show(bool autoHide) {
  ReversableAnimatedComponent::Show(autoHide);
  // The counter starts out of sight at each showing, until ShowBingoBallCountWidget brings it in.
  if (bingoWidgetAnimator) bingoWidgetAnimator->SetActive(false);
}

void CasinoWidgetPanel::OnPointerClick(const PointerEvent&) {
  if (enabledState) WidgetClickEvent(*this);
}

void CasinoWidgetPanel::HideButtonClickHandler(Foundation::IAnalyticButton&) {
  if (enabledState) HideButtonClickEvent(*this);
}

void CasinoWidgetPanel::ShowDimming(bool show) {
  if (dimmingOverlay) dimmingOverlay->SetActive(show);
}

void CasinoWidgetPanel::ShowBingoBallCountWidget() {
  if (bingoWidgetAnimator) bingoWidgetAnimator->Show();
}

void CasinoWidgetPanel::SetBingoBallCount(int count, bool hideAfterIncrement) {
  // The number is written before the hiding starts, so the new count is seen while the counter
  // goes.
  if (bingoWidgetBallCountText) bingoWidgetBallCountText->SetText(std::to_string(count));
  if (hideAfterIncrement && bingoWidgetAnimator) bingoWidgetAnimator->Hide();
}

}  // namespace Vorq::Casino
