#pragma once

#include "LayoutGroup.h"

namespace Engine {

// Lays out its children in a row, from the left, or in a column, from the top.
class LinearLayoutGroup : public LayoutGroup {
 public:
  void Describe(Fields& fields) override;

  bool isColumn = false;
  float spacing = 0;
  bool shrinks = false;  // where the children have no room, they are drawn smaller

 protected:
  virtual bool IsColumn() const { return isColumn; }
  void Measure(int axis) override;
  void Place(int axis) override;

  std::vector<RectTransform*> children;  // as they were collected for this layout

 private:
  void PlaceInLine(int axis);
};

}  // namespace Engine
