#include "Brush.h"

#include "Screen.h"
#include "Sprite.h"

namespace Engine {

glm::vec2 Brush::PixelsPerUnit() const { return {glm::length(thing.toScreen[0]), glm::length(thing.toScreen[1])}; }

bool Brush::Sees(const Rect& area) const {
  const glm::vec2 corner = thing.ToScreen(area.min), size = area.Size();
  const glm::vec2 side = thing.toScreen[0] * size.x, up = thing.toScreen[1] * size.y;
  const Rect around{corner + glm::min(side, 0.0f) + glm::min(up, 0.0f),
                    corner + glm::max(side, 0.0f) + glm::max(up, 0.0f)};
  return around.Overlaps(thing.clip);
}

void Brush::Draw(Sprite& sprite, const Rect& area, Color color, const Rect& part) {
  if (color.a <= 0 || !Sees(area)) return;
  DrawWhole(sprite.PatchFor(PixelsPerUnit() * area.Size() / part.Size()), area, color, part);
}

void Brush::Draw(const Patch& patch, const Rect& area, Color color, const Rect& part) {
  if (color.a > 0 && Sees(area)) DrawWhole(patch, area, color, part);
}

static DrawList::Vertex MakeVertex(glm::vec2 onScreen, Pixel color, glm::vec2 onTexture) {
  return {{onScreen.x, Screen::Size().y - onScreen.y}, color, onTexture};
}

// The lists count from the top, and so does their clip.
static Rect FromTop(const Rect& clip) {
  const float height = Screen::Size().y;
  return {{clip.min.x, height - clip.max.y}, {clip.max.x, height - clip.min.y}};
}

void Brush::DrawWhole(const Patch& patch, const Rect& area, Color color, const Rect& part) {
  static constexpr int triangles[] = {0, 1, 2, 2, 3, 0};
  const Pixel pixel(color, shines);
  const glm::vec2 min = patch.area.At(part.min), max = patch.area.At(part.max);
  const DrawList::Vertex vertices[] = {MakeVertex(thing.ToScreen(area.min), pixel, min),
                                       MakeVertex(thing.ToScreen({area.min.x, area.max.y}), pixel, {min.x, max.y}),
                                       MakeVertex(thing.ToScreen(area.max), pixel, max),
                                       MakeVertex(thing.ToScreen({area.max.x, area.min.y}), pixel, {max.x, min.y})};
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
