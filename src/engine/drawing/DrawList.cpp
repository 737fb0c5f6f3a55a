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
  if (batches.empty() || batches.back().texture != texture || batches.back().clip != clip) {
    batches.push_back(
        {texture, clip, static_cast<int>(vertices.size()), 0, static_cast<int>(indices.size()), 0, nullptr});
  }
  Batch& batch = batches.back();
  vertices.insert(vertices.end(), added.begin(), added.end());
  const size_t before = indices.size();
  indices.resize(before + triangles.size());
  for (size_t i = 0; i < triangles.size(); ++i) indices[before + i] = batch.vertexCount + triangles[i];
  batch.vertexCount += static_cast<int>(added.size());
  batch.indexCount += static_cast<int>(triangles.size());
}

void DrawList::Add(Masked masked, const Rect& clip) {
  batches.push_back({nullptr, clip, 0, 0, 0, 0, std::make_shared<const Masked>(std::move(masked))});
}

}  // namespace Engine
