/*
 * Builds a line of text from letter objects that a pool provides. SetText gives the old letters
 * back, fetches and measures the new ones, scales the owner, and only then places the letters from
 * left to right, because the alignment needs the full width. Subclasses decide how a letter is
 * measured and placed, for a canvas or for sprites. The pool is set up once, on first use, so a
 * text may be set before OnCreated.
 */
#include "SimpleTextField.h"

#include "engine/text/Characters.h"
#include "platform/Log.h"

namespace Vorq::Casino {

static const Registered<SimpleTextFieldUI> registeredSimpleTextFieldUI;
static const Registered<SimpleTextFieldSprite> registeredSimpleTextFieldSprite;

void SimpleTextField::Describe(Fields& fields) {
  fields("Glyphs, Definitions, Text, TextColor, TextAlign, TextKerning, MaxWidth, MaxHeight, CacheOn", glyphs,
         definitions, text, textColor, textAlign, textKerning, maxWidth, maxHeight, cacheOn);
}

void SimpleTextField::OnCreated() {
  if (letters.empty()) SetText(text);
}

void SimpleTextField::Init() {
  if (std::exchange(initialized, true)) return;
  pool.IsCacheOn = cacheOn;
  pool.Init(Owner(), glyphs, definitions);
  SetColor(textColor);
}

static std::string ToText(char32_t character) {
  std::string text;
  AppendCharacter(text, character);
  return text;
}

void SimpleTextField::SetText(const std::string& value) {
  Init();
  // This comes before the check for an empty text, so that clearing the text gives the letters
  // back too.
  pool.ReturnChars();
  letters.clear();
  text = value;
  if (text.empty()) return;

  // Four plain letters have three gaps: a kerning of 2 adds 6. An empty text has returned above,
  // as it would count one gap too few.
  glm::vec2 size(textKerning * static_cast<float>(Utf16Length(text) - 1), 0);
  for (const char32_t character : AllCharacters(text)) {
    SceneObject* letter = pool.FetchChar(character);
    if (!letter && cacheOn) Platform::Log::Error("Character not found " + ToText(character));
    if (!letter) continue;
    if (shownColor) Tint(letter, *shownColor);
    letters.push_back(letter);
    size = {size.x + SizeOf(*letter).x, std::max(size.y, SizeOf(*letter).y)};
  }
  Scale(size);
  float left = textAlign == Alignment::LEFT ? 0 : textAlign == Alignment::RIGHT ? -size.x : -size.x / 2;
  for (const Ref<SceneObject>& letter : letters) {
    Place(*letter, left);
    left += SizeOf(*letter).x + textKerning;
  }
}

void SimpleTextField::SetColor(Engine::Color value) {
  textColor = value;
  // Before any tint, the default colour counts as already shown and the letters stay untouched.
  // After another colour it differs, and is applied like the rest.
  if (value == shownColor.value_or(Engine::Color())) return;
  shownColor = value;
  for (const Ref<SceneObject>& letter : letters) Tint(letter, value);
}

void SimpleTextField::PrecacheDynamicValue(const std::string& value) {
  Init();
  if (cacheOn) pool.AddDigits(CountDigits(value));
}

void SimpleTextField::Scale(glm::vec2 size) {
  float scale = std::numeric_limits<float>::infinity();
  if (maxWidth > 0) scale = std::min(scale, maxWidth / size.x);
  if (maxHeight > 0) scale = std::min(scale, maxHeight / size.y);
  if (std::isfinite(scale)) Owner().localScale = glm::vec3(scale);
}

void SimpleTextFieldUI::Describe(Fields& fields) {
  SimpleTextField::Describe(fields);
  fields("ForceScale", forceScale);
}

glm::vec2 SimpleTextFieldUI::SizeOf(SceneObject& letter) const { return letter.EnsureRect().Size(); }

void SimpleTextFieldUI::Place(SceneObject& letter, float left) const {
  const RectTransform& rect = *letter.Rect();
  // The anchored position is that of the pivot: a letter 40 wide with its pivot at 0.5 goes to 30
  // when its left edge belongs at 10.
  letter.Rect()->SetAnchoredPosition({left + rect.Pivot().x * rect.Size().x, 0});
}

void SimpleTextFieldUI::Scale(glm::vec2 size) {
  if (forceScale != 0) {
    Owner().localScale = glm::vec3(forceScale);
  } else {
    SimpleTextField::Scale({size.x + 1, std::max(size.y, 1.0f)});  // with a little to spare
  }
}

glm::vec2 SimpleTextFieldSprite::SizeOf(SceneObject& letter) const {
  const auto picture = letter.Get<SpriteRenderer>();
  return picture ? picture->Bounds().Size() : glm::vec2(0);
}

void SimpleTextFieldSprite::Place(SceneObject& letter, float left) const {
  const auto picture = letter.Get<SpriteRenderer>();
  // Subtracting the bounds' minimum puts the picture's left edge at left, wherever its origin
  // lies: a minimum of -5 moves it from 10 to 15.
  letter.localPosition = {picture ? left - picture->Bounds().min.x : left, 0, 0};
}

}  // namespace Vorq::Casino
