#pragma once

#include "IVirtualRenderer.h"

namespace Foundation {

// Marks an area of the user interface that others fill: the window for the game inside the cabinet. Whoever follows its
// number keeps to it, on every screen and while the panels around it come and go.
class VirtualViewport final : public Component {
 public:
  void Describe(Fields& fields) override;

  int ViewportNumber() const { return viewportNumber; }
  float TransitionTime() const { return transitionTime; }
  // It has a canvas and is active.
  bool IsReady() const { return Running() && Canvas::Above(Owner()); }
  ViewportSetup DisplayingViewportSetup() const;
  // Its area for a renderer, in shares of the canvas. Empty when nothing of it can be seen.
  Rect CalculateRenderRectangle(glm::vec3 overscan, float fixedCameraAspectRatio) const;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void LateUpdate() override;

 private:
  struct Place {
    Rect area;  // in the space of the canvas
    Rect canvas;
    Rect screen;
    glm::vec2 size{};
    friend bool operator==(const Place&, const Place&) = default;
  };
  Place CurrentPlace() const;

  int viewportNumber = 0;
  float transitionTime = 0;
  Place lastPlace;
  int framesToSettle = 0;
};

}  // namespace Foundation
