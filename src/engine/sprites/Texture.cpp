#include "Texture.h"

#include <algorithm>
#include <new>

namespace Engine {

static std::uint8_t ToByte(float part) { return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

Pixel::Pixel(Color color, bool shines)
    : r(ToByte(color.r * color.a)),
      g(ToByte(color.g * color.a)),
      b(ToByte(color.b * color.a)),
      a(shines ? 0 : ToByte(color.a)) {}

// The system clears each piece of this memory when it is written to for the first time. To clear all of a large texture
// at once would hold up a frame.
Texture::Texture(glm::ivec2 size)
    : size(size), pixels(static_cast<Pixel*>(std::calloc(static_cast<size_t>(size.x) * size.y, sizeof(Pixel)))) {
  if (!pixels) throw std::bad_alloc();
  allBytes += Bytes();
}

void Texture::Write(const Area& area, const Pixel* source) {
  const glm::ivec2 inner = area.extent - 2;
  for (int y = 0; y < area.extent.y; ++y) {
    const Pixel* row = source + static_cast<size_t>(std::clamp(y - 1, 0, inner.y - 1)) * inner.x;
    Pixel* to = &pixels[static_cast<size_t>(area.corner.y + y) * size.x + area.corner.x];
    *to = row[0];
    *std::copy_n(row, inner.x, to + 1) = row[inner.x - 1];
  }
  writes.push_back(area);
  version = ++lastVersion;
}

}  // namespace Engine
