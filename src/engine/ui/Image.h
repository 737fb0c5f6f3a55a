#pragma once

#include "Graphic.h"
#include "engine/sprites/Sprite.h"

namespace Engine {

// Shows a picture in a rectangle. Without a sprite it shows nothing.
class Image : public Graphic {
 public:
  void Describe(Fields& fields) override;

  Ref<Sprite> sprite;

  // How much of it is shown, from 0 to 1, and towards which side it grows: a bar that fills, a clock that runs.
  enum class Fill { Right, Left, Up, Down, Clockwise, Counterclockwise };
  Fill fillDirection = Fill::Right;
  float fillAmount = 1;

  // The parts at the edges that keep their size while the middle is stretched, in units of the sprite: a panel's frame,
  // the round ends of a button. Left and bottom, right and top.
  Rect border;
  // Keeps the shape of the picture and leaves the rest of the rectangle empty.
  bool preserveAspect = false;

  void Draw(Brush& brush) const override;

 private:
  void DrawSlices(Brush& brush, const Patch& patch, const Rect& area) const;
  void DrawClock(Brush& brush, const Patch& patch, const Rect& area) const;
};

}  // namespace Engine
