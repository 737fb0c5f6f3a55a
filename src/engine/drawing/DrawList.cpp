#include "DrawList.h"

#include <array>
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
    batches.push_back({texture, clip, static_cast<int>(vertices.size()), 0, static_cast<int>(indices.size()), 0,
                       nullptr, texture->Writes().size()});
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
  batches.push_back({nullptr, clip, 0, 0, 0, 0, std::make_shared<const Masked>(std::move(masked)), 0});
}

Rect DrawList::Difference(const DrawList& earlier, glm::vec2 screen) const {
  const Rect all{{0, 0}, screen};
  if (batches.size() != earlier.batches.size()) return all;
  Rect changed{screen, {0, 0}};
  for (size_t i = 0; i < batches.size(); ++i) {
    const Batch &now = batches[i], &then = earlier.batches[i];
    const bool isAlike = now.texture == then.texture && now.writes == then.writes && now.clip == then.clip &&
                         now.indexCount == then.indexCount && !now.masked && !then.masked;
    if (!isAlike) return all;
    for (int first = 0; first < now.indexCount; first += 3) {
      const auto corners = [first](const DrawList& list, const Batch& batch) {
        const int* index = &list.indices[batch.firstIndex + first];
        const Vertex* vertices = &list.vertices[batch.firstVertex];
        return std::array{vertices[index[0]], vertices[index[1]], vertices[index[2]]};
      };
      const auto triangle = corners(*this, now), before = corners(earlier, then);
      if (triangle == before) continue;
      for (const auto& each : {triangle, before}) {
        for (const Vertex& corner : each) {
          changed = {glm::min(changed.min, corner.position), glm::max(changed.max, corner.position)};
        }
      }
    }
  }
  if (!changed.Overlaps(all)) return {};
  return Rect{glm::floor(changed.min), glm::ceil(changed.max)}.Overlap(all);
}

}  // namespace Engine
