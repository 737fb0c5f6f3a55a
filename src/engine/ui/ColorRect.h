#pragma once

#include "Graphic.h"

namespace Engine {

// Fills its rectangle with one colour: a dimmed background, the ground of a panel.
class ColorRect final : public Graphic {
 public:
  void Draw(Brush& brush) const override;
};

}  // namespace Engine
