#pragma once

#include <concepts>
#include <cstdint>
#include <glm/vec2.hpp>

#include "engine/objects/Ref.h"

namespace Engine {

class SceneObject;

// What a finger or the mouse does.
struct PointerEvent {
  int id = 0;                    // 0 is the mouse, or the first finger
  glm::vec2 position{};          // on the screen, in pixels from the lower left corner
  Ref<SceneObject> pressObject;  // on which the press began
};

// A component that the player can touch. Each event goes to the nearest object, from the one that was hit upwards, that
// has a component with this hook. So the list around some tiles can be dragged while each of them can be clicked.
//
// A release comes as up, click and end of the drag. A drag takes the press away from whatever it does not move: that
// gets its up when the drag begins, and no click.
class IPointerHandler {
 public:
  virtual ~IPointerHandler() = default;

  virtual void OnPointerDown(const PointerEvent&) {}
  virtual void OnPointerUp(const PointerEvent&) {}
  virtual void OnPointerClick(const PointerEvent&) {}
  // A finger that is lifted stays where it was: the exit comes when it slides off, or is put down elsewhere.
  virtual void OnPointerEnter(const PointerEvent&) {}
  virtual void OnPointerExit(const PointerEvent&) {}
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent&) {}
  virtual void OnEndDrag(const PointerEvent&) {}
};

enum class PointerHook : std::uint8_t { Down, Up, Click, Enter, Exit, BeginDrag, Drag, EndDrag };

// Which of the hooks a class has, a bit for each. One of its own is out of reach, or belongs to another class.
template <class T>
constexpr std::uint8_t PointerHooksOf() {
  if constexpr (std::derived_from<T, IPointerHandler>) {
    using Empty = void (IPointerHandler::*)(const PointerEvent&);
#define HAS(hook) \
  !requires { requires std::same_as<decltype(&T::hook), Empty>; }
    const bool has[] = {HAS(OnPointerDown), HAS(OnPointerUp), HAS(OnPointerClick), HAS(OnPointerEnter),
                        HAS(OnPointerExit), HAS(OnBeginDrag), HAS(OnDrag),         HAS(OnEndDrag)};
#undef HAS
    int hooks = 0;
    for (int hook = 0; hook < 8; ++hook) hooks |= has[hook] << hook;
    return static_cast<std::uint8_t>(hooks);
  }
  return 0;
}

}  // namespace Engine
