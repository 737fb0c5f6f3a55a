#include "Brush.h"

#include "engine/screen/Screen.h"
#include "engine/sprites/Sprite.h"

namespace Engine {

glm::vec2 Brush::PixelsPerUnit() const { return {glm::length(thing.toScreen[0]), glm::length(thing.toScreen[1])}; }

bool Brush::Sees(const Rect& area) const { return thing.ToScreen(area).Overlaps(thing.clip); }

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

// A picture has whole pixels, and is drawn half a pixel larger or smaller at most. Instead of being stretched it loses
// that much at its edge, or repeats it: then it stays as sharp as it is, and is drawn in half the time.
static Rect WithoutStretching(const Patch& patch, glm::vec2 drawnSize) {
  const glm::vec2 whole = patch.texture->Size(), size = (patch.area.max - patch.area.min) * whole;
  const glm::vec2 missing = drawnSize - glm::abs(size);
  if (glm::any(glm::greaterThan(glm::abs(missing), glm::vec2(0.51f)))) return patch.area;
  const glm::vec2 rim = glm::sign(size) * missing * 0.5f / whole;
  return {patch.area.min - rim, patch.area.max + rim};
}

void Brush::DrawWhole(const Patch& patch, const Rect& area, Color color, const Rect& part) {
  static constexpr int triangles[] = {0, 1, 2, 2, 3, 0};
  const Pixel pixel(color, shines);
  const bool isWhole = part == Rect{{0, 0}, {1, 1}};
  const Rect place = isWhole ? WithoutStretching(patch, PixelsPerUnit() * area.Size()) : patch.area;
  const glm::vec2 min = place.At(part.min), max = place.At(part.max);
  const DrawList::Vertex vertices[] = {MakeVertex(thing.ToScreen(area.min), pixel, min),
                                       MakeVertex(thing.ToScreen({area.min.x, area.max.y}), pixel, {min.x, max.y}),
                                       MakeVertex(thing.ToScreen(area.max), pixel, max),
                                       MakeVertex(thing.ToScreen({area.max.x, area.min.y}), pixel, {max.x, min.y})};
  list.Add(patch.texture, FromTop(thing.clip), vertices, triangles);
}

void Brush::Draw(const Patch& patch, std::span<const Corner> corners, std::span<const int> triangles) {
  static std::vector<DrawList::Vertex> vertices;  // kept for its memory
  if (corners.empty()) return;
  vertices.clear();
  const glm::vec2 first = thing.ToScreen(corners[0].position);
  Rect around{first, first}, shares{{0, 0}, {1, 1}};
  for (const Corner& corner : corners) {
    const glm::vec2 position = thing.ToScreen(corner.position);
    around = {glm::min(around.min, position), glm::max(around.max, position)};
    shares = {glm::min(shares.min, corner.share), glm::max(shares.max, corner.share)};
    vertices.push_back(MakeVertex(position, Pixel(corner.color, shines), patch.area.At(corner.share)));
  }
  if (!around.Overlaps(thing.clip)) return;
  if (shares != Rect{{0, 0}, {1, 1}}) return DrawRepeated(patch, corners, triangles);
  list.Add(patch.texture, FromTop(thing.clip), vertices, triangles);
}

void Brush::Draw(DrawList::Masked masked) { list.Add(std::move(masked), FromTop(thing.clip)); }

using Polygon = std::vector<Brush::Corner>;

// The part of a polygon whose shares along one axis lie above a limit or, with side -1, below it.
static Polygon CutOff(const Polygon& polygon, int axis, float limit, float side) {
  Polygon rest;
  for (size_t i = 0; i < polygon.size(); ++i) {
    const Brush::Corner &one = polygon[i], &two = polygon[(i + 1) % polygon.size()];
    const float before = (one.share[axis] - limit) * side, after = (two.share[axis] - limit) * side;
    if (before >= 0) rest.push_back(one);
    if (before * after >= 0) continue;
    const float way = before / (before - after);
    rest.push_back({glm::mix(one.position, two.position, way), glm::mix(one.share, two.share, way),
                    Color::Mix(one.color, two.color, way)});
  }
  return rest;
}

// Cuts each triangle where the patch begins anew.
void Brush::DrawRepeated(const Patch& patch, std::span<const Corner> corners, std::span<const int> triangles) {
  for (size_t i = 0; i < triangles.size(); i += 3) {
    const Polygon triangle{corners[triangles[i]], corners[triangles[i + 1]], corners[triangles[i + 2]]};
    const glm::vec2 a = triangle[0].share, b = triangle[1].share, c = triangle[2].share;
    const glm::vec2 first = glm::floor(glm::min(a, glm::min(b, c))), last = glm::ceil(glm::max(a, glm::max(b, c)));
    const glm::vec2 count = last - first;
    if (!(count.x * count.y <= 1000)) continue;  // hardly a pixel for each
    for (glm::vec2 start = first; start.y < last.y; ++start.y) {
      for (start.x = first.x; start.x < last.x; ++start.x) {
        Polygon part = CutOff(CutOff(triangle, 0, start.x, 1), 0, start.x + 1, -1);
        part = CutOff(CutOff(part, 1, start.y, 1), 1, start.y + 1, -1);
        std::vector<int> fan;
        for (int corner = 2; corner < static_cast<int>(part.size()); ++corner) {
          fan.insert(fan.end(), {0, corner - 1, corner});
        }
        for (Corner& corner : part) corner.share = glm::clamp(corner.share - start, 0.0f, 1.0f);
        Draw(patch, part, fan);
      }
    }
  }
}

}  // namespace Engine
