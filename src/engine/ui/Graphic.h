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
  // Whether a touch at that point of the object's space lands on it.
  virtual bool Covers(glm::vec2 point) const { return Area().Contains(point); }

  bool Appear(const Scope& scope, DrawOrder& order) const override;

 protected:
  void OnCreated() override;
};

}  // namespace Engine
