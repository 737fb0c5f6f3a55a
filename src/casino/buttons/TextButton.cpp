#include "TextButton.h"

namespace Vorq::Casino {

static const Registered<TextButton> registeredTextButton;

void TextButton::Describe(Fields& fields) {
  fields("AudioDown, AudioOver, ButtonText", audioDown.clip, audioOver.clip, buttonText);
}

bool TextButton::Find() {
  if (!buttonText) buttonText = Get<Label>();
  return bool(buttonText);
}

void TextButton::OnEnabled() {
  audioDown.Load();
  audioOver.Load();
}

void TextButton::OnDisabled() {
  audioDown.Unload();
  audioOver.Unload();
  hoveredState = false;
}

void TextButton::OnPointerDown(const PointerEvent&) {
  if (enabledState) ClickEvent(*this);
}

void TextButton::OnPointerClick(const PointerEvent&) {
  audioDown.Play();
  if (const auto analytic = ClickAnalytic()) analytic->Send();
}

void TextButton::OnPointerEnter(const PointerEvent&) {
  hoveredState = true;
  if (enabledState) audioOver.Play();
}

}  // namespace Vorq::Casino
