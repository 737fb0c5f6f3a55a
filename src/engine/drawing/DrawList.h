#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/sprites/Texture.h"

namespace Engine {

// Everything that is to be seen in a frame, as textured triangles in the order in which they are drawn. A window shows
// it, a Picture keeps it, and both look the same. Places are in pixels from the upper left corner of the screen.
class DrawList {
 public:
  // A part that is seen only where its mask is.
  struct Masked;

  struct Vertex {
    glm::vec2 position;
    Pixel color;     // tints the texture
    glm::vec2 area;  // in shares of the texture, from its upper left corner
  };
  // Triangles that share a texture and are cut off at the same edges: one call for the graphics card. Each three
  // indices name the corners of a triangle among the batch's own vertices.
  struct Batch {
    std::shared_ptr<const Texture> texture;
    Rect clip;  // in whole pixels
    int firstVertex, vertexCount;
    int firstIndex, indexCount;
    std::shared_ptr<const Masked> masked;  // in place of triangles
  };

  void Clear();
  // Each three indices name corners among the added vertices.
  void Add(const std::shared_ptr<const Texture>& texture, const Rect& clip, std::span<const Vertex> added,
           std::span<const int> triangles);
  void Add(Masked masked, const Rect& clip);

  std::vector<Vertex> vertices;
  std::vector<int> indices;
  std::vector<Batch> batches;
};

struct DrawList::Masked {
  DrawList content, mask;
};

}  // namespace Engine
