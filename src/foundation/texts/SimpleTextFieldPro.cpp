/*
 * Lays out a text as lines of letter pictures taken from a pool. SetText hands the old letters
 * back, Parse cuts the text into words and fetches a picture for each character, and Arrange
 * breaks the words into lines, picks a size and passes each line to Place. The words are kept
 * between calls, so a new rectangle only needs Arrange and a new colour only a tint. Lines point
 * into the words and must not outlive the next Parse.
 */
#include "SimpleTextFieldPro.h"

#include "engine/text/Characters.h"

namespace Vorq::Casino {

static const Registered<SimpleTextFieldPro> registeredSimpleTextFieldPro;

void SimpleTextFieldPro::Describe(Fields& fields) {
  fields("Glyphs, Definitions, PreviewText, TextColor, Kerning, TextScale, MinimumFontSize, MaximumFontSize", glyphs,
         definitions, previewText, textColor, kerning, textScale, minimumFontSize, maximumFontSize);
  fields("OverrideMaxSize, OverrideMaxWidth, OverrideMaxHeight, OverrideMaxCharacters", overrideMaxSize,
         overrideMaxWidth, overrideMaxHeight, overrideMaxCharacters);
  fields("AutoSize, TextSize, Multiline, LineHeight, Padding, HorizontalAlignment, VerticalAlignment, TextCache",
         autoSize, textSize, multiline, lineHeight, padding, horizontalAlignment, verticalAlignment, textCache);
}

void SimpleTextFieldPro::OnEnabled() {
  if (!initialized) SetText(previewText);
}

void SimpleTextFieldPro::Init() {
  if (std::exchange(initialized, true)) return;
  Owner().EnsureRect();
  pool.IsCacheOn = textCache == TextCache::Cache;
  pool.Init(Owner(), glyphs, definitions);
  for (const Ref<SceneObject>& definition : definitions) {
    if (definition) tallest = std::max(tallest, definition->EnsureRect().Size().y);
  }
  // The author may have left letters here to see how they look.
  for (const auto& child : Owner().Children()) {
    // The templates may be children themselves and are still to be copied from. The pool has made
    // no copies yet, so none of its letters is caught here.
    if (std::find(definitions.begin(), definitions.end(), Ref<SceneObject>(child)) != definitions.end()) continue;
    child->SetActive(false);
    child->Destroy();
  }
}

void SimpleTextFieldPro::SetText(const std::string& value) {
  Init();
  if (text != value) {
    text = value;
    // Letters go back before Parse fetches new ones, so that they can be used again and the new
    // ones are not taken back with them.
    pool.ReturnChars();
    Parse();
    if (pool.IsCacheOn && !precacheSet) pool.AddDigits(CountDigits(text));
  }
  Arrange();
}

void SimpleTextFieldPro::SetColor(Engine::Color value) {
  textColor = value;
  // Compared with the colour last shown, not with textColor, because OnAnimated passes textColor
  // itself.
  if (shownColor == value) return;
  shownColor = value;
  for (const Word& word : words) {
    for (const Letter& letter : word.letters) Tint(letter.picture, value);
  }
}

void SimpleTextFieldPro::PrecacheDynamicValue(const std::string& value) {
  Init();
  precacheSet = pool.IsCacheOn = true;
  pool.AddDigits(CountDigits(value));
}

void SimpleTextFieldPro::Parse() {
  words.clear();
  tagColor.reset();
  shownColor = textColor;
  Word word;
  const auto finish = [&] {
    // A word without letters is not stored and keeps its breaksBefore, so several breaks in a row
    // add up on the next word.
    if (!word.letters.empty()) words.push_back(std::exchange(word, {}));
  };
  std::string_view rest = text;
  while (!rest.empty()) {
    const size_t tagEnd = rest[0] == '<' ? rest.find('>') : rest.npos;
    const bool isWrittenBreak = multiline && rest.starts_with("\\n");
    if (tagEnd != rest.npos) {
      ParseTag(rest.substr(0, tagEnd));
      rest.remove_prefix(tagEnd + 1);
    } else if (rest[0] == '\n' || isWrittenBreak) {
      rest.remove_prefix(isWrittenBreak ? 2 : 1);
      // In a single line a break vanishes without ending the word: a break between A and B gives
      // AB.
      if (!multiline) continue;
      finish();
      ++word.breaksBefore;
    } else if (rest[0] == ' ') {
      rest.remove_prefix(1);
      finish();
      AddLetter(word, U' ');
      word.isSpace = !word.letters.empty();
      finish();
    } else {
      AddLetter(word, TakeCharacter(rest));
    }
  }
  finish();
}

void SimpleTextFieldPro::ParseTag(std::string_view tag) {
  if (tag == "</color") tagColor.reset();
  if (!tag.starts_with("<color")) return;
  // Without a # the position is cut to the length of the tag, as substr would throw beyond it.
  const std::string_view value = tag.substr(std::min(tag.find('#'), tag.size()));  // some texts quote it
  Engine::Color parsed;
  if (Engine::Color::Parse(value.substr(0, value.find_first_of("\"' ")), parsed)) tagColor = parsed;
}

void SimpleTextFieldPro::AddLetter(Word& word, char32_t character) {
  SceneObject* picture = pool.FetchChar(character);
  if (!picture) return;
  RectTransform& rect = picture->EnsureRect();
  rect.SetAnchors({0, 1}, {0, 1});
  rect.SetPivot({0, 1});
  Tint(picture, tagColor.value_or(textColor));
  word.letters.push_back({picture, rect.Size()});
  word.width += (word.width > 0 ? kerning : 0) + rect.Size().x;
}

// In the size of the pictures. Blanks at the beginning of a line are left out.
std::vector<SimpleTextFieldPro::Line> SimpleTextFieldPro::BreakLines(float room) const {
  std::vector<Line> lines(1);
  for (const Word& word : words) {
    // Done before blanks are skipped, since a blank can carry the break that came before it.
    lines.resize(lines.size() + word.breaksBefore);
    const auto with = [&](const Line& line) { return line.width + (line.width > 0 ? kerning : 0) + word.width; };
    const bool isFirst = lines.back().words.empty();
    if (isFirst && word.isSpace) continue;
    // Neither a blank nor the first word of a line wraps, so a word wider than the room gets a
    // line of its own.
    if (!isFirst && !word.isSpace && with(lines.back()) * textSize > room) lines.emplace_back();
    lines.back().width = with(lines.back());
    lines.back().words.push_back(&word);
  }
  return lines;
}

float SimpleTextFieldPro::FitSize(glm::vec2 block, glm::vec2 room) const {
  const glm::vec2 fits = room / block * textScale;
  // The minimum wins over the fit, so the text may then stick out. A block of 200 by 50 in a room
  // of 100 by 100 gives 0.5 at a textScale of 1, if the limits allow it.
  return std::max(minimumFontSize, std::min({maximumFontSize, fits.x, fits.y}));
}

void SimpleTextFieldPro::Arrange() {
  if (words.empty()) return;
  const glm::vec2 area = Owner().Rect()->Size();
  const glm::vec2 room = area - glm::vec2(padding.Along(0), padding.Along(1));
  // With autoSize there is no limit to the width, and only breaks in the text make new lines.
  const std::vector<Line> lines = BreakLines(multiline && !autoSize ? room.x : std::numeric_limits<float>::infinity());

  const auto count = static_cast<float>(lines.size());
  glm::vec2 block(0, count * tallest + (count - 1) * lineHeight);
  for (const Line& line : lines) block.x = std::max(block.x, line.width);
  const bool isShort = static_cast<int>(Utf16Length(text)) <= overrideMaxCharacters;
  if (autoSize && overrideMaxSize && isShort) block = {overrideMaxWidth, overrideMaxHeight};
  const float size = autoSize ? FitSize(block, room) : textSize;

  const float below = area.y - block.y * size;  // what the block leaves free
  // Positions count down from the top left. With an area 100 high and 40 for the block, Middle
  // starts at -30, and Bottom with a padding of 5 at -55, which ends 5 above the lower edge.
  glm::vec2 corner(0, verticalAlignment == VAlign::Top      ? -padding.top
                      : verticalAlignment == VAlign::Middle ? -below / 2
                                                            : padding.bottom - below);
  for (const Line& line : lines) {
    const float beside = area.x - line.width * size;
    corner.x = horizontalAlignment == HAlign::Left     ? padding.left
               : horizontalAlignment == HAlign::Center ? beside / 2
                                                       : beside - padding.right;
    Place(line, corner, size);
    corner.y -= (tallest + lineHeight) * size;
  }
}

void SimpleTextFieldPro::Place(const Line& line, glm::vec2 corner, float size) const {
  for (const Word* word : line.words) {
    for (const Letter& letter : word->letters) {
      if (!letter.picture) continue;
      letter.picture->localScale = glm::vec3(size);
      // With tallest at 40, a letter 20 high and a size of 0.5, it goes down by 5.
      const float lower = (tallest - letter.size.y) / 2 * size;  // small letters stand in the middle of the line
      letter.picture->Rect()->SetAnchoredPosition({corner.x, corner.y - lower});
      corner.x += (letter.size.x + kerning) * size;
    }
  }
}

}  // namespace Vorq::Casino
