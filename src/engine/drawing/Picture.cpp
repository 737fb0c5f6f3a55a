#include "Picture.h"

#include <png.h>

#include <algorithm>
#include <array>
#include <bit>
#include <cstring>
#include <filesystem>
#include <glm/gtc/type_precision.hpp>
#include <glm/vec4.hpp>
#include <stdexcept>
#include <tuple>

#include "View.h"
#include "engine/screen/Screen.h"
#include "platform/Workers.h"

namespace Engine {

namespace {

Pixel Tint(Pixel color, Pixel tint) {
  const auto scale = [](int part, int by) { return static_cast<std::uint8_t>(part * (by + 1) >> 8); };
  return {scale(color.r, tint.r), scale(color.g, tint.g), scale(color.b, tint.b), scale(color.a, tint.a)};
}

// The parts of two pixels side by side, with room to multiply them. The processor works on all at once.
using Parts = std::uint16_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(8)));

Parts Load(const Pixel* two) {
  Bytes bytes;
  std::memcpy(&bytes, two, sizeof bytes);
  return __builtin_convertvector(bytes, Parts);
}

void Save(Parts parts, Pixel* two) {
  const Bytes bytes = __builtin_convertvector(parts, Bytes);
  std::memcpy(static_cast<void*>(two), &bytes, sizeof bytes);
}

// The shares of the second are from 0 to 256.
Parts Mix(Parts one, Parts two, Parts shares) { return ((one << 8) + (two - one) * shares) >> 8; }
Parts Mix(Parts one, Parts two, int share) { return Mix(one, two, Parts{} + static_cast<std::uint16_t>(share)); }

// The same for rows of pixels, of which the compiler mixes many at once.
void Mix(const Pixel* one, const Pixel* two, int share, int count, Pixel* mixed) {
  const std::uint8_t *a = &one->r, *b = &two->r;
  std::uint8_t* to = &mixed->r;
  for (int i = 0; i < 4 * count; ++i) {
    const auto sum = static_cast<std::uint16_t>(a[i] * (256 - share) + b[i] * share);
    to[i] = static_cast<std::uint8_t>(sum >> 8);
  }
}

// Most pixels of a picture are either solid or empty, and then so are their neighbours.
void CoverTwo(Pixel* behind, const Pixel* colors) {
  constexpr std::uint64_t opacities = 0xFF000000FF000000;
  std::uint64_t both;
  std::memcpy(&both, colors, sizeof both);
  if (both == 0) return;
  if ((both & opacities) == opacities) {
    std::memcpy(static_cast<void*>(behind), &both, sizeof both);
    return;
  }
  const Parts color = Load(colors), opacity = __builtin_shufflevector(color, color, 3, 3, 3, 3, 7, 7, 7, 7);
  const Parts sum = color + ((Load(behind) * (256 - opacity - (opacity >> 7)) + 128) >> 8);
  Save(sum | (0 - (sum >> 8)), behind);  // no brighter than 255, where light was added
}

void Cover(Pixel* behind, const Pixel* colors, int count) {
  for (; count > 1; count -= 2, behind += 2, colors += 2) CoverTwo(behind, colors);
  if (count == 0) return;
  Pixel last[] = {*behind, {}};
  const Pixel color[] = {*colors, {}};
  CoverTwo(last, color);
  *behind = last[0];
}

class Sampler {
 public:
  explicit Sampler(const Texture& texture)
      : pixels(texture.At({0, 0})), width(texture.Size().x), last((texture.Size() - 1) * 65536 - 1) {}

  // The colours of a row, which are written to the buffer unless each one falls on a pixel of the screen.
  const Pixel* Row(glm::ivec2 place, glm::ivec2 step, int count, Pixel* buffer) const {
    const glm::ivec2 first = place / 65536;
    const bool fits = step == glm::ivec2(65536, 0) && place == first * 65536 && first.x >= 0 && first.y >= 0 &&
                      first.x + count <= width && first.y <= last.y / 65536 + 1;
    if (fits) return pixels + static_cast<std::ptrdiff_t>(first.y) * width + first.x;
    if (step == glm::ivec2(0)) {
      std::fill_n(buffer, count, At(place));
    } else if (step.y == 0 && std::abs(step.x) <= 2 * 65536) {
      return Stretch(place, step.x, count, buffer);
    } else {
      for (int i = 0; i < count; ++i, place += step) buffer[i] = At(place);
    }
    return buffer;
  }
  // The colour between the four nearest pixels, at a place with 16 bits behind the point.
  Pixel At(glm::ivec2 place) const {
    const int x = std::clamp(place.x, 0, last.x), y = std::clamp(place.y, 0, last.y);
    const Pixel* pixel = pixels + static_cast<std::ptrdiff_t>(y >> 16) * width + (x >> 16);
    const Parts both = Mix(Load(pixel), Load(pixel + width), y >> 8 & 255);
    const Parts right = __builtin_shufflevector(both, both, 4, 5, 6, 7, 4, 5, 6, 7);
    const Bytes mixed = __builtin_convertvector(Mix(both, right, x >> 8 & 255), Bytes);
    return std::bit_cast<std::array<Pixel, 2>>(mixed)[0];
  }

