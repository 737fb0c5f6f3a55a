#pragma once

#include "engine/Engine.h"
#include "engine/math/Rect.h"

namespace Foundation {

// What a renderer learns of the viewport that it follows.
struct ViewportSetup {
  int index = 0;                        // its number
  float aspectRatio = 0;                // width to height; 0 for one without a height
  Rect screenViewport{{0, 0}, {1, 1}};  // the part of the screen that its canvas covers, in shares of it
  glm::vec2 screenSize{1};              // of its canvas
};

// Shows something in the area of a virtual viewport, wherever that is on the screen at the moment: the camera of a game
// in the window that the cabinet leaves for it.
class IVirtualRenderer {
 public:
  virtual ~IVirtualRenderer() = default;

  virtual std::vector<int> HandledViewports() const = 0;
  // Width to height that the area is narrowed to; 0 leaves it as it is.
  virtual float GetFixedCameraAspectRatio(const ViewportSetup& setup) const = 0;
  // In percent of the viewport: how far the area is shifted in steps of half its size, and by how much it is enlarged.
  virtual glm::vec3 GetOverscan(const ViewportSetup& setup) const = 0;
  // The area in shares of the viewport's canvas.
  virtual void UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) = 0;
};

}  // namespace Foundation
