#include "LineRenderer.h"

#include "Brush.h"

namespace Engine {

static const Registered<LineRenderer> registeredLineRenderer;

void LineRenderer::Describe(Fields& fields) {
  Renderer::Describe(fields);
  fields(NAMED(points, isClosed, width, startColor, endColor));
}

void LineRenderer::Draw(Brush& brush) const {
  std::vector<glm::vec2> path = points;
  if (isClosed && !path.empty()) path.push_back(path.front());
  for (size_t i = 1; i < path.size(); ++i) {
    const glm::vec2 along = path[i] - path[i - 1];
    const float length = glm::length(along);
    if (length <= 0) continue;
    const glm::vec2 side = glm::vec2(-along.y, along.x) * (width / 2 / length);
    const Color from = color * startColor, to = color * endColor;
    const Brush::Corner corners[] = {{path[i - 1] - side, {0, 0}, from},
                                     {path[i - 1] + side, {0, 1}, from},
                                     {path[i] + side, {1, 1}, to},
                                     {path[i] - side, {1, 0}, to}};
    static constexpr int triangles[] = {0, 1, 2, 2, 3, 0};
    brush.Draw(Patch::White(), corners, triangles);
  }
}

}  // namespace Engine
