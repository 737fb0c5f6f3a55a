/*
 * Places children in a grid of equal cells, one axis at a time. Measure must run for axis 0 first,
 * because it collects the children that everything else counts. It asks for room at cellSize, and
 * Place then lets the cells grow into the room there is.
 */
#include "GridLayoutGroup.h"

#include <algorithm>

#include "engine/scenes/RectTransform.h"

namespace Engine {

static const Registered<GridLayoutGroup> registeredGridLayoutGroup;

void GridLayoutGroup::Describe(Fields& fields) {
  LayoutGroup::Describe(fields);
  fields(NAMED(cellSize, largestCell, spacing, constraintCount, hasFixedRows, goesByColumns));
}

glm::ivec2 GridLayoutGroup::Cells() const {
  const int fixed = std::max(1, constraintCount);
  // Rounds up: 7 children in 3 columns need 3 rows.
  const int others = (static_cast<int>(children.size()) + fixed - 1) / fixed;
  return hasFixedRows ? glm::ivec2(others, fixed) : glm::ivec2(fixed, others);
}

float GridLayoutGroup::GrownCell(int axis) const {
  // There is one gap fewer than cells, so one is added first: 320 of room, 3 cells and gaps of 10
  // give 100.
  const float room = (Room(axis) + spacing[axis]) / static_cast<float>(std::max(1, Cells()[axis])) - spacing[axis];
  return std::max(cellSize[axis], std::min(largestCell[axis], room));
}

void GridLayoutGroup::Measure(int axis) {
  if (axis == 0) children = CollectChildren();
  const auto cells = static_cast<float>(Cells()[axis]);
  // Without cells, the gap taken off would make this negative.
  const float size = padding.Along(axis) + std::max(0.0f, cells * (cellSize[axis] + spacing[axis]) - spacing[axis]);
  wanted[axis] = {size, size, 0};
}

void GridLayoutGroup::Place(int axis) {
  const float cellLength = GrownCell(axis), step = cellLength + spacing[axis];
  // Along the way that a row or column takes, and from one to the next.
  const int length = goesByColumns ? Cells().y : Cells().x;
  const bool isAlong = (axis == 1) == goesByColumns;
  const int count = static_cast<int>(children.size());
  for (int i = 0; i < count; ++i) {
    const int line = i / length;
    // The last row may be shorter than the others, and stands as the alignment says, too.
    const int cells = isAlong ? std::min(length, count - line * length) : Cells()[axis];
    const float start = StartFor(static_cast<float>(cells) * step - spacing[axis], axis);
    PlaceChild(*children[i], axis, start + static_cast<float>(isAlong ? i % length : line) * step, cellLength);
  }
}

}  // namespace Engine
