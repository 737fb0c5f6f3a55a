#include "SvgLetters.h"

#include <fmt/format.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <stdexcept>

#include "engine/sprites/SvgText.h"
#include "engine/text/Characters.h"
#include "platform/SystemFonts.h"

namespace Practice {

// A font file, whose letters are 1000 units high.
class Outlines {
 public:
  explicit Outlines(const std::string& fontFile) {
    FT_Init_FreeType(&library);
    if (FT_New_Face(library, Platform::FindSystemFont(fontFile).c_str(), 0, &face) != 0) {
      FT_Done_FreeType(library);
      throw std::runtime_error("a picture has words in " + fontFile + ", which this device lacks");
    }
    FT_Set_Pixel_Sizes(face, 0, 1000);
  }
  ~Outlines() { FT_Done_FreeType(library); }
  Outlines(const Outlines&) = delete;
  Outlines& operator=(const Outlines&) = delete;

  // Draws the words from x = 0 on the line y = 0, and says how wide they are.
  float Draw(std::u32string_view words, float size, float spacing, std::string& path) {
    static constexpr FT_Outline_Funcs pens = {&Move, &Line, &Curve, &DoubleCurve, 0, 0};
    Pen pen{path, size / 64000, 0};
    FT_UInt last = 0;
    for (const char32_t letter : words) {
      const FT_UInt glyph = FT_Get_Char_Index(face, letter);
      FT_Vector kerning{};
      if (last != 0) FT_Get_Kerning(face, last, glyph, FT_KERNING_UNFITTED, &kerning);
      pen.x += static_cast<float>(kerning.x) * pen.scale;
      FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
      FT_Outline_Decompose(&face->glyph->outline, &pens, &pen);
      if (!path.empty() && path.back() != 'Z') path += 'Z';
      pen.x += static_cast<float>(face->glyph->advance.x) * pen.scale + spacing;
      last = glyph;
    }
    return pen.x - spacing;
  }

 private:
  struct Pen {
    std::string& path;
    float scale, x;
    void Write(char command, std::initializer_list<const FT_Vector*> points) {
      path += command;
      for (const FT_Vector* point : points) {
        path += fmt::format("{:.1f} {:.1f} ", x + static_cast<float>(point->x) * scale,
                            -static_cast<float>(point->y) * scale);
      }
      path.pop_back();
    }
  };
  static int Move(const FT_Vector* to, void* pen) {
    std::string& path = static_cast<Pen*>(pen)->path;
    if (!path.empty() && path.back() != 'Z') path += 'Z';
    static_cast<Pen*>(pen)->Write('M', {to});
    return 0;
  }
  static int Line(const FT_Vector* to, void* pen) {
    static_cast<Pen*>(pen)->Write('L', {to});
    return 0;
  }
  static int Curve(const FT_Vector* by, const FT_Vector* to, void* pen) {
    static_cast<Pen*>(pen)->Write('Q', {by, to});
    return 0;
  }
  static int DoubleCurve(const FT_Vector* by, const FT_Vector* then, const FT_Vector* to, void* pen) {
    static_cast<Pen*>(pen)->Write('C', {by, then, to});
    return 0;
  }

  FT_Library library = nullptr;
  FT_Face face = nullptr;
};

// Takes an attribute out of a tag.
static std::string Take(std::string& tag, const std::string& name) {
  const size_t begin = tag.find(" " + name + "=\"");
  if (begin == tag.npos) return {};
  const size_t value = begin + name.size() + 3, end = std::min(tag.find('"', value), tag.size() - 1);
  const std::string taken = tag.substr(value, end - value);
  tag.erase(begin, end + 1 - begin);
  return taken;
}

static std::string Path(std::string tag, std::string_view words) {
  const auto number = [&](const char* name, float otherwise) {
    const std::string text = Take(tag, name);
    std::string_view rest = text;
    return text.empty() ? otherwise : Engine::NumberAt(rest);
  };
  std::string font = Take(tag, "font-family");
  if (font.empty()) font = "LeagueSpartan-Bold.otf";
  const std::string anchor = Take(tag, "text-anchor");
  const float x = number("x", 0), y = number("y", 0), size = number("font-size", 16);
  std::string path;
  const float width = Outlines(font).Draw(Engine::AllCharacters(words), size, number("letter-spacing", 0), path);
  const float left = x - width * (anchor == "middle" ? 0.5f : anchor == "end" ? 1.0f : 0.0f);
  const std::string turned = Take(tag, "transform");
  if (tag.find("stroke-linejoin") == tag.npos) tag += R"( stroke-linejoin="round")";  // else thick outlines have thorns
  return fmt::format(R"-(<path{} transform="{}{}translate({:.1f} {:.1f})" d="{}"/>)-", tag, turned,
                     turned.empty() ? "" : " ", left, y, path);
}

std::string WithOutlines(std::string svg) {
  static constexpr std::string_view begin = "<text", end = "</text>";
  for (size_t at = 0; (at = svg.find(begin, at)) != svg.npos;) {
    const size_t words = svg.find('>', at) + 1, after = svg.find(end, at);
    if (after == svg.npos || words > after) throw std::runtime_error("a picture with a text that does not end");
    const std::string path = Path(svg.substr(at + begin.size(), words - 1 - at - begin.size()),
                                  std::string_view(svg).substr(words, after - words));
    svg.replace(at, after + end.size() - at, path);
    at += path.size();
  }
  return svg;
}

}  // namespace Practice
