#include "SvgLetters.h"

#include <fmt/format.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <charconv>
#include <glm/vec2.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/sprites/Svg.h"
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

  // Draws the words from there on the line y = 0, and says where the next ones begin.
  float Draw(std::u32string_view words, float size, float spacing, float begin, std::string& path) {
    static constexpr FT_Outline_Funcs pens = {&Move, &Line, &Curve, &DoubleCurve, 0, 0};
    Pen pen{path, size / 64000, begin};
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
    return pen.x;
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

static float Number(const std::string& text) {
  float number = 0;
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

// Puts paths in the place of a text. Drawing programs divide it into elements: lines, and words that look different.
class Words {
 public:
  explicit Words(const Engine::SvgNode& text) : text(text) {
    Read(text, {{"font-size", "16"}, {"stroke-linejoin", "round"}});  // else thick outlines have thorns
    Place();
    text.Remove();
  }

 private:
  using Attributes = Engine::SvgNode::Attributes;

  void Read(const Engine::SvgNode& element, Attributes says) {
    const Attributes own = element.All();
    for (const auto& [name, value] : own) says[name] = value;
    std::istringstream style(says["style"]);
    says.erase("style");
    for (std::string name, value; std::getline(style >> std::ws, name, ':') && std::getline(style, value, ';');) {
      if (!name.starts_with('-')) says[name] = value;
    }
    if (own.contains("x") || own.contains("y")) {
      Place();
      corner = {Number(says["x"]), Number(says["y"])};
    }
    for (const Engine::SvgNode& each : element.Children()) {
      if (each.Name() == "tspan") Read(each, says);
      if (each.Name().empty()) Draw(each.Letters(), says);
    }
  }

  void Draw(std::string letters, Attributes says) {
    for (size_t at; (at = letters.find('\n')) != letters.npos;) {
      letters.erase(at, letters.find_first_not_of(" \t\r\n", at) - at);
    }
    if (letters.empty()) return;
    static thread_local std::map<std::string, Outlines> fonts;
    std::string font = says["font-family"];
    if (!font.ends_with("tf")) font = "LeagueSpartan-Bold.otf";  // drawing programs name no file
    Outlines& outlines = fonts.try_emplace(font, font).first->second;
    spacing = Number(says["letter-spacing"]);
    width = outlines.Draw(Engine::AllCharacters(letters), Number(says["font-size"]), spacing, width, says["d"]);
    share = says["text-anchor"] == "middle" ? 0.5f : says["text-anchor"] == "end" ? 1.0f : 0.0f;
    paths.push_back(std::move(says));
  }

  // Words follow each other until some have a place of their own.
  void Place() {
    for (Attributes& path : paths) {
      for (const char* spent : {"x", "y", "font-family", "font-size", "letter-spacing", "text-anchor"})
        path.erase(spent);
      path["transform"] += fmt::format(" translate({:.1f} {:.1f})", corner.x - (width - spacing) * share, corner.y);
      text.InsertBefore("path", path);
    }
    paths.clear();
    width = 0;
  }

  const Engine::SvgNode& text;
  std::vector<Attributes> paths;
  glm::vec2 corner{0};
  float width = 0, spacing = 0, share = 0;
};

static void OutlineAll(const Engine::SvgNode& around) {
  for (const Engine::SvgNode& each : around.Children()) {
    if (each.Name() == "text") {
      Words{each};
    } else {
      OutlineAll(each);
    }
  }
}

std::string WithOutlines(std::string svg) {
  if (svg.find("text") == svg.npos) return svg;  // most pictures have none
  const Engine::SvgTree drawing(svg);
  OutlineAll(drawing.Root());
  return drawing.Text();
}

}  // namespace Practice
