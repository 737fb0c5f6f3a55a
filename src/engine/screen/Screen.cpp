#include "Screen.h"

namespace Engine {

void Screen::Set(glm::vec2 size, const Rect& safeArea, float dpi) {
  const Facts told{size, safeArea == Rect() ? Rect{{0, 0}, size} : safeArea, dpi};
  if (told == current) return;
  current = told;
  Changed();
}

}  // namespace Engine
