#pragma once

#include <glm/vec2.hpp>

#include "Component.h"
#include "engine/math/Rect.h"

namespace Engine {

// Gives a scene object a rectangle that follows the one of its parent: pinned to a point of it, or stretched along with
// it. The anchors are that point, or the corners of that area, as shares of the parent's size; sizeDelta is what the
// rectangle measures beyond the area between them. The pivot is the point of the rectangle that stands at the object's
// position and around which it turns.
//
//   "rect": { "anchorMin": [0, 0], "anchorMax": [1, 0], "pivot": [0.5, 0], "sizeDelta": [0, 120] }   // a strip below
//
// Sizes and positions are right at any time; the notice OnRectChanged comes once a frame, when all have settled.
class RectTransform final : public Component {
 public:
  void Describe(Fields& fields) override;

  glm::vec2 AnchorMin() const { return anchorMin; }
  glm::vec2 AnchorMax() const { return anchorMax; }
  void SetAnchors(glm::vec2 min, glm::vec2 max);
  glm::vec2 Pivot() const { return pivot; }
  void SetPivot(glm::vec2 value);
  glm::vec2 SizeDelta() const { return sizeDelta; }
  void SetSizeDelta(glm::vec2 value);

  // Where the pivot stands as seen from the anchors.
  glm::vec2 AnchoredPosition() const;
  void SetAnchoredPosition(glm::vec2 value);
  // How far the lower left and the upper right corner stand from those of the area between the anchors.
  glm::vec2 OffsetMin() const;
  glm::vec2 OffsetMax() const;
  void SetOffsets(glm::vec2 lowerLeft, glm::vec2 upperRight);
  // Covers the parent, with scale 1.
  void StretchToParent();

  glm::vec2 Size() const { return size; }
  // Makes it that wide (axis 0) or high (axis 1), whatever the anchors are.
  void SetSize(int axis, float value);
  void SetSize(glm::vec2 value);
  // In the object's own space, where the pivot is the origin.
  Rect LocalRect() const { return {-pivot * size, (glm::vec2(1) - pivot) * size}; }
  // The two corners in the world. Turned rectangles are not looked after.
  Rect WorldRect() const;
  // The same as another object sees them.
  Rect RectIn(const SceneObject& space) const;

 protected:
  void OnAnimated() override { Place(); }

 private:
  friend class SceneLoader;
  friend class SceneObject;
  friend class TreeCopy;
  friend class World;

  // Follows the parent's rectangle and takes along those below; all of them when they are new.
  void Place(bool areNew = false);
  void StandLike(const RectTransform& original);

  glm::vec2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f}, sizeDelta{100};
  glm::vec2 size{100};
  glm::vec2 origin{};  // where the anchors put the pivot, in the parent's space
  Rect placed;         // the rectangle that those below have seen last
  bool changeNoted = false;
};

}  // namespace Engine
