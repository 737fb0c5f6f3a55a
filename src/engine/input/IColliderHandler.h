#pragma once

namespace Engine {

// A component on the object of a collider that hears how the mouse or the first finger presses that collider. Where the
// pointer is, Input tells. Symbols, pick objects and wheels in the games are touched this way.
class IColliderHandler {
 public:
  virtual ~IColliderHandler() = default;

  virtual void OnColliderDown() {}
  // Where the press began, wherever the pointer is now.
  virtual void OnColliderUp() {}
  // After the up, when the pointer is still over the collider.
  virtual void OnColliderClick() {}
  virtual void OnColliderEnter() {}
  virtual void OnColliderExit() {}
  // In every frame in which the press goes on.
  virtual void OnColliderDrag() {}
};

}  // namespace Engine
