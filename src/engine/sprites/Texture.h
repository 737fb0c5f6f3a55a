#pragma once

#include <atomic>
#include <cstdint>
#include <cstdlib>
#include <glm/vec2.hpp>
#include <memory>
#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Rect.h"

namespace Engine {

// A colour as pixels hold it: red, green and blue already carry the opacity. So scaling leaves no dark rims, and what
// has colour without opacity shines: it is added to what lies behind it.
struct Pixel {
  std::uint8_t r = 0, g = 0, b = 0, a = 0;

  Pixel() = default;
  Pixel(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a) : r(r), g(g), b(b), a(a) {}
  explicit Pixel(Color color, bool shines = false);
  friend bool operator==(const Pixel&, const Pixel&) = default;
};

// Pixels in rows from the top, for triangles to be filled with.
class Texture {
 public:
  explicit Texture(glm::ivec2 size);
  ~Texture() { allBytes -= Bytes(); }
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  // The longest side that the device can draw.
  static inline int largestSide = 8192;
  // What all of them take now, here and once more on the card.
  static std::int64_t AllBytes() { return allBytes; }

  glm::ivec2 Size() const { return size; }
  const Pixel* At(glm::ivec2 place) const { return &pixels[static_cast<size_t>(place.y) * size.x + place.x]; }

  struct Area {
    glm::ivec2 corner, extent;
  };
  // The picture is smaller than its area by a pixel on each side, and gets a rim of its outermost pixels there. So
  // smooth scaling takes nothing from its neighbours, and a card finds something where it is drawn half a pixel larger
  // than it is.
  void Write(const Area& area, const Pixel* source);
  // What was written since the beginning, for the copy that the graphics card has.
  const std::vector<Area>& Writes() const { return writes; }
  // Another one after each write, and no other texture has it.
  int Version() const { return version; }

 private:
  struct Release {
    void operator()(Pixel* memory) const { std::free(memory); }
  };

  std::int64_t Bytes() const { return std::int64_t{4} * size.x * size.y; }

  static inline std::atomic<int> lastVersion = 0;
  static inline std::atomic<std::int64_t> allBytes = 0;

  glm::ivec2 size;
  std::unique_ptr<Pixel[], Release> pixels;
  std::vector<Area> writes;
  int version = 0;
};

// A picture's place in a texture that many share, so that they are drawn together. The place is free again when nobody
// holds it any more.
struct Patch {
  std::shared_ptr<const Texture> texture;
  Rect area;  // the picture's lower left and upper right corner in shares of the texture, which count from its top

  // Whether a picture is too large to share a texture.
  static bool IsAlone(glm::ivec2 size);
  // Finds a place for a picture. For one that is alone any thread may do it.
  static std::shared_ptr<const Patch> Make(glm::ivec2 size, const Pixel* pixels);
  // One white pixel, for what has a colour only.
  static const Patch& White();
};

}  // namespace Engine
