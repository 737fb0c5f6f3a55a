/*
 * Turns a text into placed letters and measured lines in one pass from front to back. The
 * constructor takes a tag, a glyph or a character off the front and passes it to Apply, AddGlyph
 * or Add, and EndLine closes a line and widens the bounds. All lines share one list of letters, in
 * which the open line reaches from line.begin to the end. Tags change the size, colour and line
 * height for what comes after them.
 */
#include "TextLayout.h"

#include <algorithm>
#include <charconv>

#include "Characters.h"

namespace Engine {

// In "a < b" the sign stays a letter, as a blank follows it. So does one that no '>' closes, by
// the check in the constructor.
static bool BeginsTag(std::string_view text) {
  return text.size() > 2 && text[0] == '<' && (text[1] == '/' || (text[1] >= 'a' && text[1] <= 'z'));
}

TextLayout::TextLayout(std::string_view text, const Style& style) : style(style), size(style.size) {
  while (!text.empty()) {
    const size_t tagEnd = style.hasTags && BeginsTag(text) ? text.find('>') : text.npos;
    const auto glyph = style.glyphs ? style.glyphs->AtStartOf(text) : nullptr;
    if (tagEnd != text.npos) {
      Apply(text.substr(1, tagEnd - 1), text.substr(tagEnd + 1));
      text.remove_prefix(tagEnd + 1);
    } else if (glyph) {
      text.remove_prefix(glyph->text.size());
      AddGlyph(*glyph, text);
    } else if (const char32_t character = TakeCharacter(text); character == U'\n') {
      EndLine(letters.size());
    } else {
      Add({character, size, color});
    }
  }
  // Even an empty text gets a line, with no width but the height of the current size.
  EndLine(letters.size());
}

float TextLayout::WidthOf(const Letter& letter, char32_t next) const {
  return letter.picture ? letter.pictureSize.x : style.font->Advance(letter.character, next) * letter.size;
}

static bool IsWithinNumber(char32_t character) {
  return (character >= U'0' && character <= U'9') || character == U',' || character == U'.';
}

void TextLayout::Add(const Letter& letter) {
  const bool isFirst = letters.size() == line.begin;
  const bool areOnes = !isFirst && letter.character == U'1' && letters.back().character == U'1';
  const float x = isFirst ? 0 : letters.back().x + WidthOf(letters.back(), areOnes ? 0 : letter.character);
  // Ones look better closer together, but a number would tremble while it counts. So only its first digit comes closer.
  const size_t before = letters.size() - line.begin;
  const bool isSecond = before == 1 || (before > 1 && !IsWithinNumber(letters[letters.size() - 2].character));
  // The earlier one moves, and the new one keeps its place. With an advance of 0.6, but 0.5 before
  // a one, it moves by 4 at size 40. In "111" the third moves nothing, since a digit stands before
  // the second.
  if (areOnes && isSecond) letters.back().x += WidthOf(letters.back()) - WidthOf(letters.back(), U'1');
  letters.push_back(letter);
  letters.back().x = x;
  if (letter.character == U' ') {
    wordBegin = letters.size();
  } else if (style.width > 0 && wordBegin > line.begin && x + WidthOf(letter) > style.width) {
    // The whole word moves down: if it began at 70 and now reaches 110 where 100 fit, it begins at
    // 0 and reaches 40. A word that fills its line alone is never broken, because wordBegin is
    // then not past line.begin.
    EndLine(wordBegin);
    const float moved = letters[wordBegin].x;
    for (size_t i = wordBegin; i < letters.size(); ++i) letters[i].x -= moved;
  }
}

void TextLayout::AddGlyph(const SpriteGlyphs::Glyph& glyph, std::string_view next) {
  std::string_view letters = glyph.beforeNumber;
  if (next.empty() || next[0] < '0' || next[0] > '9') letters = {};
  while (!letters.empty()) Add({TakeCharacter(letters), size, color});
  if (!glyph.sprite) return;
  const glm::vec2 shape = glyph.sprite->Size();
  const float height = glyph.size * size;
  // The width follows the sprite's shape: a share of 1.5 at size 40 is 60 high, and 120 wide for a
  // sprite of 20 by 10.
  Add({0, size, color, 0, glyph.sprite, {height * shape.x / shape.y, height}});
}

void TextLayout::EndLine(size_t next) {
  float largest = next > line.begin ? 0 : size;
  for (size_t i = line.begin; i < next; ++i) {
    largest = std::max(largest, letters[i].size);
    // Blanks at the end stay in the line but do not count in its width.
    if (letters[i].character != U' ') line.width = letters[i].x + WidthOf(letters[i]);
  }
  const float height = style.font->LineHeight(), capital = style.font->CapitalHeight();
  line.end = next;
  if (!lines.empty()) line.y = lines.back().y - largest * height * line.spacing;
  // With a line height of 1.2, capitals of 0.7 and size 40, this reaches from 10 below y to 38
  // above it.
  const Rect around{{0, line.y - (height - capital) / 2 * largest},
                    {line.width, line.y + (height + capital) / 2 * largest}};
  bounds = lines.empty() ? around : Rect{glm::min(bounds.min, around.min), glm::max(bounds.max, around.max)};
  lines.push_back(line);
  // Spacing is set as a line opens, so a line-height tag within it works from the next line on.
  line = {next, next, 0, 0, lineHeight};
}

// "40" is a size of its own, "150%" a share of the usual one.
static float ReadSize(std::string_view value, float usual) {
  float number = 0;
  const char* end = std::from_chars(value.begin(), value.end(), number).ptr;
  return number > 0 && end != value.end() && *end == '%' ? number / 100 * usual : number;
}

void TextLayout::Apply(std::string_view tag, std::string_view next) {
  const std::string_view name = tag.substr(0, tag.find_first_of("= "));
  const std::string_view value = tag.substr(std::min(tag.size(), name.size() + 1));
  if (name == "color") {
    Color parsed;
    if (Color::Parse(value, parsed)) color = parsed;
  } else if (name == "/color") {
    color.reset();
  } else if (name == "size") {
    size = ReadSize(value, style.size);
  } else if (name == "/size") {
    size = style.size;
  } else if (name == "line-height") {
    const float usual = style.size * style.font->LineHeight();
    lineHeight = ReadSize(value, usual) / usual;
  } else if (name == "/line-height") {
    lineHeight = 1;
  } else if (name == "sprite" && style.glyphs) {
    // Without quotes find gives npos, and adding 1 makes that 0, so the whole value is the name.
    const size_t open = value.find('"') + 1;
    const auto glyph = style.glyphs->Named(value.substr(open, value.find('"', open) - open));
    if (glyph) AddGlyph(*glyph, next);
  }
}

}  // namespace Engine
