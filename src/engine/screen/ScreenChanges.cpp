#include "ScreenChanges.h"

#include <array>
#include <functional>
#include <glm/common.hpp>
#include <string_view>
#include <utility>

namespace Engine {

std::vector<Rect> ScreenChanges::Find(const DrawList& list, glm::vec2 screen) {
  const Rect all{{0, 0}, screen};
  const glm::ivec2 squares(glm::ceil(screen / side));
  const std::vector<size_t> before = std::exchange(looks, std::vector<size_t>(squares.x * squares.y));
  columns = squares.x;
  Add(list, all);
  if (before.size() != looks.size()) return {all};

  static constexpr float gap = 2 * side;
  std::vector<Rect> changed;
  for (int i = 0; i < squares.x * squares.y; ++i) {
    if (looks[i] == before[i]) continue;
    const glm::vec2 corner = glm::vec2(i % columns, i / columns) * side;
    Rect place = all.Overlap({corner, corner + side});
    // Neighbours are painted together, as each part costs a walk through the whole list.
    const auto joins = [&](const Rect& other) {
      const bool isNear = Rect{place.min - gap, place.max + gap}.Overlaps(other);
      if (isNear) place = {glm::min(place.min, other.min), glm::max(place.max, other.max)};
      return isNear;
    };
    for (size_t joined = 1; joined > 0;) joined = std::erase_if(changed, joins);
    changed.push_back(place);
  }
  return changed;
}

void ScreenChanges::Add(const DrawList& list, const Rect& clip) {
  for (const DrawList::Batch& batch : list.batches) {
    const Rect visible = clip.Overlap(batch.clip);
    if (batch.masked) {
      Add(batch.masked->content, visible);
      Add(batch.masked->mask, visible);
      continue;
    }
    struct {
      std::array<DrawList::Vertex, 3> corners;
      Rect clip;
      int texture;
    } triangle{{}, visible, batch.texture->Version()};
    for (int i = 0; i < batch.indexCount; i += 3) {
      const int* index = &list.indices[batch.firstIndex + i];
      for (DrawList::Vertex& corner : triangle.corners) corner = list.vertices[batch.firstVertex + *index++];
      const auto& [a, b, c] = triangle.corners;
      const Rect place{glm::min(a.position, glm::min(b.position, c.position)),
                       glm::max(a.position, glm::max(b.position, c.position))};
      if (!place.Overlaps(visible)) continue;
      const std::string_view bytes(reinterpret_cast<const char*>(&triangle), sizeof triangle);
      Add(std::hash<std::string_view>()(bytes), visible.Overlap(place));
    }
  }
}

// What is drawn later lies in front, so the order counts.
void ScreenChanges::Add(size_t look, const Rect& place) {
  const glm::ivec2 from(place.min / side), to(glm::ceil(place.max / side));
  for (int y = from.y; y < to.y; ++y) {
    for (int x = from.x; x < to.x; ++x) {
      size_t& square = looks[y * columns + x];
      square = (square ^ look) * 0x9E3779B97F4A7C15;
    }
  }
}

}  // namespace Engine
