#pragma once

#include "engine/Engine.h"
#include "engine/text/Label.h"

namespace Games::Shared {

// Fills values into the text that its label was authored with: "{0} free games".
class ParameterizedTextArea : public Component {
 public:
  template <class... T>
  void SetText(const T&... textValues) {
    if (Label* label = Get<Label>()) {
      if (!originalText) originalText = label->text;
      label->text = Format(*originalText, textValues...);
    }
  }

 private:
  std::optional<std::string> originalText;
};

}  // namespace Games::Shared
