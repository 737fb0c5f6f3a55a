/*
 * Draws a chosen part of a sprite as one rectangle of two triangles.
 */
#include "RawImage.h"

#include "engine/drawing/Brush.h"

namespace Engine {

static const Registered<RawImage> registeredRawImage;

void RawImage::Describe(Fields& fields) {
  Graphic::Describe(fields);
  fields(NAMED(sprite, uvRect));
}

void RawImage::Draw(Brush& brush) const {
  static constexpr int triangles[] = {0, 1, 2, 2, 3, 0};
  const Rect area = Area();
  if (!sprite || !brush.Sees(area)) return;
  std::vector<Brush::Corner> corners;
  for (const glm::vec2 share : {glm::vec2(0, 0), {0, 1}, {1, 1}, {1, 0}}) {
    corners.push_back({area.At(share), uvRect.At(share), color});
  }
  // The patch is asked for at the size of the whole picture: an area 300 wide that shows half of
  // it needs 600.
  brush.Draw(sprite->PatchFor(area.Size() / uvRect.Size() * brush.PixelsPerUnit()), corners, triangles);
}

}  // namespace Engine
