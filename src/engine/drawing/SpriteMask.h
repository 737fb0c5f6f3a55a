#pragma once

#include "Drawable.h"
#include "engine/sprites/Sprite.h"

namespace Engine {

// The shape of a picture, outside of which a SortingGroup that names this mask shows nothing: sparks within the digits
// of a multiplier.
class SpriteMask final : public Drawable {
 public:
  void Describe(Fields& fields) override;

  Ref<Sprite> sprite;

  // In the object's own space.
  Rect Bounds() const;
  // Only as a shape.
  void Draw(Brush& brush) const override;
};

}  // namespace Engine