 private:
  // The same for a picture that stands upright and isn't made much smaller, as most: two of its rows become one, which
  // is stretched. On a spinning reel the one is all it takes.
  const Pixel* Stretch(glm::ivec2 place, int step, int count, Pixel* colors) const {
    static thread_local std::vector<Pixel> mixed;
    const int y = std::clamp(place.y, 0, last.y), end = place.x + step * (count - 1);
    const auto columnAt = [&](int x) { return std::clamp(x, 0, last.x) >> 16; };
    const Pixel* row = pixels + static_cast<std::ptrdiff_t>(y >> 16) * width;
    if (const int share = y >> 8 & 255; share > 0) {
      const int from = columnAt(std::min(place.x, end)), to = columnAt(std::max(place.x, end)) + 2;
      mixed.resize(width);
      Mix(row + from, row + width + from, share, to - from, &mixed[from]);
      row = mixed.data();
    }
    const int start = place.x / 65536;
    if (step == 65536 && place.x >= 0 && start + count < width) {
      const int share = place.x >> 8 & 255;
      if (share == 0) return row + start;
      Mix(row + start, row + start + 1, share, count, colors);
      return colors;
    }
    for (int i = 0; i < count; i += 2, place.x += 2 * step) {
      const int one = std::clamp(place.x, 0, last.x), two = std::clamp(place.x + step, 0, last.x);
      const Parts first = Load(row + (one >> 16)), second = Load(row + (two >> 16));
      const auto a = static_cast<std::uint16_t>(one >> 8 & 255), b = static_cast<std::uint16_t>(two >> 8 & 255);
      Save(Mix(__builtin_shufflevector(first, second, 0, 1, 2, 3, 8, 9, 10, 11),
               __builtin_shufflevector(first, second, 4, 5, 6, 7, 12, 13, 14, 15), Parts{a, a, a, a, b, b, b, b}),
           colors + i);
    }
    return colors;
  }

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
      : pixels(pixels), width(width), clip(clip), textureSize(batch.texture->Size()), sampler(*batch.texture) {
    line.resize(static_cast<size_t>(width) + 1);
  }

  // A triangle, or the upright rectangle of which it is one half.
  void Paint(std::array<DrawList::Vertex, 3> corners, bool isRectangle) {
    std::sort(corners.begin(), corners.end(), [](const auto& a, const auto& b) { return a.position.y < b.position.y; });
    const auto& [top, middle, bottom] = corners;
    const Slope<glm::vec2> place(corners, top.area * textureSize, middle.area * textureSize, bottom.area * textureSize);
    if (top.color == middle.color && top.color == bottom.color) {
      PaintRows(corners, isRectangle, place, [&](int, int) { return top.color; });
    } else {
      const Slope<glm::vec4> tints(corners, ToVec(top.color), ToVec(middle.color), ToVec(bottom.color));
      PaintRows(corners, isRectangle, place, [&](int x, int y) { return ToPixel(tints.At(x, y)); });
    }
  }

 private:
  static glm::vec4 ToVec(Pixel pixel) { return {pixel.r, pixel.g, pixel.b, pixel.a}; }
  static Pixel ToPixel(glm::vec4 color) {
    const glm::u8vec4 all(glm::clamp(color, 0.0f, 255.0f));
    return {all.r, all.g, all.b, all.a};
  }

  // The first one whose centre lies at or behind an edge. So neighbouring triangles never share a pixel.
  static int FirstPixel(float edge) { return static_cast<int>(std::ceil(std::clamp(edge, -1e6f, 1e6f) - 0.5f)); }
  static float Cross(glm::vec2 from, glm::vec2 to, float y) {
    return from.x + (to.x - from.x) * (y - from.y) / (to.y - from.y);
  }

  template <class TintAt>
  void PaintRows(const std::array<DrawList::Vertex, 3>& corners, bool isRectangle, const Slope<glm::vec2>& place,
                 const TintAt& tintAt) {
    const glm::vec2 top = corners[0].position, middle = corners[1].position, bottom = corners[2].position;
    const bool isTinted = std::any_of(corners.begin(), corners.end(),
                                      [](const auto& corner) { return corner.color != Pixel(255, 255, 255, 255); });
    const int end = FirstPixel(std::min(bottom.y, clip.max.y));
    auto [left, right] = std::minmax({top.x, middle.x, bottom.x});
    for (int y = FirstPixel(std::max(top.y, clip.min.y)); y < end; ++y) {
      const float center = static_cast<float>(y) + 0.5f;
      if (!isRectangle) {
        const float other = center < middle.y ? Cross(top, middle, center) : Cross(middle, bottom, center);
        std::tie(left, right) = std::minmax({Cross(top, bottom, center), other});
      }
      const int from = FirstPixel(std::max(left, clip.min.x)), to = FirstPixel(std::min(right, clip.max.x));
      if (from >= to) continue;
      const glm::ivec2 at = glm::ivec2(glm::round((place.At(from, y) - 0.5f) * 256.0f)) * 256;
      const glm::ivec2 step(glm::round(glm::clamp(place.perX * 65536.0f, -0x1p29f, 0x1p29f)));
      const Pixel* colors = sampler.Row(at, step, to - from, line.data());
      if (isTinted) {
        for (int x = from; x < to; ++x) line[x - from] = Tint(colors[x - from], tintAt(x, y));
        colors = line.data();
      }
      Cover(pixels + static_cast<std::ptrdiff_t>(y) * width + from, colors, to - from);
    }
  }

