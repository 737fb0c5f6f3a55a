#pragma once

#include "Input.h"

namespace Engine {

// What a finger or the mouse does from its press to its release. Once that has ended something, it is used: what has
// come up since isn't meant by the rest of it.
class Touch {
 public:
  // The one that has begun last, counted from 1 on; 0 when there is none in this frame. A thumb that rests on the
  // screen isn't what the other hand does.
  static int Current() { return Input::Pressed() || Input::Held() || Input::Released() ? count : 0; }
  static void Use() { used = Current(); }
  static bool IsUsed() { return Current() != 0 && Current() == used; }

 private:
  friend class Input;

  static inline int count = 0, used = 0;
};

}  // namespace Engine
