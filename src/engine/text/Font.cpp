/*
 * Loads fonts, measures letters in shares of the font size, and draws them from pictures kept per
 * pixel size. Widths and distances come from the ruler, which stays at one large size, while the
 * pen is set anew for each picture. Draw picks a sheet for the size on the screen, GlyphFor fills
 * it when a letter first appears, and Render makes the picture. Describe's fields must be loaded
 * before Open, which reads the file name and evenDigits. Without an opened face, a fixed width and
 * a white box stand in.
 */
#include "Font.h"

#include <SDL_ttf.h>

#include <algorithm>

#include "Characters.h"
#include "engine/drawing/Brush.h"
#include "engine/routines/Clock.h"
#include "platform/Files.h"
#include "platform/Log.h"
#include "platform/SystemFonts.h"

namespace Engine {

static std::unique_ptr<Asset> ReadFont(const AssetFile& file) {
  auto font = std::make_unique<Font>();
  SceneLoader loader(file.bundle, file.name);
  loader.Read(file.bytes, [&](const ContentValue& content) {
    Fields fields(font.get());
    font->Describe(fields);
    fields.Load(font.get(), content, loader);
  });
  // The font is returned even so: without a face it still measures and draws boxes.
  if (!font->Open()) Platform::Log::Error(file.name + " names a font file that this device lacks");
  return font;
}
static const AssetClass fontFiles(".font.json", &ReadFont);

static constexpr int rulerSize = 200;  // pixels, for measuring

// The font file, opened once for measuring and once for drawing: each change of its size costs time. It lies in the
// memory, since each letter is read from a dozen places.
struct Font::Face {
  explicit Face(const std::filesystem::path& path) : file(Platform::ReadFile(path)) {
    TTF_Init();
    // SDL_RWFromConstMem copies nothing, so both fonts go on reading from the bytes in file. Hence
    // file is declared before them and outlives them: the destructor closes both before the
    // members go.
    const auto open = [&] {
      return TTF_OpenFontRW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1, rulerSize);
    };
    ruler = open();
    pen = open();
    for (TTF_Font* font : {ruler, pen}) {
      if (font) TTF_SetFontHinting(font, TTF_HINTING_NONE);
    }
  }
  ~Face() {
    TTF_CloseFont(ruler);
    TTF_CloseFont(pen);
    TTF_Quit();
  }
  // Names come in many scripts. For letters that this font lacks, others of the device stand in.
  const Face& For(char32_t letter) const {
    if (Has(letter)) return *this;
    static std::vector<std::unique_ptr<Face>> others;  // read one by one, when their turn comes
    const auto& files = Platform::FontsForAllScripts();
    for (size_t i = 0; i < files.size(); ++i) {
      // others[i] belongs to files[i], as they are opened in order. A file that fails to open
      // keeps its place, and Has is false for it.
      if (i == others.size()) others.push_back(std::make_unique<Face>(files[i]));
      if (others[i]->Has(letter)) return *others[i];
    }
    return others.empty() ? *this : *others[0];  // which has a box for it
  }
  bool Has(char32_t letter) const { return ruler && pen && TTF_GlyphIsProvided32(pen, letter) != 0; }

  const std::string file;
  TTF_Font* ruler;
  TTF_Font* pen;
};

// All letters drawn in one size so far.
struct Font::Sheet {
  int pixels;
  long lastUsed;
  // The flag in the key tells the outlined picture of a letter from the plain one.
  std::map<std::pair<char32_t, bool>, Glyph> glyphs;
};

Font::Font() = default;
Font::~Font() = default;

void Font::Describe(Fields& fields) {
  fields(NAMED(file, topColor, bottomColor, outline, outlineColor, shadowOffset, shadowColor, evenDigits));
}

Font& Font::Placeholder() {
  static Font placeholder;
  return placeholder;
}

struct Metrics {
  int left = 0, right = 0, bottom = 0, top = 0, advance = 0;
};

static Metrics Measure(TTF_Font* font, char32_t letter) {
  Metrics m;
  TTF_GlyphMetrics32(font, letter, &m.left, &m.right, &m.bottom, &m.top, &m.advance);
  return m;
}

bool Font::Open() {
  const auto path = Platform::FindSystemFont(file);
  if (path.empty()) return false;
  auto opened = std::make_unique<Face>(path);
  if (!opened->ruler || !opened->pen) return false;
  face = std::move(opened);
  // Measures at the ruler's size become shares: a capital 140 pixels high gives 140 / 200 = 0.7.
  lineHeight = static_cast<float>(TTF_FontLineSkip(face->ruler)) / rulerSize;
  capitalHeight = static_cast<float>(Measure(face->ruler, U'H').top) / rulerSize;
  // Needs the face set above, since Width measures with it. Without evenDigits digitWidth stays 0,
  // which Advance takes as a sign to treat digits like other letters.
  for (char32_t digit = U'0'; evenDigits && digit <= U'9'; ++digit) digitWidth = std::max(digitWidth, Width(digit));
  return true;
}

