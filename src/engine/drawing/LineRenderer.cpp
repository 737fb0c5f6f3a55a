#include "LineRenderer.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "Brush.h"

namespace Engine {

static const Registered<LineRenderer> registeredLineRenderer;

void LineRenderer::Describe(Fields& fields) {
  Renderer::Describe(fields);
  fields(NAMED(points, isClosed, width, startColor, endColor));
}

static glm::vec2 Across(glm::vec2 from, glm::vec2 to) {
  const glm::vec2 along = to - from;
  const float length = glm::length(along);
  return length > 0 ? glm::vec2(-along.y, along.x) / length : glm::vec2(0);
}

// At a bend both parts meet in one edge. It is kept short where they turn back sharply.
glm::vec2 LineRenderer::EdgeAt(size_t point) const {
  const size_t count = points.size();
  const bool begins = point == 0 && !isClosed, ends = point == count - 1 && !isClosed;
  const glm::vec2 before = begins ? glm::vec2(0) : Across(points[(point + count - 1) % count], points[point]);
  const glm::vec2 after = ends ? glm::vec2(0) : Across(points[point], points[(point + 1) % count]);
  if (begins || ends) return before + after;
  return (before + after) / std::max(1 + glm::dot(before, after), 0.25f);
}

void LineRenderer::Draw(Brush& brush) const {
  if (points.size() < 2) return;
  const size_t count = points.size() + isClosed;
  std::vector<float> lengths{0};
  for (size_t i = 1; i < count; ++i) {
    lengths.push_back(lengths.back() + glm::distance(points[i - 1], points[i % points.size()]));
  }
  // Its outermost pixel fades away on both sides.
  const float half = width / 2, fade = 0.5f / std::max(brush.PixelsPerUnit().y, 0.001f);
  std::vector<Brush::Corner> corners;
  std::vector<int> triangles;
  const Color own = Dip(brush);
  for (size_t i = 0; i < count; ++i) {
    const glm::vec2 middle = points[i % points.size()], edge = EdgeAt(i % points.size());
    const float share = lengths[i] / std::max(lengths.back(), 0.001f);
    const Color full = own * Color::Mix(startColor, endColor, share), none{full.r, full.g, full.b, 0};
    const int first = static_cast<int>(corners.size());
    corners.push_back({middle - edge * (half + fade), {0, 0}, none});
    corners.push_back({middle - edge * std::max(half - fade, 0.0f), {0, 0}, full});
    corners.push_back({middle + edge * std::max(half - fade, 0.0f), {0, 0}, full});
    corners.push_back({middle + edge * (half + fade), {0, 0}, none});
    for (int side = first; i > 0 && side < first + 3; ++side) {
      triangles.insert(triangles.end(), {side - 4, side - 3, side, side - 3, side, side + 1});
    }
  }
  brush.Draw(Patch::White(), corners, triangles);
}

}  // namespace Engine
