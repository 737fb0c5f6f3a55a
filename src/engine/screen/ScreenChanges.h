#pragma once

#include <vector>

#include "engine/drawing/DrawList.h"

namespace Engine {

// Finds out where the screen looks different from the last time, so that only this is painted and shown.
class ScreenChanges {
 public:
  // The parts that have changed, in whole pixels: all of the screen when there was no last time.
  std::vector<Rect> Find(const DrawList& list, glm::vec2 screen);
  // What was shown is lost.
  void Forget() { looks.clear(); }

 private:
  static constexpr float side = 32;  // of a square, in pixels

  void Add(const DrawList& list, const Rect& clip);
  void Add(size_t look, const Rect& place);

  int columns = 0;
  std::vector<size_t> looks;  // for each square of the screen a number that stands for all that is drawn there
};

}  // namespace Engine
