/*
 * Works out one side of the grid's cells from the room there is, and the other side from their
 * aspect ratio.
 */
#include "GridLayoutCellSizeAdjuster.h"

namespace Foundation {

static const Registered<GridLayoutCellSizeWidthAdjuster> registeredGridLayoutCellSizeWidthAdjuster;
static const Registered<GridLayoutCellSizeHeightAdjuster> registeredGridLayoutCellSizeHeightAdjuster;

void GridLayoutCellSizeAdjuster::AdjustCellSizes() {
  const auto grid = Get<GridLayoutGroup>();
  const RectTransform* rect = Owner().Rect();
  if (!grid || !rect) return;
  const int axis = adjustedAxis, other = 1 - axis;
  const auto count = static_cast<float>(std::max(1, grid->constraintCount));
  // A width of 320 with 3 columns and a spacing of 10 leaves 300, so 100 each; a ratio of 2:1 then
  // makes the cells 50 high.
  const float size = (rect->Size()[axis] - grid->spacing[axis] * (count - 1)) / count;
  grid->cellSize[axis] = size;
  grid->cellSize[other] = size * cellAspectRatio[other] / cellAspectRatio[axis];
}

}  // namespace Foundation
