#include "SpriteRenderer.h"

#include "Brush.h"

namespace Engine {

static const Registered<SpriteRenderer> registeredSpriteRenderer;

void SpriteRenderer::Describe(Fields& fields) {
  Renderer::Describe(fields);
  fields(NAMED(sprite));
}

Rect SpriteRenderer::Bounds() const {
  const glm::vec2 half = sprite ? sprite->Size() * 0.5f : glm::vec2(0);
  return {-half, half};
}

void SpriteRenderer::Draw(Brush& brush) const {
  if (sprite) brush.Draw(*sprite, Bounds(), color);
}

}  // namespace Engine
