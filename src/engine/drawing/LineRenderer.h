#pragma once

#include <vector>

#include "Renderer.h"

namespace Engine {

// Draws a line through its points: a payline across the reels, the box around a winning symbol. Its colour passes from
// one end to the other.
class LineRenderer final : public Renderer {
 public:
  void Describe(Fields& fields) override;

  std::vector<glm::vec2> points;
  bool isClosed = false;
  float width = 10;
  Color startColor, endColor;

  void Draw(Brush& brush) const override;

 private:
  // From the middle of the line to its edge, at one of its points.
  glm::vec2 EdgeAt(size_t point) const;
};

}  // namespace Engine
