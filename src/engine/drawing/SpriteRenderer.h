#pragma once

#include "Renderer.h"
#include "engine/sprites/Sprite.h"

namespace Engine {

// Shows a picture in the world, its middle where the object stands. Without a sprite it shows nothing.
class SpriteRenderer final : public Renderer {
 public:
  void Describe(Fields& fields) override;

  Ref<Sprite> sprite;

  // In the object's own space.
  Rect Bounds() const;
  void Draw(Brush& brush) const override;
};

}  // namespace Engine
