#pragma once

#include "LayoutGroup.h"

namespace Engine {

// Lays out its children in cells of one size, row by row from the top, or column by column from the left. When the last
// row is not full, the alignment says where it stands.
class GridLayoutGroup : public LayoutGroup {
 public:
  void Describe(Fields& fields) override;

  glm::vec2 cellSize{100};
  // Cells grow up to this where the rectangle has room: a few lines stand as well on a page as many.
  glm::vec2 largestCell{0};
  glm::vec2 spacing{0};
  // How many columns it has or, with fixed rows, how many rows.
  int constraintCount = 1;
  bool hasFixedRows = false;
  bool goesByColumns = false;

 protected:
  void Measure(int axis) override;
  void Place(int axis) override;

 private:
  // Columns and rows.
  glm::ivec2 Cells() const;
  float GrownCell(int axis) const;

  std::vector<RectTransform*> children;
};

}  // namespace Engine
