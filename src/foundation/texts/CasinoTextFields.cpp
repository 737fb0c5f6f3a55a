/*
 * Registers four text field wrappers and implements the one for labels, which looks its label up
 * at every call; without one, reading gives an empty text or a default colour, and writing does
 * nothing.
 */
#include "CasinoTextFields.h"

namespace Vorq::Casino {

static const Registered<CasinoTextFieldPro> registeredCasinoTextFieldPro;
static const Registered<CasinoTextFieldUI> registeredCasinoTextFieldUI;
static const Registered<CasinoTextFieldSprite> registeredCasinoTextFieldSprite;
static const Registered<CasinoTextFieldTMP> registeredCasinoTextFieldTMP;

std::string CasinoTextFieldTMP::GetText() {
  const auto label = Get<Label>();
  return label ? label->text : "";
}

void CasinoTextFieldTMP::SetText(const std::string& textValue) {
  if (const auto label = Get<Label>()) label->text = textValue;
}

Color CasinoTextFieldTMP::GetTextColor() {
  const auto label = Get<Label>();
  return label ? label->color : Color();
}

void CasinoTextFieldTMP::SetTextColor(Color color) {
  if (const auto label = Get<Label>()) label->color = color;
}

}  // namespace Vorq::Casino
