#include "Picture.h"

#include <SDL_image.h>

#include <algorithm>
#include <array>
#include <bit>
#include <glm/vec4.hpp>
#include <stdexcept>

#include "Screen.h"
#include "View.h"
#include "platform/Background.h"

namespace Engine {

namespace {

// The four parts of a pixel with room between them, so that one multiplication scales them all.
using Spread = std::uint64_t;
constexpr Spread parts = 0x00FF00FF00FF00FF, halves = 0x0080008000800080;

Spread Widen(Pixel pixel) {
  Spread all = std::bit_cast<std::uint32_t>(pixel);
  all = (all | all << 16) & 0x0000FFFF0000FFFF;
  return (all | all << 8) & parts;
}

Pixel Narrow(Spread all) {
  all = (all | all >> 8) & 0x0000FFFF0000FFFF;
  return std::bit_cast<Pixel>(static_cast<std::uint32_t>(all | all >> 16));
}

// The share of the second is from 0 to 256.
Spread Mix(Spread one, Spread two, Spread share) { return ((one * (256 - share) + two * share) >> 8) & parts; }

Spread Tint(Spread color, Spread tint) {
  Spread tinted = 0;
  for (int part = 0; part < 64; part += 16) {
    tinted |= ((color >> part & 255) * ((tint >> part & 255) + 1) >> 8) << part;
  }
  return tinted;
}

[[gnu::always_inline]] inline void Cover(Pixel& pixel, Spread color) {
  const Spread opacity = color >> 48;
  if (opacity == 255) {
    pixel = Narrow(color);
    return;
  }
  if (!color) return;
  const Spread behind = ((Widen(pixel) * (256 - opacity - (opacity >> 7)) + halves) >> 8) & parts;
  const Spread sum = color + behind;
  const Spread tooBright = sum & 0x0100010001000100;  // light was added
  pixel = Narrow((sum | (tooBright - (tooBright >> 8))) & parts);
}

class Sampler {
 public:
  explicit Sampler(const Texture& texture)
      : pixels(texture.At({0, 0})), width(texture.Size().x), last((texture.Size() - 1) * 65536 - 1) {}

  // The pixels of a row, where each one falls on a pixel of the screen. Nullptr where they don't.
  const Pixel* Row(glm::ivec2 place, glm::ivec2 step, int count) const {
    const glm::ivec2 first = place / 65536;
    const bool fits = step == glm::ivec2(65536, 0) && place == first * 65536 && first.x >= 0 && first.y >= 0 &&
                      first.x + count <= width && first.y <= last.y / 65536 + 1;
    return fits ? pixels + static_cast<std::ptrdiff_t>(first.y) * width + first.x : nullptr;
  }
  // The colour between the four nearest pixels, at a place with 16 bits behind the point.
  Spread At(glm::ivec2 place) const {
    const int x = std::clamp(place.x, 0, last.x), y = std::clamp(place.y, 0, last.y);
    const Pixel* pixel = pixels + static_cast<std::ptrdiff_t>(y >> 16) * width + (x >> 16);
    const Spread right = x >> 8 & 255, down = y >> 8 & 255;
    const Spread above = Mix(Widen(pixel[0]), Widen(pixel[1]), right);
    return Mix(above, Mix(Widen(pixel[width]), Widen(pixel[width + 1]), right), down);
  }

 private:
  const Pixel* pixels;
  int width;
  glm::ivec2 last;
};

// A value that changes evenly over a triangle.
template <class T>
struct Slope {
  T origin, perX, perY;  // from the upper left corner of the screen

  Slope(const std::array<DrawList::Vertex, 3>& at, T a, T b, T c) {
    const glm::vec2 one = at[1].position - at[0].position, two = at[2].position - at[0].position;
    const float area = one.x * two.y - two.x * one.y;
    perX = ((b - a) * two.y - (c - a) * one.y) / area;
    perY = ((c - a) * one.x - (b - a) * two.x) / area;
    origin = a - perX * at[0].position.x - perY * at[0].position.y;
  }
  // In the middle of a pixel.
  T At(int x, int y) const {
    return origin + perX * (static_cast<float>(x) + 0.5f) + perY * (static_cast<float>(y) + 0.5f);
  }
};

class TrianglePainter {
 public:
  TrianglePainter(Pixel* pixels, int width, const DrawList::Batch& batch, const Rect& clip)
      : pixels(pixels),
        width(width),
        clipMin(glm::ivec2(clip.min)),
        clipMax(glm::ivec2(clip.max)),
        textureSize(batch.texture->Size()),
        sampler(*batch.texture) {}

  void Paint(std::array<DrawList::Vertex, 3> corners) {
    std::sort(corners.begin(), corners.end(), [](const auto& a, const auto& b) { return a.position.y < b.position.y; });
    const auto& [top, middle, bottom] = corners;
    const Slope<glm::vec2> place(corners, top.area * textureSize, middle.area * textureSize, bottom.area * textureSize);
    const Spread tint = Widen(top.color);
    if (top.color != middle.color || top.color != bottom.color) {
      const Slope<glm::vec4> tints(corners, ToVec(top.color), ToVec(middle.color), ToVec(bottom.color));
      PaintRows(corners, place, [&](Spread color, int x, int y) { return Tint(color, ToSpread(tints.At(x, y))); });
    } else if (top.color == Pixel(255, 255, 255, 255)) {
      PaintRows(corners, place, [](Spread color, int, int) { return color; });
    } else {
      PaintRows(corners, place, [&](Spread color, int, int) { return Tint(color, tint); });
    }
  }

