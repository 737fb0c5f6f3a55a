#pragma once

#include <vector>

#include "LayoutElement.h"

namespace Engine {

class RectTransform;

// Lays out the rectangles of its children, in every frame. First each group learns how much room its children want, the
// innermost first; then each gives its children their places, the outermost first.
class LayoutGroup : public Component, public virtual ILayoutElement {
 public:
  struct Padding {
    float left = 0, right = 0, top = 0, bottom = 0;
    void Describe(Fields& fields);
    float Along(int axis) const { return axis == 0 ? left + right : top + bottom; }
  };
  enum class Alignment {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
  };

  void Describe(Fields& fields) override;

  Padding padding;
  Alignment alignment = Alignment::UpperLeft;

  // What the children want together, and no say in it for lower priorities than that of a LayoutElement beside it.
  LayoutSize SizeAlong(int axis) const override { return wanted[axis]; }

  // Part of the frame. Code that cannot wait for it may call it as well.
  static void ArrangeAll();

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  // Along the width (axis 0) and the height (axis 1).
  virtual void Measure(int axis) = 0;
  virtual void Place(int axis) = 0;
  // The active children that take part, in their order.
  virtual std::vector<RectTransform*> CollectChildren() const;

  static LayoutSize SizeOf(const RectTransform& child, int axis);
  // Gives a child its place, counted from the left or upper edge of the group.
  void PlaceChild(RectTransform& child, int axis, float start, float size) const;
  // Where the children begin so that they stand as the alignment says.
  float StartFor(float size, int axis) const;
  float Room(int axis) const;

  LayoutSize wanted[2];
};

}  // namespace Engine
