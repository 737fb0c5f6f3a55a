/*
 * Fills a row with copied wheels and separators, and in short form with a word behind them.
 * ReadWheels turns the amount into numerals, PlaceWheels matches the objects to the places worked
 * out for them, and ShowWheels then turns each wheel to its numeral. Without abbreviation, reading
 * and separators are left to RollingMeter.
 */
#include "OdoRollupMeter.h"

namespace Integration::ProgressiveInterface {

static const Registered<OdoRollupMeter> registeredOdoRollupMeter;

void OdoRollupMeter::Describe(Fields& fields) {
  RollingMeter::Describe(fields);
  fields(NAMED(root, digitObjectTemplate, digitsToAbbreviate, usingAbbreviation, abbreviatedText));
}

void OdoRollupMeter::OnCreated() {
  if (!digitObjectTemplate) digitObjectTemplate = Get<DigitObjectTemplate>();
  if (!abbreviatedText) return;
  SceneObject& word = abbreviatedText->Owner();
  word.SetActive(usingAbbreviation);
  // Kept because PlaceWheels overwrites the word's scale.
  abbreviationScale = word.localScale;
  RectTransform& rect = word.EnsureRect();
  // Read before the anchors move and set again after, as the size of a stretched rect depends on
  // them. PlaceWheels counts from the centre.
  const glm::vec2 size = rect.Size();
  rect.SetAnchors(glm::vec2(0.5f), glm::vec2(0.5f));
  rect.SetPivot(glm::vec2(0.5f));
  rect.SetSize(size);
  abbreviatedText->alignment = Label::Alignment::Center;
}

void OdoRollupMeter::ReadWheels() {
  if (!usingAbbreviation) return RollingMeter::ReadWheels();
  const auto number =
      NumberAbbreviationUtility::GetAbbreviatedNumberWithSeperation(amount, digitsToAbbreviate, false, "0.#");
  const std::string text = FormatNumber(number.value);
  const size_t point = std::min(text.find('.'), text.size());
  // 12.3 and 123 both have three wheels, but only the first has a point, so a moved point must
  // also have the row arranged anew.
  if (std::exchange(pointAfter, point) != point) arrangedWheels = 0;
  wheels.clear();
  for (const char letter : text) {
    if (letter != '.') wheels.push_back({letter - '0', 0});
  }
  if (!abbreviatedText) return;
  const std::string word = " " + number.modifier;
  if (std::exchange(abbreviatedText->text, word) != word) arrangedWheels = 0;
}

bool OdoRollupMeter::HasSeparatorAfter(size_t wheel) const {
  if (!usingAbbreviation) return RollingMeter::HasSeparatorAfter(wheel);
  // For 12.3 pointAfter is 2, so the point follows wheel 1. Without a point it equals the number
  // of wheels, and the second test rules it out.
  return wheel + 1 == pointAfter && pointAfter < wheels.size();
}

float OdoRollupMeter::SuffixWidth() const {
  // Measured with the designed scale; the current one is already narrowed by PlaceWheels.
  return usingAbbreviation && abbreviatedText ? abbreviatedText->TextBounds().Size().x * abbreviationScale.x : 0;
}

// Brings a row of objects to as many as there are places, at its left end.
template <class T, class Make>
static void Fill(std::vector<Ref<T>>& objects, size_t count, const Make& make) {
  while (objects.size() < count) objects.insert(objects.begin(), &make());
  // Wheels come and go at the left, so from 1000 to 999 the three on the right stay.
  while (objects.size() > count) {
    objects.front()->Owner().SetActive(false);  // it would still be drawn beside the new ones
    objects.front()->Owner().Destroy();
    objects.erase(objects.begin());
  }
}

// A narrow row becomes lower only when its wheels are half as wide as they were designed.
void OdoRollupMeter::PlaceWheels() {
  // At 0.8 the row keeps its full height; at 0.4 it is 0.8 high.
  const glm::vec3 scale(currentScale, std::min(2 * currentScale, 1.0f), 1);
  const auto place = [&](SceneObject& object, float left, float width, glm::vec3 designed) {
    // The places are left edges, while the widths are still unscaled; the position set is the
    // middle. Starting from the designed scale keeps repeated calls from adding up.
    object.Rect()->SetAnchoredPosition({left + width * currentScale / 2, 0});
    object.localScale = designed * scale;
  };
  const DigitObjectTemplate& made = *digitObjectTemplate;
  Fill(
      digitTextObjects, wheelPlaces.size(), [&]() -> auto& { return made.MakeDigit(*root); });
  for (size_t i = 0; i < wheelPlaces.size(); ++i)
    place(digitTextObjects[i]->Owner(), wheelPlaces[i], WheelWidth(), glm::vec3(1));
  Fill(
      separatorObjects, separatorPlaces.size(), [&]() -> auto& { return made.MakeSeparator(*root); });
  for (size_t i = 0; i < separatorPlaces.size(); ++i) {
    separatorObjects[i]->text = Separator();
    place(separatorObjects[i]->Owner(), separatorPlaces[i], SeparatorWidth(), made.TextScale());
  }
  if (usingAbbreviation && abbreviatedText) {
    place(abbreviatedText->Owner(), suffixPlace, SuffixWidth(), abbreviationScale);
  }
}

void OdoRollupMeter::ShowWheels() {
  // Needs PlaceWheels to have made an object for each wheel.
  for (size_t i = 0; i < wheels.size(); ++i) digitTextObjects[i]->Show(wheels[i].numeral, wheels[i].turned);
}

}  // namespace Integration::ProgressiveInterface