  Pixel* pixels;
  int width;
  Rect clip;  // in whole pixels
  glm::vec2 textureSize;
  Sampler sampler;
  static inline thread_local std::vector<Pixel> line;  // the colours of a row
};

}  // namespace

Picture Picture::OfScreen() {
  DrawList list;
  View::DrawAll(list);
  Picture picture{glm::ivec2(Screen::Size())};
  picture.Paint(list);
  return picture;
}

void Picture::Clear(const Rect& area) {
  const glm::ivec2 from(area.min), to(area.max);
  for (int y = from.y; y < to.y; ++y) std::fill(Row(y) + from.x, Row(y) + to.x, Pixel(0, 0, 0, 255));
}

// Each of several threads paints a part of the rows.
void Picture::Paint(const DrawList& list, const Rect& area) {
  static constexpr int bands = 8;
  const auto isMasked = [](const DrawList::Batch& batch) { return batch.masked != nullptr; };
  for (auto first = list.batches.begin(); first != list.batches.end();) {
    if (isMasked(*first)) {
      Paint(*first->masked, first->clip.Overlap(area));
      ++first;
      continue;
    }
    const auto end = std::find_if(first, list.batches.end(), isMasked);
    Platform::Workers::Share(bands, [&](int band) {
      const auto edge = [&](int part) {
        return glm::floor(glm::mix(area.min.y, area.max.y, static_cast<float>(part) / bands));
      };
      const Rect rows{{area.min.x, edge(band)}, {area.max.x, edge(band + 1)}};
      for (auto batch = first; batch != end; ++batch) Paint(list, *batch, rows);
    });
    first = end;
  }
}

// Whether the next two triangles make an upright rectangle, as most pictures are: then both are painted in one go.
static bool IsRectangle(const DrawList::Vertex* vertices, const int* indices) {
  if (indices[2] != indices[3] || indices[0] != indices[5]) return false;
  const DrawList::Vertex &a = vertices[indices[0]], &b = vertices[indices[1]], &c = vertices[indices[2]],
                         &d = vertices[indices[4]];
  const auto isUpright = [&](glm::vec2 DrawList::Vertex::*place) {
    return Rect{a.*place, c.*place} == Rect{{(b.*place).x, (d.*place).y}, {(d.*place).x, (b.*place).y}};
  };
  return isUpright(&DrawList::Vertex::position) && isUpright(&DrawList::Vertex::area) && a.color == b.color &&
         b.color == c.color && c.color == d.color;
}

void Picture::Paint(const DrawList& list, const DrawList::Batch& batch, const Rect& band) {
  const Rect clip = batch.clip.Overlap(band);
  if (!clip.Overlaps(clip)) return;  // nothing is left
  TrianglePainter painter(pixels.data(), size.x, batch, clip);
  const DrawList::Vertex* vertices = &list.vertices[batch.firstVertex];
  const int *index = list.indices.data() + batch.firstIndex, *const end = index + batch.indexCount;
  for (; index < end; index += 3) {
    const DrawList::Vertex &a = vertices[index[0]], &b = vertices[index[1]], &c = vertices[index[2]];
    const Rect around{glm::min(a.position, glm::min(b.position, c.position)),
                      glm::max(a.position, glm::max(b.position, c.position))};
    if (!around.Overlaps(clip)) continue;  // as most, which lie in other bands
    const bool isRectangle = end - index >= 6 && IsRectangle(vertices, index);
    painter.Paint({a, b, c}, isRectangle);
    if (isRectangle) index += 3;
  }
}

void Picture::Paint(const DrawList::Masked& masked, const Rect& clip) {
  Picture content(size, Pixel()), mask(size, Pixel());
  content.Paint(masked.content);
  mask.Paint(masked.mask);
  const glm::ivec2 from(glm::max(clip.min, 0.0f)), to(glm::min(clip.max, glm::vec2(size)));
  for (int y = from.y; y < to.y; ++y) {
    for (int x = from.x; x < to.x; ++x) {
      const std::uint8_t opacity = mask.At({x, y}).a;
      const Pixel color = Tint(content.At({x, y}), {opacity, opacity, opacity, opacity});
      Cover(&Row(y)[x], &color, 1);
    }
  }
}

void Picture::Save(const std::string& file) const {
  std::filesystem::create_directories(std::filesystem::absolute(file).parent_path());
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = size.x;
  image.height = size.y;
  image.format = PNG_FORMAT_RGBA;
  if (!png_image_write_to_file(&image, file.c_str(), 0, pixels.data(), 0, nullptr)) {
    throw std::runtime_error(file + " cannot be written: " + image.message);
  }
}

}  // namespace Engine
