#pragma once

#include <vector>

#include "Renderer.h"
#include "engine/sprites/Sprite.h"

namespace Engine {

// Draws triangles that code has made, filled with parts of a picture: the rolling digits of a jackpot. Inside a canvas
// it lies among the images.
class MeshRenderer final : public Renderer {
 public:
  void Describe(Fields& fields) override;

  Ref<Sprite> sprite;
  std::vector<glm::vec3> vertices;
  // For each vertex the point of the picture that is there, in shares of its size from the lower left corner. Beyond 0
  // and 1 the picture is repeated.
  std::vector<glm::vec2> uv;
  // Three vertices each.
  std::vector<int> triangles;

  // In the object's own space.
  Rect Bounds() const;
  void Draw(Brush& brush) const override;
};

}  // namespace Engine