 private:
  static glm::vec4 ToVec(Pixel pixel) { return {pixel.r, pixel.g, pixel.b, pixel.a}; }
  static Spread ToSpread(glm::vec4 color) {
    const glm::ivec4 all = glm::clamp(glm::ivec4(color), 0, 255);
    return static_cast<Spread>(all.r) | static_cast<Spread>(all.g) << 16 | static_cast<Spread>(all.b) << 32 |
           static_cast<Spread>(all.a) << 48;
  }

  // The first one whose centre lies at or behind an edge. So neighbouring triangles never share a pixel.
  static int FirstPixel(float edge) { return static_cast<int>(std::ceil(std::clamp(edge, -1e6f, 1e6f) - 0.5f)); }
  static float Cross(glm::vec2 from, glm::vec2 to, float y) {
    return from.x + (to.x - from.x) * (y - from.y) / (to.y - from.y);
  }

  template <class Tinted>
  void PaintRows(const std::array<DrawList::Vertex, 3>& corners, const Slope<glm::vec2>& place, const Tinted& tinted) {
    const glm::vec2 top = corners[0].position, middle = corners[1].position, bottom = corners[2].position;
    const int end = std::min(FirstPixel(bottom.y), clipMax.y);
    for (int y = std::max(FirstPixel(top.y), clipMin.y); y < end; ++y) {
      const float center = static_cast<float>(y) + 0.5f;
      const float one = Cross(top, bottom, center);
      const float two = center < middle.y ? Cross(top, middle, center) : Cross(middle, bottom, center);
      const int from = std::max(FirstPixel(std::min(one, two)), clipMin.x);
      const int to = std::min(FirstPixel(std::max(one, two)), clipMax.x);
      glm::ivec2 at = glm::ivec2(glm::round((place.At(from, y) - 0.5f) * 256.0f)) * 256;
      const glm::ivec2 step(glm::round(glm::clamp(place.perX * 65536.0f, -0x1p29f, 0x1p29f)));
      Pixel* row = pixels + static_cast<std::ptrdiff_t>(y) * width;
      if (step == glm::ivec2(0)) {
        const Spread color = sampler.At(at);
        for (int x = from; x < to; ++x) Cover(row[x], tinted(color, x, y));
      } else if (const Pixel* source = sampler.Row(at, step, to - from)) {
        for (int x = from; x < to; ++x) Cover(row[x], tinted(Widen(*source++), x, y));
      } else {
        for (int x = from; x < to; ++x, at += step) Cover(row[x], tinted(sampler.At(at), x, y));
      }
    }
  }

  Pixel* pixels;
  int width;
  glm::ivec2 clipMin, clipMax;
  glm::vec2 textureSize;
  Sampler sampler;
};

}  // namespace

Picture Picture::OfScreen() {
  DrawList list;
  View::DrawAll(list);
  Picture picture{glm::ivec2(Screen::Size())};
  picture.Paint(list);
  return picture;
}

// Each of several threads paints a part of the rows.
void Picture::Paint(const DrawList& list) {
  static constexpr int bands = 8;
  const auto isMasked = [](const DrawList::Batch& batch) { return batch.masked != nullptr; };
  for (auto first = list.batches.begin(); first != list.batches.end();) {
    if (isMasked(*first)) {
      Paint(*first->masked, first->clip);
      ++first;
      continue;
    }
    const auto end = std::find_if(first, list.batches.end(), isMasked);
    Platform::Background::Share(bands, [&](int band) {
      const glm::ivec2 from(0, size.y * band / bands), to(size.x, size.y * (band + 1) / bands);
      for (auto batch = first; batch != end; ++batch) Paint(list, *batch, {glm::vec2(from), glm::vec2(to)});
    });
    first = end;
  }
}

void Picture::Paint(const DrawList& list, const DrawList::Batch& batch, const Rect& band) {
  TrianglePainter painter(pixels.data(), size.x, batch, batch.clip.Overlap(band));
  const DrawList::Vertex* vertices = &list.vertices[batch.firstVertex];
  for (int i = batch.firstIndex; i < batch.firstIndex + batch.indexCount; i += 3) {
    painter.Paint({vertices[list.indices[i]], vertices[list.indices[i + 1]], vertices[list.indices[i + 2]]});
  }
}

void Picture::Paint(const DrawList::Masked& masked, const Rect& clip) {
  Picture content(size, Pixel()), mask(size, Pixel());
  content.Paint(masked.content);
  mask.Paint(masked.mask);
  const glm::ivec2 from(glm::max(clip.min, 0.0f)), to(glm::min(clip.max, glm::vec2(size)));
  for (int y = from.y; y < to.y; ++y) {
    for (int x = from.x; x < to.x; ++x) {
      const int opacity = mask.At({x, y}).a;
      if (opacity > 0) Cover(Row(y)[x], Mix(0, Widen(content.At({x, y})), opacity + (opacity >> 7)));
    }
  }
}

void Picture::Save(const std::string& file) const {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel*>(pixels.data()), size.x, size.y, 32,
                                                            size.x * 4, SDL_PIXELFORMAT_RGBA32);
  const bool saved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
  SDL_FreeSurface(surface);
  if (!saved) throw std::runtime_error(file + " cannot be written: " + SDL_GetError());
}

}  // namespace Engine
