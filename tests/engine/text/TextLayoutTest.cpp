/*
 * Lays out short texts and reads back their lines, sizes, colours and pictures. Each test passes a
 * text with the fixture's style to a TextLayout, which does all its work on construction, so the
 * style must be complete before that. The fixed measures of the placeholder font let the expected
 * sizes be counted by hand.
 */
#include "WorldTest.h"
#include "engine/text/TextLayout.h"

namespace {

// The letters of a text, a "|" between its lines.
std::string Lines(const TextLayout& layout) {
  std::string lines;
  for (const TextLayout::Line& line : layout.Lines()) {
    if (!lines.empty()) lines += '|';
    // The cast is enough for the plain ASCII texts used with this helper.
    for (size_t i = line.begin; i < line.end; ++i) lines += static_cast<char>(layout.Letters()[i].character);
  }
  return lines;
}

class TextLayoutTest : public WorldTest {
 protected:
  // Each letter is 6 wide and a line 12 high.
  TextLayout::Style style{&Engine::Font::Placeholder(), nullptr, 10, 0};
};

}  // namespace

TEST_F(TextLayoutTest, BreaksLines) {
  struct Case {
    float width;
    const char* text;
    const char* lines;
    glm::vec2 size;
  };
  // A width of 0 sets no limit. "one two" takes 7 * 6 = 42, so 41 breaks it; the blank stays with
  // the first line but adds nothing to its width, 3 * 6 = 18. A word wider than the limit is kept
  // whole, and an empty text is still one line high.
  for (const auto& [width, text, lines, size] : std::initializer_list<Case>{
           {0, "", "", {0, 12}},
           {0, "one two", "one two", {42, 12}},
           {41, "one two", "one |two", {18, 24}},
           {42, "one two three", "one two |three", {42, 24}},
           {20, "longer than that", "longer |than |that", {36, 36}},
           {0, "one\n\ntwo ", "one||two ", {18, 36}},
       }) {
    style.width = width;
    const TextLayout layout(text, style);
    EXPECT_EQ(Lines(layout), lines);
    EXPECT_NEAR(layout.Bounds().Size().x, size.x, 0.001f) << text;
    EXPECT_NEAR(layout.Bounds().Size().y, size.y, 0.001f) << text;
  }
}

TEST_F(TextLayoutTest, ObeysTags) {
  // A colour without digits is swallowed and changes nothing, so "d" stays red and one closing tag
  // ends the red. The 50% count from the 10 of the style, and a "<" that begins no tag remains
  // text.
  const TextLayout layout("a<color=#F00>b<size=20>c<color=#>d</color>e</size>f<size=50%>g<u>h 1 < 2 > 1", style);
  EXPECT_EQ(Lines(layout), "abcdefgh 1 < 2 > 1");
  std::string looks;
  for (size_t i = 0; i < 8; ++i) {
    const auto& letter = layout.Letters()[i];
    looks += FormatNumber(letter.size) + (letter.color ? "red " : " ");
  }
  EXPECT_EQ(looks, "10 10red 20red 20red 20 10 5 5 ");
}

TEST_F(TextLayoutTest, HasPicturesAmongTheLetters) {
  Sprite coin;
  SpriteGlyphs glyphs;
  glyphs.glyphs = {{"Coin", "*", &coin, 2, ""}, {"Price", "O$", &coin, 1, ""}};
  style.glyphs = &glyphs;
  // Pictures are as wide as the letter size times their scale: 2 * 10 and 1 * 10. An unknown name
  // leaves nothing behind, while the unfinished tag stays as its seven letters.
  const TextLayout layout("*5 O$9<sprite name=\"Coin\"><sprite name=\"Nothing\"><sprite", style);
  std::string widths;
  for (const auto& letter : layout.Letters())
    widths += letter.picture ? FormatNumber(letter.pictureSize.x) + " " : "- ";
  EXPECT_EQ(widths, "20 - - 10 - 20 - - - - - - - ");
}

TEST_F(TextLayoutTest, PutsASignBeforeANumberThatHasNone) {
  SpriteGlyphs glyphs;
  glyphs.glyphs = {{"USD", "O$", nullptr, 1, "$"}};
  style.glyphs = &glyphs;
  const std::string tag = "<sprite name=\"USD\">";
  // The sign appears only where a number follows directly: not twice if the text brings its own,
  // and not before a word or at the end.
  EXPECT_EQ(Lines(TextLayout(tag + "4.99 " + tag + "$4.99 " + tag + "FREE O$4.99 O$$4.99" + tag, style)),
            "$4.99 $4.99 FREE $4.99 $4.99");
}
