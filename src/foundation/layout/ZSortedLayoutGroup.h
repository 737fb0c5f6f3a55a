#pragma once

#include "engine/Engine.h"
#include "engine/ui/LinearLayoutGroup.h"

namespace Foundation {

// Lays out its children by their depth, the smallest z first, whatever their order in the tree is.
class ZSortedLayoutGroup : public LinearLayoutGroup {
 protected:
  std::vector<RectTransform*> CollectChildren() const override;
};

class HorizontalZSortedLayoutGroup final : public ZSortedLayoutGroup {
 protected:
  bool IsColumn() const override { return false; }
};

class VerticalZSortedLayoutGroup final : public ZSortedLayoutGroup {
 protected:
  bool IsColumn() const override { return true; }
};

}  // namespace Foundation
