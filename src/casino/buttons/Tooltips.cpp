#include "Tooltips.h"

namespace Vorq::Casino {

static const Registered<ButtonTriggeredTooltip> registeredButtonTriggeredTooltip;
static const Registered<CoinAmountTooltip> registeredCoinAmountTooltip;
static const Registered<UserPromptTooltip> registeredUserPromptTooltip;

void ButtonTriggeredTooltip::Describe(Fields& fields) { fields(NAMED(button, tooltip)); }

void ButtonTriggeredTooltip::OnCreated() {
  if (button) button->ClickEvent.Add(this, &ButtonTriggeredTooltip::ClickHandler);
}

void ButtonTriggeredTooltip::OnDisabled() {
  if (tooltip) tooltip->SetActive(false);
}

void ButtonTriggeredTooltip::Show() {
  if (!tooltip) return;
  if (tooltip->HiddenOrHiding()) {
    tooltip->Show();
  } else {
    tooltip->Owner().SetActive(true);
  }
}

void ButtonTriggeredTooltip::Hide() {
  if (!tooltip) return;
  if (Running()) {
    tooltip->Hide();
  } else {
    tooltip->SetActive(false);
  }
}

void ButtonTriggeredTooltip::Enable() {
  if (button) button->Enable();
}

void ButtonTriggeredTooltip::Disable() {
  if (button) button->Disable();
}

void CoinAmountTooltip::Describe(Fields& fields) {
  ButtonTriggeredTooltip::Describe(fields);
  fields(NAMED(coinAmountText));
}

void UserPromptTooltip::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(closeOnClickOutside, acceptButton, confirmCheckbox));
}

void UserPromptTooltip::OnCreated() {
  if (acceptButton) acceptButton->ClickEvent.Add(this, &UserPromptTooltip::AcceptClickHandler);
  for (Checkbox* const box : Owner().AllBelow<Checkbox>(true)) {
    box->ChangeCheckboxState.Add(this, &UserPromptTooltip::CheckboxHandler);
  }
  AnimatedComponent::OnCreated();
}

}  // namespace Vorq::Casino
