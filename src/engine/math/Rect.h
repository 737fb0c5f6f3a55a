#pragma once

#include <glm/common.hpp>
#include <glm/vec2.hpp>

namespace Engine {

class Fields;

// A rectangle in the space of the object that carries it, in pixels of the screen, or in shares of either. Y grows
// upwards.
struct Rect {
  glm::vec2 min{}, max{};

  void Describe(Fields& fields);  // { "min": [0, 0], "max": [1, 1] }

  glm::vec2 Size() const { return max - min; }
  glm::vec2 Center() const { return (min + max) * 0.5f; }
  bool Contains(glm::vec2 point) const {
    return point.x >= min.x && point.y >= min.y && point.x < max.x && point.y < max.y;
  }
  bool Overlaps(const Rect& other) const {
    return min.x < other.max.x && min.y < other.max.y && max.x > other.min.x && max.y > other.min.y;
  }
  // What both have in common; empty or turned inside out when that is nothing.
  Rect Overlap(const Rect& other) const { return {glm::max(min, other.min), glm::min(max, other.max)}; }
  // The point at a share of width and height, and the share at which a point lies.
  glm::vec2 At(glm::vec2 share) const { return min + Size() * share; }
  glm::vec2 ShareOf(glm::vec2 point) const { return (point - min) / Size(); }
  friend bool operator==(const Rect&, const Rect&) = default;
};

}  // namespace Engine
