#pragma once

#include "Canvas.h"
#include "engine/scenes/SceneObject.h"

namespace Engine {

// A point of the screen as an object on a canvas sees it: where the finger is in a list.
inline glm::vec2 FromScreen(glm::vec2 point, const SceneObject& space) {
  Canvas* const canvas = Canvas::Above(space);
  Camera* const camera = canvas ? canvas->ViewCamera() : nullptr;
  return space.ToLocal(camera ? camera->ScreenToWorld({point, 0}) : glm::vec3(point, 0));
}

}  // namespace Engine
