#pragma once

#include <string>
#include <vector>

#include "DrawList.h"

namespace Engine {

// A picture in memory into which a draw list is painted, where no graphics card does it.
class Picture {
 public:
  explicit Picture(glm::ivec2 size, Pixel background = {0, 0, 0, 255})
      : size(size), pixels(static_cast<size_t>(size.x) * size.y, background) {}
  // What the cameras see at this moment.
  static Picture OfScreen();

  void Paint(const DrawList& list) { Paint(list, {{0, 0}, glm::vec2(size)}); }
  // Only a part, in whole pixels.
  void Paint(const DrawList& list, const Rect& area);
  void Clear(const Rect& area);

  glm::ivec2 Size() const { return size; }
  // Counted from the upper left corner.
  Pixel At(glm::ivec2 place) const { return pixels[static_cast<size_t>(place.y) * size.x + place.x]; }
  Pixel* Row(int y) { return &pixels[static_cast<size_t>(y) * size.x]; }

  // As a PNG. Throws when the file cannot be written.
  void Save(const std::string& file) const;

 private:
  void Paint(const DrawList& list, const DrawList::Batch& batch, const Rect& band);
  void Paint(const DrawList::Masked& masked, const Rect& clip);

  glm::ivec2 size;
  std::vector<Pixel> pixels;
};

}  // namespace Engine
