#pragma once

#include "engine/Engine.h"
#include "engine/ui/GridLayoutGroup.h"

namespace Foundation {

// Sizes the cells of the grid beside it so that its columns fill the width, or its rows the height, and the cells keep
// their shape.
class GridLayoutCellSizeAdjuster : public Component {
 public:
  void Describe(Fields& fields) override { fields("CellAspectRatio", cellAspectRatio); }

  // Width and height in any measure. Counts from the next adjustment on.
  void SetCellAspectRatio(glm::vec2 aspectRatio) { cellAspectRatio = aspectRatio; }
  void AdjustCellSizes();

 protected:
  explicit GridLayoutCellSizeAdjuster(int axis) : adjustedAxis(axis) {}

  void OnEnabled() override { AdjustCellSizes(); }
  void OnParentChanged() override { AdjustCellSizes(); }
  void OnRectChanged() override { AdjustCellSizes(); }

 private:
  int adjustedAxis;
  glm::vec2 cellAspectRatio{1};
};

class GridLayoutCellSizeWidthAdjuster final : public GridLayoutCellSizeAdjuster {
 public:
  GridLayoutCellSizeWidthAdjuster() : GridLayoutCellSizeAdjuster(0) {}
};

class GridLayoutCellSizeHeightAdjuster final : public GridLayoutCellSizeAdjuster {
 public:
  GridLayoutCellSizeHeightAdjuster() : GridLayoutCellSizeAdjuster(1) {}
};

}  // namespace Foundation
