/*
 * Keeps the groups that are switched on and lays them out together. Measuring runs from the
 * innermost group outwards, because a group's wanted size is read by the one around it through
 * SizeOf. Placing runs inwards, because Room reads the size that the outer group has just given.
 * Derived groups supply Measure and Place and build them from the helpers below.
 */
#include "LayoutGroup.h"

#include <algorithm>

#include "engine/scenes/World.h"

namespace Engine {

static std::vector<Ref<LayoutGroup>> groups;  // that are switched on

void LayoutGroup::Padding::Describe(Fields& fields) { fields(NAMED(left, right, top, bottom)); }

void LayoutGroup::Describe(Fields& fields) { fields(NAMED(padding, alignment)); }

void LayoutGroup::OnCreated() { Owner().EnsureRect(); }

void LayoutGroup::OnEnabled() { groups.push_back(this); }

void LayoutGroup::OnDisabled() { std::erase(groups, Ref<LayoutGroup>(this)); }

static int DepthOf(const LayoutGroup& group) {
  int depth = 0;
  for (const SceneObject* object = &group.Owner(); object; object = object->Parent()) ++depth;
  return depth;
}

void LayoutGroup::ArrangeAll() {
  std::vector<std::pair<int, LayoutGroup*>> outermostFirst;
  for (const Ref<LayoutGroup>& group : groups) {
    if (group && group->Running()) outermostFirst.push_back({DepthOf(*group), group.Get()});
  }
  // Groups of equal depth stay in the order in which they were switched on.
  std::stable_sort(outermostFirst.begin(), outermostFirst.end(),
                   [](const auto& a, const auto& b) { return a.first < b.first; });
  // Widths are final before heights are measured, so a height may depend on the width.
  for (const int axis : {0, 1}) {
    for (size_t i = outermostFirst.size(); i-- > 0;) {
      LayoutGroup& group = *outermostFirst[i].second;
      Guard(group, "layout", [&] { group.Measure(axis); });
    }
    for (const auto& [depth, group] : outermostFirst) {
      Guard(*group, "layout", [&] { group->Place(axis); });
    }
  }
}

std::vector<RectTransform*> LayoutGroup::CollectChildren() const {
  std::vector<RectTransform*> children;
  for (const auto& child : Owner().Children()) {
    if (!child->Active() || !child->Rect()) continue;
    const auto element = child->Get<LayoutElement>();
    if (!element || !element->ignoreLayout) children.push_back(child->Rect());
  }
  return children;
}

LayoutSize LayoutGroup::SizeOf(const RectTransform& child, int axis) {
  LayoutSize size;
  bool isSaid = false;
  int priorities[3] = {};
  const auto take = [](float& value, int& decided, float said, int priority) {
    // Minimum, preferred and flexible are decided separately. A minimum of 50 at priority 0 and
    // one of 30 at priority 1 give 30, in whichever order they come; at equal priority the larger
    // counts.
    if (said < 0 || (value >= 0 && priority < decided)) return;
    value = priority == decided ? std::max(value, said) : said;
    decided = priority;
  };
  for (const auto& component : child.Owner().Components()) {
    const auto element = component->Running() ? dynamic_cast<const ILayoutElement*>(component.get()) : nullptr;
    if (!element) continue;
    // Set even if the element names no size: the child then ends at 0 instead of keeping its own.
    isSaid = true;
    const LayoutSize said = element->SizeAlong(axis);
    take(size.minimum, priorities[0], said.minimum, element->LayoutPriority());
    take(size.preferred, priorities[1], said.preferred, element->LayoutPriority());
    take(size.flexible, priorities[2], said.flexible, element->LayoutPriority());
  }
  if (!isSaid) size.minimum = size.preferred = child.Size()[axis];
  size.minimum = std::max(size.minimum, 0.0f);
  // Comes after the minimum is settled, so that preferred is never below it.
  size.preferred = std::max(size.preferred, size.minimum);
  size.flexible = std::max(size.flexible, 0.0f);
  return size;
}

float LayoutGroup::Room(int axis) const { return Owner().Rect()->Size()[axis] - padding.Along(axis); }

float LayoutGroup::StartFor(float size, int axis) const {
  const int place = static_cast<int>(alignment);
  // Alignment counts row by row in threes: MiddleRight is 5, so 5 % 3 = 2 gives the share 1 across
  // and 5 / 3 = 1 gives 0.5 down.
  const float share = static_cast<float>(axis == 0 ? place % 3 : place / 3) / 2;
  return (axis == 0 ? padding.left : padding.top) + (Room(axis) - size) * share;
}

void LayoutGroup::PlaceChild(RectTransform& child, int axis, float start, float size) const {
  const Rect area = Owner().Rect()->LocalRect();
  child.SetSize(axis, size);
  // Heights count upwards but start counts down from the top: with the top at 100, a start of 10
  // and a size of 30, the lower edge is at 60.
  const float lower = axis == 0 ? area.min.x + start : area.max.y - start - size;
  child.Owner().localPosition[axis] = lower + child.Pivot()[axis] * size;
}

}  // namespace Engine
