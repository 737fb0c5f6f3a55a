#include "DrawList.h"

#include <glm/common.hpp>

namespace Engine {

void DrawList::Clear() {
  vertices.clear();
  indices.clear();
  batches.clear();
}

void DrawList::Add(const std::shared_ptr<const Texture>& texture, const Rect& clip, std::span<const Vertex> added,
                   std::span<const int> triangles) {
  const glm::ivec2 clipMin(glm::round(clip.min)), clipMax(glm::round(clip.max));
  if (batches.empty() || batches.back().texture != texture || batches.back().clipMin != clipMin ||
      batches.back().clipMax != clipMax) {
    batches.push_back({texture, clipMin, clipMax, static_cast<int>(indices.size()), 0});
  }
  const int first = static_cast<int>(vertices.size());
  vertices.insert(vertices.end(), added.begin(), added.end());
  for (const int corner : triangles) indices.push_back(first + corner);
  batches.back().indexCount += static_cast<int>(triangles.size());
}

}  // namespace Engine
