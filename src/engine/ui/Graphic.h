#pragma once

#include "engine/drawing/Drawable.h"

namespace Engine {

// Draws something into the rectangle of its object: an image, a text. It is sorted with its canvas and, inside it, by
// the tree. Touches land on the foremost graphic that takes them.
class Graphic : public Drawable {
 public:
  void Describe(Fields& fields) override;

  Color color;
  bool raycastTarget = true;

  // The object's rectangle, in its own space.
  Rect Area() const;

  bool Appear(const Scope& scope, DrawOrder& order) const override;
  bool Covers(glm::vec2 point) const override { return raycastTarget && Area().Contains(point); }

 protected:
  void OnCreated() override;
};

}  // namespace Engine
