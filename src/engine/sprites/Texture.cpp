#include "Texture.h"

#include <algorithm>

namespace Engine {

static std::uint8_t ToByte(float part) { return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

Pixel::Pixel(Color color, bool shines)
    : r(ToByte(color.r * color.a)),
      g(ToByte(color.g * color.a)),
      b(ToByte(color.b * color.a)),
      a(shines ? 0 : ToByte(color.a)) {}

void Texture::Write(const Area& area, const Pixel* source) {
  for (int row = 0; row < area.extent.y; ++row) {
    Pixel* to = &pixels[static_cast<size_t>(area.corner.y + row) * size.x + area.corner.x];
    std::copy_n(source + static_cast<size_t>(row) * area.extent.x, area.extent.x, to);
  }
  writes.push_back(area);
  version = ++lastVersion;
}

}  // namespace Engine
