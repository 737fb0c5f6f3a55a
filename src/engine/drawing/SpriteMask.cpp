#include "SpriteMask.h"

#include "Brush.h"

namespace Engine {

static const Registered<SpriteMask> registeredSpriteMask;

void SpriteMask::Describe(Fields& fields) { fields(NAMED(sprite)); }

void SpriteMask::Draw(Brush& brush) const {
  if (!sprite) return;
  const glm::vec2 half = sprite->Size() * 0.5f;
  brush.Draw(*sprite, {-half, half}, {});
}

}  // namespace Engine
