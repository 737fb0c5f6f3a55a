#pragma once

#include "IVirtualRenderer.h"

namespace Foundation {

// Follows one viewport: a camera, a frame, a condition on the shape of the screen. When the area changes it glides
// there.
class VirtualObject : public Component, public virtual IVirtualRenderer {
 public:
  void Describe(Fields& fields) override;

  int Viewport() const { return viewportNumber; }
  std::vector<int> HandledViewports() const override { return {viewportNumber}; }

  // Whether its scene gives it all that it needs.
  virtual bool IsValid() const { return true; }
  virtual float AspectRatio() const = 0;
  virtual glm::vec3 Overscan() const = 0;
  // The area that it fills now.
  virtual Rect VirtualRect() const = 0;
  virtual void SetVirtualRect(const Rect& rect) = 0;
  virtual void SetRendering(bool doRender) = 0;

  void UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) override;
  // From now on only its owner tells it where to render.
  void DisableVirtualViewportManagerRegistration();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine AnimateRectResize(Rect start, Rect end);

  int viewportNumber = 0;
  float transitionTime = 0;
  bool registerToVirtualViewportManager = true;
  std::optional<Rect> resizeEndRect;  // where it glides to
  bool snapTransition = false;
};

}  // namespace Foundation
