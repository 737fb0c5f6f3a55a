#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Keeps something right over a place, though it may belong to another scene: a reel bounces, the screen turns. It is as
// large as what lies there, times the sizes that it and its parent have, which clips may change. Its depth stays.
class LiesOver {
 public:
  void Put(SceneObject& object, const SceneObject& place, glm::vec2 offset = {0, 0}) {
    const SceneObject* const parent = object.Parent();
    if (!parent) return;
    const glm::vec3 there = parent->ToLocal(place.ToWorld({offset, 0}));
    object.localPosition = {there.x, there.y, object.localPosition.z};
    const SceneObject* const around = parent->Parent();
    for (const int axis : {0, 1}) {
      const auto sizeOf = [&](const SceneObject& each) { return glm::length(glm::vec3(each.WorldMatrix()[axis])); };
      float& scale = object.localScale[axis];
      if (scale != given[axis]) own[axis] = scale;
      scale = given[axis] = own[axis] * sizeOf(place) / std::max(around ? sizeOf(*around) : 1, 0.001f);
    }
  }

 private:
  glm::vec2 own{1}, given{0};  // its scale as somebody else has set it, and as it is here
};

}  // namespace Games::Shared
