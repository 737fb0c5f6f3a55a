#pragma once

#include "engine/scenes/Component.h"

namespace Engine {

// What a layout group is told about the size of a child along one axis; what is below 0 is not said. The child gets at
// least the minimum, up to the preferred size where there is room, and the flexible ones share what is left. One that
// is told about, but without any size, gets none; a child that nobody tells about keeps its own.
struct LayoutSize {
  float minimum = -1, preferred = -1, flexible = -1;
};

// What has a say in the size that a layout group gives to its object.
class ILayoutElement {
 public:
  virtual ~ILayoutElement() = default;
  virtual LayoutSize SizeAlong(int axis) const = 0;
  // Where several on one object say something, that of the highest priority counts.
  virtual int LayoutPriority() const { return 0; }
};

// The sizes that a view asks of the layout group around it.
class LayoutElement : public Component, public virtual ILayoutElement {
 public:
  void Describe(Fields& fields) override;

  float MinWidth() const { return minWidth; }
  float MinHeight() const { return minHeight; }
  float PreferredWidth() const { return preferredWidth; }
  float PreferredHeight() const { return preferredHeight; }
  float FlexibleWidth() const { return flexibleWidth; }
  float FlexibleHeight() const { return flexibleHeight; }
  virtual void SetMinWidth(float value) { minWidth = value; }
  virtual void SetMinHeight(float value) { minHeight = value; }
  virtual void SetPreferredWidth(float value) { preferredWidth = value; }
  virtual void SetPreferredHeight(float value) { preferredHeight = value; }
  virtual void SetFlexibleWidth(float value) { flexibleWidth = value; }
  virtual void SetFlexibleHeight(float value) { flexibleHeight = value; }

  // The layout group leaves the object alone.
  bool ignoreLayout = false;
  int layoutPriority = 1;

  LayoutSize SizeAlong(int axis) const override;
  int LayoutPriority() const override { return layoutPriority; }

 private:
  float minWidth = -1, minHeight = -1, preferredWidth = -1, preferredHeight = -1, flexibleWidth = -1,
        flexibleHeight = -1;
};

}  // namespace Engine
