#include "PopupCTAComponent.h"

#include "platform/Log.h"

namespace Vorq::Casino {

static const Registered<PopupCTAComponent> registeredPopupCTAComponent;

void PopupCTAComponent::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(CTAButton));
  fields("TextKeys, TextValues, TextContainers", textKeys, textValues, textContainers);
  fields("TallyMeter, AnimateBalance, DisableTallyOnShow", tallyMeter, animateBalance, disableTallyOnShow);
  fields("CountdownClock, CloseOnExpiration, ImageContainer", countdownClock, closeOnExpiration, imageContainer);
  fields("TextInputField, ErrorMessageDialog, ScreenDim", textInputField, errorMessageDialog, screenDim);
}

void PopupCTAComponent::OnCreated() {
  if (errorMessageDialog) {
    errorMessageDialog->ComponentHidingEvent.Add(this, &PopupCTAComponent::ErrorMessageDialogHidingHandler);
  }
  if (countdownClock) countdownClock->TimeExpiredEvent.Add(this, &PopupCTAComponent::CountdownExpiredHandler);
  PopupComponent::OnCreated();
}

void PopupCTAComponent::OnEnabled() {
  PopupComponent::OnEnabled();
  if (!CTAButton) return;
  CTAButton->Enable();
  CTAButton->ClickEvent.AddUnique(this, &PopupCTAComponent::CTAClickHandler);
}

void PopupCTAComponent::OnDisabled() {
  PopupComponent::OnDisabled();
  if (!CTAButton) return;
  CTAButton->Disable();
  CTAButton->ClickEvent.Remove(this, &PopupCTAComponent::CTAClickHandler);
}

void PopupCTAComponent::CTAClickHandler(Foundation::IAnalyticButton&) { DispatchCTAClickEvent(); }

void PopupCTAComponent::DispatchCTAClickEvent() {
  SetExitCondition(Integration::AnalyticsManager::UIExitCondition::CTA);
  CTAClickEvent(*this);
}

void PopupCTAComponent::Show(bool autoHide) {
  PopupComponent::Show(autoHide);
  if (!disableTallyOnShow) PlayCoinBalanceAnimation();
}

void PopupCTAComponent::SetActive(bool active) {
  PopupComponent::SetActive(active);
  if (tallyMeter) tallyMeter->SetBalance(coinAwardAmount, false, false);
}

void PopupCTAComponent::PlayCoinBalanceAnimation() {
  if (!tallyMeter) return;
  tallyMeter->SetBalance(0, false, false);
  tallyMeter->SetBalance(coinAwardAmount, animateBalance, animateBalance);
}

const PopupCTAComponent::TextStruct* PopupCTAComponent::FindText(const std::string& id) {
  if (texts.empty()) {
    const size_t count = std::min({textKeys.size(), textValues.size(), textContainers.size()});
    for (size_t i = 0; i < count; ++i) texts[textKeys[i]] = {textContainers[i], textValues[i]};
  }
  const auto found = texts.find(id);
  return found == texts.end() ? nullptr : &found->second;
}

void PopupCTAComponent::SetText(const std::string& id, const std::string& value, bool required) {
  const TextStruct* const text = FindText(id);
  if (text && text->Text) return text->Text->SetText(value);
  if (required) Platform::Log::Write(Platform::LogLevel::Log, "Unable to SetText(" + id + ", " + value + ")");
}

void PopupCTAComponent::SetText(const std::string& id, const std::string& placeholderString, const std::string& value,
                                bool initialize) {
  const TextStruct* const text = FindText(id);
  if (text && text->Text) text->Text->SetText(placeholderString, value, initialize);
}

void PopupCTAComponent::ShowText(const std::string& id, bool show) {
  const TextStruct* const text = FindText(id);
  if (text && text->Container) text->Container->SetActive(show);
}

void PopupCTAComponent::SetExpirationTime(std::int64_t timestamp) {
  if (!countdownClock) return;
  countdownClock->SetExpirationTime(timestamp);
  countdownClock->StartCountdown();
}

void PopupCTAComponent::CountdownExpiredHandler() {
  CountdownExpiredEvent();
  if (closeOnExpiration) Hide();
}

void PopupCTAComponent::SetFocusToInput() {
  if (textInputField) textInputField->Focus();
}

void PopupCTAComponent::ShowErrorMessageDialog() {
  if (errorMessageDialog) errorMessageDialog->Show();
  if (screenDim && screenDim->HiddenOrHiding()) screenDim->Show();
}

void PopupCTAComponent::ErrorMessageDialogHidingHandler(Foundation::IVisualComponent&) {
  if (screenDim && screenDim->ShownOrShowing()) screenDim->Hide();
}

}  // namespace Vorq::Casino
