#pragma once

#include "foundation/texts/TextFieldWrapper.h"

namespace Vorq::Casino {

// Shows an authored text with a value in place of "%DT%". Nothing happens where there is no field for it.
inline void Write(const Ref<Foundation::TextFieldWrapper>& field, const std::string& text, const std::string& value) {
  if (field) field->SetText(ReplaceAll(text, "%DT%", value));
}

}  // namespace Vorq::Casino
