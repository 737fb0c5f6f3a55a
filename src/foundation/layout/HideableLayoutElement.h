#pragma once

#include "engine/Engine.h"

namespace Foundation {

// Lets a view leave its layout group and come back with the sizes that it had, or was given meanwhile. While it is
// hidden the group gives it no room; its getters still tell its own sizes.
class HideableLayoutElement : public LayoutElement {
 public:
  bool IsHidden() const { return hidden; }
  void SetHidden(bool value) { hidden = value; }
  LayoutSize SizeAlong(int axis) const override { return hidden ? LayoutSize() : LayoutElement::SizeAlong(axis); }

  // The sizes that ResetLayout returns to: at first those of the content.
  void SetOriginalLayout();
  void ResetLayout();
  // Takes over sizes and priority, and from another hideable element all else that it knows.
  void ReplicateLayout(const LayoutElement& other);

 protected:
  void OnCreated() override { SetOriginalLayout(); }

 private:
  // Along both axes.
  using Sizes = std::array<LayoutSize, 2>;
  static Sizes SizesOf(const LayoutElement& element);
  void SetSizes(const Sizes& sizes);

  bool hidden = false;
  Sizes originalLayout;
};

}  // namespace Foundation
