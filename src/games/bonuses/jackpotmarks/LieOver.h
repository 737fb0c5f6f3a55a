#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Puts something right over a place, as large as that, though it may belong to another scene. Its depth stays.
inline void LieOver(SceneObject& object, const SceneObject& place, glm::vec2 offset = {0, 0}) {
  if (!object.Parent()) return;
  const glm::vec3 there = object.Parent()->ToLocal(place.ToWorld({offset, 0}));
  object.localPosition = {there.x, there.y, object.localPosition.z};
  for (const int axis : {0, 1}) {
    const auto sizeOf = [&](const SceneObject& each) { return glm::length(glm::vec3(each.WorldMatrix()[axis])); };
    object.localScale[axis] = sizeOf(place) / std::max(sizeOf(*object.Parent()), 0.001f);
  }
}

}  // namespace Games::Shared
