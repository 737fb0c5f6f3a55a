#include "MeshRenderer.h"

#include <algorithm>

#include "Brush.h"

namespace Engine {

static const Registered<MeshRenderer> registeredMeshRenderer;

void MeshRenderer::Describe(Fields& fields) {
  Renderer::Describe(fields);
  fields(NAMED(sprite, vertices, uv, triangles));
}

Rect MeshRenderer::Bounds() const {
  if (vertices.empty()) return {};
  Rect bounds{glm::vec2(vertices[0]), glm::vec2(vertices[0])};
  for (const glm::vec2 vertex : vertices) bounds = {glm::min(bounds.min, vertex), glm::max(bounds.max, vertex)};
  return bounds;
}

void MeshRenderer::Draw(Brush& brush) const {
  const auto isThere = [&](int vertex) { return vertex >= 0 && vertex < static_cast<int>(vertices.size()); };
  const bool isWhole = uv.size() == vertices.size() && triangles.size() % 3 == 0 &&
                       std::all_of(triangles.begin(), triangles.end(), isThere);
  if (!sprite || !isWhole || !brush.Sees(Bounds())) return;
  std::vector<Brush::Corner> corners;
  const Color own = Dip(brush);
  for (size_t i = 0; i < vertices.size(); ++i) corners.push_back({glm::vec2(vertices[i]), uv[i], own});
  brush.Draw(sprite->PatchFor(sprite->Size() * brush.PixelsPerUnit()), corners, triangles);
}

}  // namespace Engine
