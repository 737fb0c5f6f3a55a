#pragma once

#include "engine/sprites/Sprite.h"

namespace Engine {

// Pictures that stand in a text like letters, such as the coin before an amount. A text names them, or has letters that
// stand for them:
//
//   Coins.data.json: { "Engine.SpriteGlyphs": { "glyphs": [ { "name": "Coin", "text": "*", "sprite": "coin" } ] } }
class SpriteGlyphs final : public DataAsset {
 public:
  void Describe(Fields& fields) override;

  struct Glyph {
    void Describe(Fields& fields);

    std::string name;
    std::string text;
    Ref<Sprite> sprite;
    float size = 1;  // its height, in shares of the font size
    // Letters instead of a picture, but only before a digit: a price in dollars may have its sign already.
    std::string beforeNumber;
  };
  std::vector<Glyph> glyphs;

  // Nullptr when there is none of that name.
  const Glyph* Named(std::string_view name) const;
  // The glyph for the letters with which a text begins, or nullptr.
  const Glyph* AtStartOf(std::string_view text) const;
};

}  // namespace Engine
