#include "SpriteRenderer.h"

#include "Brush.h"

namespace Engine {

static const Registered<SpriteRenderer> registeredSpriteRenderer;

void SpriteRenderer::Describe(Fields& fields) {
  Renderer::Describe(fields);
  fields(NAMED(sprite));
}

Rect SpriteRenderer::Bounds() const {
  if (!sprite) return {};
  const glm::vec2 half = sprite->Size() * 0.5f;
  return {sprite->middle - half, sprite->middle + half};
}

void SpriteRenderer::Draw(Brush& brush) const {
  if (sprite) brush.Draw(*sprite, Bounds(), Dip(brush));
}

}  // namespace Engine