float Font::Width(char32_t letter) {
  if (!face) return 0.6f;
  const auto [width, isNew] = widths.try_emplace(letter);
  if (isNew) width->second = static_cast<float>(Measure(face->For(letter).ruler, letter).advance) / rulerSize;
  return width->second;
}

// The font says how much closer two letters stand only when both are measured together. Such a measure begins where the
// first letter's ink does.
static int Distance(TTF_Font* font, char32_t letter, char32_t next) {
  std::string both, second;
  AppendCharacter(both, letter);
  AppendCharacter(both, next);
  AppendCharacter(second, next);
  int widthOfBoth = 0, widthOfSecond = 0;
  TTF_SizeUTF8(font, both.c_str(), &widthOfBoth, nullptr);
  TTF_SizeUTF8(font, second.c_str(), &widthOfSecond, nullptr);
  const auto overhang = [&](char32_t which) { return std::min(Measure(font, which).left, 0); };
  // Both overhangs turn measures from the ink into measures from the letters' places. If the pair
  // is 190 wide, the second letter 100, and the first one's ink begins 5 left of its place, the
  // distance is 190 - 5 - 100 = 85.
  return widthOfBoth + overhang(letter) - widthOfSecond - overhang(next);
}

float Font::Advance(char32_t letter, char32_t next) {
  if (digitWidth > 0 && letter >= U'0' && letter <= U'9') {
    // Two ones would have twice as much air between them as one has beside any other digit: "1 1,500".
    return letter == U'1' && next == U'1' ? (digitWidth + Width(letter)) / 2 : digitWidth;
  }
  if (!face || !next) return Width(letter);
  const auto [advance, isNew] = advances.try_emplace({letter, next});
  if (isNew) {
    // Two letters can be measured together only in one font file. When they come from different
    // ones, the first letter's plain width has to do.
    const Face &used = face->For(letter), &nextUsed = face->For(next);
    advance->second =
        &used == &nextUsed ? static_cast<float>(Distance(used.ruler, letter, next)) / rulerSize : Width(letter);
  }
  return advance->second;
}

void Font::Forget(long frame) {
  // A sheet takes its glyphs along, and with them their hold on the places in shared textures.
  std::erase_if(sheets, [&](const auto& sheet) { return sheet->lastUsed < frame; });
}

Font::Sheet& Font::SheetFor(float drawnSize, bool isChanging) {
  const int pixels = std::clamp(static_cast<int>(std::lround(drawnSize)), 4, 512);
  const auto distance = [&](const Sheet& sheet) { return std::abs(sheet.pixels - pixels); };
  Sheet* nearest = nullptr;
  for (const auto& sheet : sheets) {
    if (!nearest || distance(*sheet) < distance(*nearest)) nearest = sheet.get();
  }
  // A text at rest needs a sheet of exactly its size, or it would look blurred. A changing one
  // takes the nearest within half its size, which spares a new sheet for each step: at 100 pixels
  // a sheet of 60 serves, one of 40 does not.
  if (!nearest || distance(*nearest) > (isChanging ? pixels / 2 : 0)) {
    nearest = sheets.emplace_back(std::make_unique<Sheet>(Sheet{pixels, 0, {}})).get();
  }
  nearest->lastUsed = Clock::Frame();
  return *nearest;
}

const Font::Glyph& Font::GlyphFor(Sheet& sheet, char32_t letter, bool isOutline) {
  const auto [glyph, isNew] = sheet.glyphs.try_emplace({letter, isOutline});
  if (isNew) {
    // At least one pixel, so that a thin outline does not vanish in small sizes: 0.08 at 60 pixels
    // gives 5, at 5 pixels it gives 1.
    const int edge = std::max(1, static_cast<int>(std::lround(outline * static_cast<float>(sheet.pixels))));
    glyph->second = Render(letter, sheet.pixels, isOutline ? edge : 0);
    // Without a next letter, Advance gives an even digit its full place: a one of 0.4 in a place
    // of 0.6 moves by 0.1. For other letters both widths are equal and nothing moves. Outline and
    // face move alike, so they still match.
    const glm::vec2 aside((Advance(letter) - Width(letter)) / 2, 0);  // a narrow digit stands amid its wide place
    glyph->second.area = {glyph->second.area.min + aside, glyph->second.area.max + aside};
  }
  return glyph->second;
}

