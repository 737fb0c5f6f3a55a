/*
 * Puts children one after another along one axis and aligns each by itself on the other. Measure
 * adds up or compares what they want and leaves it in wanted, from which PlaceInLine shares out
 * the room that was really given.
 */
#include "LinearLayoutGroup.h"

#include <algorithm>

#include "engine/scenes/RectTransform.h"

namespace Engine {

static const Registered<LinearLayoutGroup> registeredLinearLayoutGroup;

void LinearLayoutGroup::Describe(Fields& fields) {
  LayoutGroup::Describe(fields);
  fields(NAMED(isColumn, spacing, shrinks));
}

void LinearLayoutGroup::Measure(int axis) {
  // Collected once, for the width; the later passes of the layout use the same list, so this one
  // must come first.
  if (axis == 0) children = CollectChildren();
  const bool inLine = (axis == 1) == IsColumn();
  LayoutSize sum{0, 0, 0};
  for (const RectTransform* child : children) {
    const LayoutSize size = SizeOf(*child, axis);
    sum.minimum = inLine ? sum.minimum + size.minimum : std::max(sum.minimum, size.minimum);
    sum.preferred = inLine ? sum.preferred + size.preferred : std::max(sum.preferred, size.preferred);
    sum.flexible = inLine ? sum.flexible + size.flexible : std::max(sum.flexible, size.flexible);
  }
  // The check for an empty list also keeps size() - 1 from wrapping around.
  const float gaps = inLine && !children.empty() ? spacing * static_cast<float>(children.size() - 1) : 0;
  wanted[axis] = {sum.minimum + gaps + padding.Along(axis), sum.preferred + gaps + padding.Along(axis), sum.flexible};
}

void LinearLayoutGroup::Place(int axis) {
  if ((axis == 1) == IsColumn()) return PlaceInLine(axis);
  for (RectTransform* child : children) {
    const LayoutSize size = SizeOf(*child, axis);
    const float most = size.flexible > 0 ? Room(axis) : size.preferred;
    // The minimum wins even where it is larger than the room.
    const float given = std::max(size.minimum, std::min(most, Room(axis)));
    PlaceChild(*child, axis, StartFor(given, axis), given);
  }
}

void LinearLayoutGroup::PlaceInLine(int axis) {
  const LayoutSize& all = wanted[axis];
  // The wanted sizes include the padding, so it is added back before they are compared.
  const float room = Room(axis) + padding.Along(axis);
  // How far children get from minimum to preferred: 100 and 200 in a room of 150 give 0.5.
  const float shrunk = all.preferred > all.minimum ? (room - all.minimum) / (all.preferred - all.minimum) : 1;
  const float spare = std::max(0.0f, room - all.preferred);
  const float least = all.minimum - padding.Along(axis);
  const float scale = shrinks && least > Room(axis) ? std::max(Room(axis), 0.0f) / least : 1;
  float start = StartFor(std::min(room, all.preferred) - padding.Along(axis), axis);
  // Flexible children use up the spare room, which leaves nothing to align.
  if (all.flexible > 0) start = axis == 0 ? padding.left : padding.top;
  for (RectTransform* child : children) {
    const LayoutSize size = SizeOf(*child, axis);
    float given = size.minimum + (size.preferred - size.minimum) * std::clamp(shrunk, 0.0f, 1.0f);
    // A spare 60 between flexible sizes of 1 and 2 becomes 20 and 40.
    if (all.flexible > 0) given += spare * size.flexible / all.flexible;
    PlaceChild(*child, axis, start, given);
    if (shrinks) {  // towards its own middle, or wherever its pivot is
      child->Owner().localScale = glm::vec3(scale);
      // Scaling draws a child in towards its pivot. This moves it back to its left or upper edge:
      // 100 wide, pivot 0.5 and scale 0.75 give -12.5.
      child->Owner().localPosition[axis] += (static_cast<float>(axis) - child->Pivot()[axis]) * given * (1 - scale);
    }
    start += (given + spacing) * scale;
  }
}

}  // namespace Engine
