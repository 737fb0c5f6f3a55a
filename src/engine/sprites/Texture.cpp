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
}

void Texture::Write(const Area& area, const Pixel* source) {
  for (int row = 0; row < area.extent.y; ++row) {
    Pixel* to = &pixels[static_cast<size_t>(area.corner.y + row) * size.x + area.corner.x];
    std::copy_n(source + static_cast<size_t>(row) * area.extent.x, area.extent.x, to);
  }
  writes.push_back(area);
  version = ++lastVersion;
}

}  // namespace Engine
