#pragma once

#include "engine/Engine.h"

namespace Foundation {

// The text of a counter, clock or caption, whatever draws it: a font, or a picture for each letter.
class TextFieldWrapper : public Component {
 public:
  virtual std::string GetText() = 0;
  virtual void SetText(const std::string& textValue) = 0;
  virtual Color GetTextColor() = 0;
  virtual void SetTextColor(Color color) = 0;
  // Makes ready what a value like this one needs, so that it can be shown later without a delay.
  virtual void PrecacheDynamicValue(const std::string& dynamicValue) = 0;
};

}  // namespace Foundation
