#pragma once

#include "SimpleTextField.h"
#include "SimpleTextFieldPro.h"
#include "TextFieldWrapper.h"

namespace Vorq::Casino {

// Writes to the text of that class on its own object. Where there is none it does nothing.
template <class Field>
class GlyphTextField : public Foundation::TextFieldWrapper {
 public:
  std::string GetText() override { return Find() ? textField->Text() : ""; }
  void SetText(const std::string& textValue) override {
    if (Find()) textField->SetText(textValue);
  }
  Color GetTextColor() override { return Find() ? textField->Color() : Color(); }
  void SetTextColor(Color color) override {
    if (Find()) textField->SetColor(color);
  }
  void PrecacheDynamicValue(const std::string& dynamicValue) override {
    if (Find()) textField->PrecacheDynamicValue(dynamicValue);
  }

 private:
  bool Find() {
    if (!textField) textField = Get<Field>();
    return bool(textField);
  }

  Ref<Field> textField;
};

class CasinoTextFieldPro final : public GlyphTextField<SimpleTextFieldPro> {};
class CasinoTextFieldUI final : public GlyphTextField<SimpleTextFieldUI> {};
class CasinoTextFieldSprite final : public GlyphTextField<SimpleTextFieldSprite> {};

// The same for a label, which needs no preparation.
class CasinoTextFieldTMP final : public Foundation::TextFieldWrapper {
 public:
  std::string GetText() override;
  void SetText(const std::string& textValue) override;
  Color GetTextColor() override;
  void SetTextColor(Color color) override;
  void PrecacheDynamicValue(const std::string&) override {}
};

}  // namespace Vorq::Casino
