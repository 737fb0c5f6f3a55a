/*
 * Builds one hidden pattern wheel from a designed label and the rollup clip, then copies it for
 * each digit wanted. Ready must have returned true before MakeDigit or DigitWidth is used, as both
 * read the digitObject that it sets up. Separators are copied straight from the label.
 */
#include "DigitObjectTemplate.h"

#include "integration/bundles/IAssetBundleManager.h"

namespace Integration::ProgressiveInterface {

static const Registered<DigitObjectTemplate> registeredDigitObjectTemplate;

void DigitObjectTemplate::Describe(Fields& fields) {
  fields(NAMED(textTemplate, heightScaleOffset, separatorAlignment));
}

bool DigitObjectTemplate::Ready() {
  // The pattern is built once. Until bundle and clip are there, each call tries again.
  if (digitObject) return true;
  const auto bundles = IAssetBundleManager::Instance();
  const Ref<Bundle> bundle = bundles ? bundles->FetchAssetBundle("progressives") : nullptr;
  if (!textTemplate || !bundle) return false;
  if (const Ref<Clip> clip = bundle->Get<Clip>("ProgressiveRollup")) BuildObjectTemplates(clip);
  return bool(digitObject);
}

// The clip moves faces that are 50 high. These have another height, and keep their shape.
void DigitObjectTemplate::BuildObjectTemplates(Ref<Clip> rollupClip) {
  static constexpr float ASSUMED_DIGIT_HEIGHT = 50;
  const float stretch = textTemplate->Area().Size().y / ASSUMED_DIGIT_HEIGHT;
  SceneObject& wheel = Owner().AddChild("DigitObjectTemplate", false);
  wheel.EnsureRect();
  SceneObject& faces = wheel.AddChild("Faces");
  faces.EnsureRect();
  // A label 100 high gives a stretch of 2, so the clip's way of 50 covers 100. Each text is
  // divided by the same 2 below and keeps its shape. A heightScaleOffset of 2 would halve the
  // numerals.
  faces.localScale.y = stretch / heightScaleOffset;
  auto& digit = wheel.Add<OdoTextController>();
  digit.rollupClip = rollupClip;
  digit.faces = &faces;
  // The clip finds the faces by these names, and OdoTextController::Show fills the texts in this
  // order.
  for (const char* name : {"Digit0", "Digit1", "Digit2"}) {
    SceneObject& face = faces.AddChild(name);
    face.EnsureRect();
    SceneObject& text = textTemplate->Owner().Copy(face);
    text.SetActive(true);
    text.Rect()->SetAnchoredPosition({0, 0});
    text.localScale.y /= stretch;
    digit.textObjects.push_back(text.Get<Label>());
  }
  for (int numeral = 0; numeral < 10; ++numeral) {
    // All wheels take the width of the widest numeral, so the row does not shift as they turn.
    digit.maxParentWidth = std::max(digit.maxParentWidth, WidthOf(std::to_string(numeral)));
  }
  digitObject = &digit;
}

OdoTextController& DigitObjectTemplate::MakeDigit(SceneObject& root) const {
  SceneObject& wheel = digitObject->Owner().Copy(root);
  wheel.SetActive(true);
  return *wheel.Get<OdoTextController>();
}

Label& DigitObjectTemplate::MakeSeparator(SceneObject& root) const {
  SceneObject& separator = textTemplate->Owner().Copy(root);
  separator.SetActive(true);
  separator.Get<Label>()->alignment = separatorAlignment;
  return *separator.Get<Label>();
}

float DigitObjectTemplate::WidthOf(const std::string& text) const {
  // Measures on the shared template itself, so its text has to be put back afterwards.
  const std::string before = std::exchange(textTemplate->text, text);
  const float width = textTemplate->TextBounds().Size().x * textTemplate->Owner().localScale.x;
  textTemplate->text = before;
  return width;
}

}  // namespace Integration::ProgressiveInterface
