#pragma once

#include <vector>

#include "IPointerHandler.h"

namespace Engine {

// Finds out what the player touches, and tells it.
class PointerDispatcher {
 public:
  // What lies under a point of the screen, the foremost first: objects with a graphic that takes touches, or with a
  // collider.
  static std::vector<Ref<SceneObject>> ObjectsAt(glm::vec2 position);

  // Calls a hook on an object as if the player had touched it. False when nothing there has that hook.
  static bool Send(const Ref<SceneObject>& object, PointerHook hook, const PointerEvent& event = {});

  // The whole touch, from the press to the click, whatever lies over the object. False when nothing there, or above it,
  // takes any.
  static bool Touch(const Ref<SceneObject>& object);

  // Says that something stands for something else now: a button does the opposite, a list has moved, a notice covers
  // what was there. A press that comes there within a moment is not heard, because it was meant for what it was before.
  static void Renew(const Ref<Component>& changed);

  // Tells what the player has done since the last frame. Part of each frame, before the updates.
  static void Deliver();
};

}  // namespace Engine