Font::Glyph Font::Render(char32_t letter, int pixels, int edge) const {
  if (letter == U' ') return {};
  if (!face) {
    static const Pixel white(255, 255, 255, 255);
    return {Patch::Make({1, 1}, &white), {{0.05f, 0}, {0.55f, capitalHeight}}};
  }
  TTF_Font* const pen = face->For(letter).pen;
  TTF_SetFontSize(pen, pixels);
  TTF_SetFontOutline(pen, edge);
  SDL_Surface* surface = TTF_RenderGlyph32_Blended(pen, letter, {255, 255, 255, 255});
  if (!surface) return {};
  const glm::ivec2 size(surface->w, surface->h);
  std::vector<Pixel> ink;
  for (int y = 0; y < size.y; ++y) {
    // Rows lie pitch bytes apart, which may be more than the width takes.
    const auto row = reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(surface->pixels) +
                                                            static_cast<std::ptrdiff_t>(y) * surface->pitch);
    for (int x = 0; x < size.x; ++x) {
      // The top byte is the opacity. White ink that already carries its opacity has it in all four
      // parts, and the colour comes in when the letter is drawn.
      const auto opacity = static_cast<std::uint8_t>(row[x] >> 24);
      ink.emplace_back(opacity, opacity, opacity, opacity);
    }
  }
  SDL_FreeSurface(surface);

  // The picture begins at the letter's place, or further left with its ink, and as high as the tallest letters reach.
  TTF_SetFontOutline(pen, 0);
  const Metrics metrics = Measure(pen, letter);
  // Measured without the outline, so the edge is added by hand. Heights count upwards from the
  // line: at 50 pixels, with an ascent of 45, an edge of 4 and a picture 60 high, it reaches from
  // -11 to 49, which is -0.22 to 0.98 of the font size.
  const glm::vec2 corner(std::min(metrics.left, 0) - edge, std::max(TTF_FontAscent(pen), metrics.top) + edge);
  const auto unit = 1 / static_cast<float>(pixels);
  return {Patch::Make(size, ink.data()),
          {glm::vec2(corner.x, corner.y - static_cast<float>(size.y)) * unit,
           glm::vec2(corner.x + static_cast<float>(size.x), corner.y) * unit}};
}

bool Font::Has(Layer layer) const {
  return layer == Layer::Face || (layer == Layer::Outline ? outline > 0 : shadowColor.a > 0);
}

void Font::Draw(Brush& brush, Layer layer, const Letter& letter, bool isChanging) {
  Sheet& sheet = SheetFor(letter.size * brush.PixelsPerUnit().y, isChanging);
  // The shadow takes the outlined picture too when there is an outline, so that it is as broad as
  // the letter with its edge.
  const Glyph& glyph = GlyphFor(sheet, letter.character, layer != Layer::Face && outline > 0);
  if (!glyph.patch) return;
  const Rect area{letter.place + glyph.area.min * letter.size, letter.place + glyph.area.max * letter.size};
  // Edge and shadow keep their own colours and take only the opacity of the tint, so that they
  // fade together with the text.
  const Color faded{1, 1, 1, letter.tint.a};
  if (layer == Layer::Shadow) {
    const glm::vec2 offset = shadowOffset * letter.size;
    return brush.Draw(*glyph.patch, {area.min + offset, area.max + offset}, shadowColor * faded);
  }
  if (layer == Layer::Outline) return brush.Draw(*glyph.patch, area, outlineColor * faded);
  if (topColor == bottomColor) return brush.Draw(*glyph.patch, area, letter.tint * topColor);

  // Three bands: what rises above the capitals, their height, and what hangs below.
  const float capital = letter.place.y + capitalHeight * letter.size;
  // The clamps keep the heights in order. A letter that has nothing in a band gets one of no
  // height there.
  const float heights[] = {area.min.y, std::clamp(letter.place.y, area.min.y, area.max.y),
                           std::clamp(capital, area.min.y, area.max.y), area.max.y};
  Brush::Corner corners[8];
  // Two corners for each height, from the bottom up. The lower two heights have bottomColor and
  // the upper two topColor, so the colours blend only in the middle band.
  for (size_t i = 0; i < 4; ++i) {
    const float height = (heights[i] - area.min.y) / area.Size().y;
    const Color color = letter.tint * (i < 2 ? bottomColor : topColor);
    corners[2 * i] = {{area.min.x, heights[i]}, {0, height}, color};
    corners[2 * i + 1] = {{area.max.x, heights[i]}, {1, height}, color};
  }
  // Two triangles for each band, and neighbouring bands share their corners.
  static constexpr int triangles[] = {0, 1, 2, 2, 1, 3, 2, 3, 4, 4, 3, 5, 4, 5, 6, 6, 5, 7};
  brush.Draw(*glyph.patch, corners, triangles);
}

}  // namespace Engine
