#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "Font.h"
#include "SpriteGlyphs.h"

namespace Engine {

// A text in lines, each letter in its place. These tags change what follows; others are left out:
//
//   <color=#FFD700>  <size=40>  <size=150%>  <line-height=80%>  and their ends, such as </color>
//   <sprite name="Coin">
class TextLayout {
 public:
  struct Style {
    Ref<Font> font;
    Ref<SpriteGlyphs> glyphs;  // may be empty
    float size = 1;
    float width = 0;  // lines break at blanks to stay within it; 0 never breaks
    bool hasTags = true;
    friend bool operator==(const Style&, const Style&) = default;
  };
  TextLayout(std::string_view text, const Style& style);

  struct Letter {
    char32_t character = 0;
    float size = 0;
    std::optional<Color> color = {};
    float x = 0;               // from the start of its line
    Ref<Sprite> picture = {};  // in place of the character
    glm::vec2 pictureSize = {};
  };
  struct Line {
    size_t begin = 0, end = 0;  // its letters
    float width = 0;
    float y = 0;  // on which its letters stand; 0 for the first line, and less for the others
    float spacing = 1;
  };
  const std::vector<Letter>& Letters() const { return letters; }
  const std::vector<Line>& Lines() const { return lines; }
  // Around all lines. Each reaches as far above its capital letters as below them.
  const Rect& Bounds() const { return bounds; }

 private:
  void Add(const Letter& letter);
  void AddGlyph(const SpriteGlyphs::Glyph& glyph, std::string_view next);
  void Apply(std::string_view tag, std::string_view next);
  void EndLine(size_t next);
  float WidthOf(const Letter& letter, char32_t next = 0) const;

  Style style;
  float size;  // of the next letters, and the other things that tags change
  std::optional<Color> color;
  float lineHeight = 1;
  Line line;
  size_t wordBegin = 0;
  std::vector<Letter> letters;
  std::vector<Line> lines;
  Rect bounds;
};

}  // namespace Engine
