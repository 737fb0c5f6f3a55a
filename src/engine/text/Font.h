#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/sprites/PixelKeeper.h"
#include "engine/sprites/Texture.h"

namespace Engine {

class Brush;

// Letters and their look: plain ones for small texts, gold ones with a dark edge for wins. Content names a font file of
// the device, and measures in shares of the font size:
//
//   WinFont.font.json: { "file": "LeagueSpartan-Bold.otf", "topColor": "#FFF6B0", "bottomColor": "#E59A12",
//                        "outline": 0.08, "outlineColor": "#3B1405" }
//
// A font that is missing shows a plain box for each letter.
class Font final : public Asset, private PixelKeeper {
 public:
  Font();
  ~Font() override;
  void Describe(Fields& fields);
  // Opens the file. False when the device has none of that name.
  bool Open();
  // Stands in for a font that is missing.
  static Font& Placeholder();

  // From the top of a capital letter down to the line on which it stands. Tinted by the text's own colour.
  Color topColor, bottomColor;
  float outline = 0;
  Color outlineColor{0, 0, 0, 1};
  glm::vec2 shadowOffset{0};
  Color shadowColor{0, 0, 0, 0};
  // Makes all digits equally wide, so that a number that counts up stands still.
  bool evenDigits = false;

  // In shares of the font size.
  float LineHeight() const { return lineHeight; }
  float CapitalHeight() const { return capitalHeight; }
  // How far away the next letter stands, if there is one.
  float Advance(char32_t letter, char32_t next = 0);

  // A text is drawn layer by layer, so that no letter's edge covers the next one's face.
  enum class Layer { Shadow, Outline, Face };
  bool Has(Layer layer) const;
  struct Letter {
    char32_t character;
    glm::vec2 place;  // the left end of the line on which it stands
    float size;
    Color tint;
  };
  // While a text changes its size, the letters at hand are stretched.
  void Draw(Brush& brush, Layer layer, const Letter& letter, bool isChanging);

 private:
  struct Face;
  struct Glyph {
    std::shared_ptr<const Patch> patch;  // empty when there is no ink
    Rect area;                           // from the letter's place, in shares of the font size
  };
  struct Sheet;

  void Forget(long frame) override;
  float Width(char32_t letter);
  Sheet& SheetFor(float drawnSize, bool isChanging);
  const Glyph& GlyphFor(Sheet& sheet, char32_t letter, bool isOutline);
  Glyph Render(char32_t letter, int pixels, int edge) const;

  std::string file;
  std::unique_ptr<Face> face;
  float lineHeight = 1.2f, capitalHeight = 0.7f;
  float digitWidth = 0;  // when all have the same
  std::map<char32_t, float> widths;
  std::map<std::pair<char32_t, char32_t>, float> advances;
  std::vector<std::unique_ptr<Sheet>> sheets;
};

}  // namespace Engine
