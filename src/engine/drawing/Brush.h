#pragma once

#include <span>

#include "DrawList.h"
#include "View.h"

namespace Engine {

class Sprite;

// With it a drawable puts pictures on the screen, in the space of its scene object:
//
//   void SpriteRenderer::Draw(Brush& brush) const { brush.Draw(*sprite, area, color); }
//
// What lies outside the view costs nothing.
class Brush {
 public:
  Brush(DrawList& list, const View::Thing& thing) : list(list), thing(thing) {}

  // Adds light to what lies behind, instead of covering it.
  bool shines = false;

  // How many pixels a unit measures, sideways and upwards.
  glm::vec2 PixelsPerUnit() const;
  bool Sees(const Rect& area) const;

  // A picture stretched over an area, or only the part of it between two shares of its size.
  void Draw(Sprite& sprite, const Rect& area, Color color, const Rect& part = {{0, 0}, {1, 1}});
  void Draw(const Patch& patch, const Rect& area, Color color, const Rect& part = {{0, 0}, {1, 1}});

  // Any triangles. Each three indices name their corners, and each corner a point of the patch in shares of its size.
  // Beyond 0 and 1 the patch is repeated, as on a strip of digits that rolls.
  struct Corner {
    glm::vec2 position;
    glm::vec2 share;
    Color color;
  };
  void Draw(const Patch& patch, std::span<const Corner> corners, std::span<const int> triangles);

  void Draw(DrawList::Masked masked);

 private:
  void DrawWhole(const Patch& patch, const Rect& area, Color color, const Rect& part);
  void DrawRepeated(const Patch& patch, std::span<const Corner> corners, std::span<const int> triangles);

  DrawList& list;
  const View::Thing& thing;
};

}  // namespace Engine
