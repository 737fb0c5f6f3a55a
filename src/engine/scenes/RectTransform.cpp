/*
 * Works out where a rectangle stands and how large it is from its parent's rectangle. Setters for
 * anchors, pivot and size store their value and call Place, which updates origin and size and goes
 * on to the children when the local rectangle has changed. The object's localPosition is origin
 * plus anchored position, so both must move together.
 */
#include "RectTransform.h"

#include "World.h"

namespace Engine {

static const Registered<RectTransform> registeredRectTransform;

void RectTransform::Describe(Fields& fields) { fields(NAMED(anchorMin, anchorMax, pivot, sizeDelta)); }

void RectTransform::SetAnchors(glm::vec2 min, glm::vec2 max) {
  anchorMin = min;
  anchorMax = max;
  Place();
}

void RectTransform::SetPivot(glm::vec2 value) {
  pivot = value;
  Place();
}

void RectTransform::SetSizeDelta(glm::vec2 value) {
  sizeDelta = value;
  Place();
}

glm::vec2 RectTransform::AnchoredPosition() const { return glm::vec2(Owner().localPosition) - origin; }

void RectTransform::SetAnchoredPosition(glm::vec2 value) {
  Owner().localPosition.x = origin.x + value.x;
  Owner().localPosition.y = origin.y + value.y;
}

glm::vec2 RectTransform::OffsetMin() const { return AnchoredPosition() - sizeDelta * pivot; }

glm::vec2 RectTransform::OffsetMax() const { return AnchoredPosition() + sizeDelta * (glm::vec2(1) - pivot); }

void RectTransform::SetOffsets(glm::vec2 lowerLeft, glm::vec2 upperRight) {
  sizeDelta = upperRight - lowerLeft;
  // Brings origin up to date before the position is counted from it. Offsets of 10 and -10 with
  // pivot 0.5 give a sizeDelta of -20 and an anchored position of 0.
  Place();
  SetAnchoredPosition(lowerLeft + sizeDelta * pivot);
}

void RectTransform::StretchToParent() {
  pivot = glm::vec2(0.5f);
  Owner().localScale = glm::vec3(1);
  SetAnchors({0, 0}, {1, 1});
  SetOffsets({0, 0}, {0, 0});
}

// The size that it would have without a sizeDelta.
static glm::vec2 BetweenAnchors(const RectTransform& rect) {
  const SceneObject* const parent = rect.Owner().Parent();
  const RectTransform* const above = parent ? parent->Rect() : nullptr;
  return above ? above->Size() * (rect.AnchorMax() - rect.AnchorMin()) : glm::vec2(0);
}

// Not counted from the present size: that may be a rounding beside what was asked for, and would be another each time.
void RectTransform::SetSize(int axis, float value) {
  // In a parent 400 wide with anchors at 0 and 1, a width of 300 needs a sizeDelta of -100.
  sizeDelta[axis] = value - BetweenAnchors(*this)[axis];
  Place();
}

void RectTransform::SetSize(glm::vec2 value) {
  sizeDelta = value - BetweenAnchors(*this);
  Place();
}

Rect RectTransform::WorldRect() const {
  const Rect local = LocalRect();
  return {glm::vec2(Owner().ToWorld(glm::vec3(local.min, 0))), glm::vec2(Owner().ToWorld(glm::vec3(local.max, 0)))};
}

Rect RectTransform::RectIn(const SceneObject& space) const {
  const Rect inWorld = WorldRect();
  return {glm::vec2(space.ToLocal(glm::vec3(inWorld.min, 0))), glm::vec2(space.ToLocal(glm::vec3(inWorld.max, 0)))};
}

void RectTransform::Place(bool areNew) {
  const SceneObject* parent = Owner().Parent();
  const RectTransform* above = parent ? parent->Rect() : nullptr;
  const Rect area = above ? above->LocalRect() : Rect();
  const glm::vec2 newOrigin = area.min + area.Size() * (anchorMin + (anchorMax - anchorMin) * pivot);
  // Adding only the difference keeps the anchored position as it was.
  Owner().localPosition += glm::vec3(newOrigin - origin, 0);
  origin = newOrigin;

  const Rect before = placed;
  size = area.Size() * (anchorMax - anchorMin) + sizeDelta;
  placed = LocalRect();
  // Those below depend on the local rectangle alone, so a mere move ends here.
  if (placed == before && !areNew) return;
  // The flag keeps a rectangle from being listed again while its change is still noted.
  if (!std::exchange(changeNoted, true)) World::Instance().changedRects.push_back(this);
  for (const auto& child : Owner().Children()) {
    if (RectTransform* below = child->Rect()) below->Place(areNew);
  }
}

// A copy begins where its original stands.
void RectTransform::StandLike(const RectTransform& original) {
  size = original.size;
  // Place shifts the object by the change of origin, so a copy that began with another origin
  // would be moved by its first Place.
  origin = original.origin;
  placed = original.placed;
}

}  // namespace Engine
