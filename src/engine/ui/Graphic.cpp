/*
 * Gives graphics their area and sorting, and makes sure on creation that their object has a
 * rectangle.
 */
#include "Graphic.h"

#include "engine/scenes/RectTransform.h"
#include "engine/scenes/SceneObject.h"

namespace Engine {

void Graphic::Describe(Fields& fields) { fields(NAMED(color, raycastTarget)); }

void Graphic::OnCreated() { Owner().EnsureRect(); }

Rect Graphic::Area() const {
  const RectTransform* rect = Owner().Rect();
  return rect ? rect->LocalRect() : Rect();
}

bool Graphic::Appear(const Scope& scope, DrawOrder& order) const {
  // Without a canvas the caller's order stays.
  if (scope.canvas) order = scope.order;
  return true;
}

}  // namespace Engine
