/*
 * Changes only the order in which the base class gets its children; the row or column is chosen by
 * IsColumn.
 */
#include "ZSortedLayoutGroup.h"

namespace Foundation {

static const Registered<HorizontalZSortedLayoutGroup> registeredHorizontalZSortedLayoutGroup;
static const Registered<VerticalZSortedLayoutGroup> registeredVerticalZSortedLayoutGroup;

std::vector<RectTransform*> ZSortedLayoutGroup::CollectChildren() const {
  auto sorted = LinearLayoutGroup::CollectChildren();
  const auto depth = [](const RectTransform* child) { return child->Owner().localPosition.z; };
  // Stable, so children of equal depth keep the order in which the base collected them.
  std::stable_sort(sorted.begin(), sorted.end(), [&](auto* one, auto* other) { return depth(one) < depth(other); });
  return sorted;
}

}  // namespace Foundation
