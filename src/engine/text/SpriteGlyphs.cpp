/*
 * Finds the glyph for a name or for the letters at the start of a text by going through the list
 * in order. The first match wins, so of two whose letters begin alike, the longer must be listed
 * first.
 */
#include "SpriteGlyphs.h"

#include <algorithm>

namespace Engine {

static const RegisteredData<SpriteGlyphs> registeredSpriteGlyphs;

void SpriteGlyphs::Describe(Fields& fields) { fields(NAMED(glyphs)); }

void SpriteGlyphs::Glyph::Describe(Fields& fields) { fields(NAMED(name, text, sprite, size, beforeNumber)); }

const SpriteGlyphs::Glyph* SpriteGlyphs::Named(std::string_view name) const {
  const auto found = std::find_if(glyphs.begin(), glyphs.end(), [&](const Glyph& glyph) { return glyph.name == name; });
  return found == glyphs.end() ? nullptr : &*found;
}

const SpriteGlyphs::Glyph* SpriteGlyphs::AtStartOf(std::string_view text) const {
  // A glyph without letters would otherwise match every text.
  const auto isThere = [&](const Glyph& glyph) { return !glyph.text.empty() && text.starts_with(glyph.text); };
  const auto found = std::find_if(glyphs.begin(), glyphs.end(), isThere);
  return found == glyphs.end() ? nullptr : &*found;
}

}  // namespace Engine
