#include "Brush.h"

#include <array>

#include "Screen.h"
#include "Sprite.h"

namespace Engine {

glm::vec2 Brush::PixelsPerUnit() const { return {glm::length(thing.toScreen[0]), glm::length(thing.toScreen[1])}; }

static Rect Around(std::span<const glm::vec2> points) {
  Rect around{points[0], points[0]};
  for (const glm::vec2 point : points) around = {glm::min(around.min, point), glm::max(around.max, point)};
  return around;
}

static std::array<glm::vec2, 4> Corners(const View::Thing& thing, const Rect& area) {
  return {thing.ToScreen(area.min), thing.ToScreen({area.min.x, area.max.y}), thing.ToScreen(area.max),
          thing.ToScreen({area.max.x, area.min.y})};
}

bool Brush::Sees(const Rect& area) const { return Around(Corners(thing, area)).Overlaps(thing.clip); }

void Brush::Draw(Sprite& sprite, const Rect& area, Color color, const Rect& part) {
  if (!Sees(area)) return;
  Draw(sprite.PatchFor(PixelsPerUnit() * area.Size() / part.Size()), area, color, part);
}

static DrawList::Vertex MakeVertex(glm::vec2 onScreen, Pixel color, glm::vec2 onTexture) {
  return {{onScreen.x, Screen::Size().y - onScreen.y}, color, onTexture};
}

// The lists count from the top, and so does their clip.
static Rect FromTop(const Rect& clip) {
  const float height = Screen::Size().y;
  return {{clip.min.x, height - clip.max.y}, {clip.max.x, height - clip.min.y}};
}

void Brush::Draw(const Patch& patch, const Rect& area, Color color, const Rect& part) {
  static constexpr int triangles[] = {0, 1, 2, 2, 3, 0};
  const auto corners = Corners(thing, area);
  if (color.a <= 0 || !Around(corners).Overlaps(thing.clip)) return;
  const Pixel pixel(color, shines);
  const glm::vec2 min = patch.area.At(part.min), max = patch.area.At(part.max);
  const DrawList::Vertex vertices[] = {
      MakeVertex(corners[0], pixel, min), MakeVertex(corners[1], pixel, {min.x, max.y}),
      MakeVertex(corners[2], pixel, max), MakeVertex(corners[3], pixel, {max.x, min.y})};
  list.Add(patch.texture, FromTop(thing.clip), vertices, triangles);
}

void Brush::Draw(const Patch& patch, std::span<const Corner> corners, std::span<const int> triangles) {
  static std::vector<DrawList::Vertex> vertices;  // kept for its memory
  vertices.clear();
  if (corners.empty()) return;
  const glm::vec2 first = thing.ToScreen(corners[0].position);
  Rect around{first, first};
  for (const Corner& corner : corners) {
    const glm::vec2 position = thing.ToScreen(corner.position);
    around = {glm::min(around.min, position), glm::max(around.max, position)};
    vertices.push_back(MakeVertex(position, Pixel(corner.color, shines), patch.area.At(corner.share)));
  }
  if (around.Overlaps(thing.clip)) list.Add(patch.texture, FromTop(thing.clip), vertices, triangles);
}

}  // namespace Engine
