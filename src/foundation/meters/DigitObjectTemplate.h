#pragma once

#include "OdoTextController.h"

namespace Integration::ProgressiveInterface {

// What an OdoRollupMeter makes its wheels and separators of: one numeral as it was designed, and the clip by which all
// wheels turn.
class DigitObjectTemplate : public Component {
 public:
  void Describe(Fields& fields) override;

  // False until the clip is loaded.
  bool Ready();
  OdoTextController& MakeDigit(SceneObject& root) const;
  Label& MakeSeparator(SceneObject& root) const;
  float DigitWidth() const { return digitObject->maxParentWidth; }
  glm::vec3 TextScale() const { return textTemplate->Owner().localScale; }
  // How wide a text would be as a separator.
  float WidthOf(const std::string& text) const;

 private:
  void BuildObjectTemplates(Ref<Clip> rollupClip);

  Ref<Label> textTemplate;
  float heightScaleOffset = 1;  // makes the numerals so many times lower
  Label::Alignment separatorAlignment = Label::Alignment::Center;

  Ref<OdoTextController> digitObject;
};

}  // namespace Integration::ProgressiveInterface
