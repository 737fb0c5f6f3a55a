#include "SpriteMask.h"

#include "Brush.h"

namespace Engine {

static const Registered<SpriteMask> registeredSpriteMask;

void SpriteMask::Describe(Fields& fields) { fields(NAMED(sprite)); }

Rect SpriteMask::Bounds() const {
  const glm::vec2 half = sprite ? sprite->Size() * 0.5f : glm::vec2(0);
  return {-half, half};
}

void SpriteMask::Draw(Brush& brush) const {
  if (sprite) brush.Draw(*sprite, Bounds(), {});
}

}  // namespace Engine
