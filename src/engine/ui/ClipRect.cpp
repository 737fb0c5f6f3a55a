#include "ClipRect.h"

#include "engine/scenes/RectTransform.h"
#include "engine/scenes/SceneObject.h"

namespace Engine {

static const Registered<ClipRect> registeredClipRect;

bool ClipRect::Enter(Scope& scope) const {
  const RectTransform* rect = Owner().Rect();
  if (!rect) return true;
  const Rect local = rect->LocalRect();
  // All four count: what leans to one side is wider than from one corner to the opposite one.
  const auto corner = [&](float x, float y) { return glm::vec2(scope.toScreen * glm::vec4(x, y, 0, 1)); };
  const glm::vec2 one = corner(local.min.x, local.min.y), two = corner(local.max.x, local.max.y);
  const glm::vec2 three = corner(local.min.x, local.max.y), four = corner(local.max.x, local.min.y);
  const glm::vec2 min = glm::min(glm::min(one, two), glm::min(three, four));
  const glm::vec2 max = glm::max(glm::max(one, two), glm::max(three, four));
  scope.Clip({min, max});
  return scope.clip.min.x < scope.clip.max.x && scope.clip.min.y < scope.clip.max.y;
}

}  // namespace Engine
