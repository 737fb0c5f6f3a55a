#pragma once

#include "Graphic.h"
#include "engine/sprites/Sprite.h"

namespace Engine {

// Shows any part of a picture in a rectangle, such as a downloaded photo that fills screens of every shape.
class RawImage final : public Graphic {
 public:
  void Describe(Fields& fields) override;

  Ref<Sprite> sprite;
  // In shares of the picture's size. Beyond 0 and 1 the picture is repeated.
  Rect uvRect{{0, 0}, {1, 1}};

  void Draw(Brush& brush) const override;
};

}  // namespace Engine
