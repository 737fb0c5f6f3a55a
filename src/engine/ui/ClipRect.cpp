#include "ClipRect.h"

#include "engine/scenes/RectTransform.h"
#include "engine/scenes/SceneObject.h"

namespace Engine {

static const Registered<ClipRect> registeredClipRect;

bool ClipRect::Enter(Scope& scope) const {
  const RectTransform* rect = Owner().Rect();
  if (!rect) return true;
  const Rect local = rect->LocalRect();
  const glm::vec2 one(scope.toScreen * glm::vec4(local.min, 0, 1)), two(scope.toScreen * glm::vec4(local.max, 0, 1));
  scope.Clip({glm::min(one, two), glm::max(one, two)});
  return scope.clip.min.x < scope.clip.max.x && scope.clip.min.y < scope.clip.max.y;
}

}  // namespace Engine
