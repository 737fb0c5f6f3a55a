#pragma once

#include "engine/math/Rect.h"
#include "engine/objects/Event.h"

namespace Engine {

// What the player looks at: a window, the whole display of a phone, or only a size that a test has chosen. In pixels,
// from the lower left corner.
class Screen {
 public:
  static glm::vec2 Size() { return current.size; }
  static float AspectRatio() { return current.size.x / current.size.y; }
  // Where no rounded corner and no camera hole hides anything.
  static const Rect& SafeArea() { return current.safeArea; }
  static float Dpi() { return current.dpi; }

  // Any of them is another now.
  static inline Event<> Changed;

  // Told by the window, or by a test. Without a safe area all is safe.
  static void Set(glm::vec2 size, const Rect& safeArea = {}, float dpi = 160);

 private:
  struct Facts {
    glm::vec2 size;
    Rect safeArea;
    float dpi;
    friend bool operator==(const Facts&, const Facts&) = default;
  };
  static inline Facts current{{1334, 750}, {{0, 0}, {1334, 750}}, 160};
};

}  // namespace Engine
