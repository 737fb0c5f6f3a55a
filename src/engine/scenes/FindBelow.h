#pragma once

#include "SceneObject.h"

namespace Engine {

// The object at a path like "Panel/Rays" below another one, or nullptr.
inline SceneObject* FindBelow(SceneObject& object, std::string_view path) {
  SceneObject* found = &object;
  while (found && !path.empty()) {
    const std::string_view step = path.substr(0, path.find('/'));
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    found = found->Child(step);
  }
  return found;
}

}  // namespace Engine
