#pragma once

#include "ConditionalBase.h"
#include "foundation/viewports/VirtualObject.h"

// What depends on the shape of the screen.
namespace Games::Shared {

// Passes while its shape is the one that fits the screen best. It stands in an aspect-ratio controller's list beside
// the framings for other screens.
class ScreenAspectRatioCondition : public Foundation::VirtualObject, public virtual IConditional {
 public:
  void Describe(Fields& fields) override;

  bool Passes() const override { return passes; }

  bool IsValid() const override { return bool(rectTransform); }
  float AspectRatio() const override;
  glm::vec3 Overscan() const override { return {}; }
  float GetFixedCameraAspectRatio(const Foundation::ViewportSetup&) const override { return 0; }
  glm::vec3 GetOverscan(const Foundation::ViewportSetup&) const override { return Overscan(); }
  Rect VirtualRect() const override { return {}; }
  void SetVirtualRect(const Rect&) override { SetPasses(true); }
  void SetRendering(bool doRender) override { SetPasses(doRender); }
  // There is nothing to glide anywhere, and no end of it that would come when another shape fits already.
  void UpdateRenderArea(const Rect& renderRect, const Foundation::ViewportSetup& setup) override;

  Ref<RectTransform> rectTransform;  // has the shape that it stands for

 private:
  void SetPasses(bool value);

  bool passes = false;
};

// Passes while a camera's picture has a certain shape, such as 16 to 9.
class AspectRatioCondition : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override;

  bool Passes() const override;

  Ref<Camera> referenceCamera;
  float comparisionWidth = 0;
  float comparisionHeight = 0;
  float comparisionDelta = 0.001f;
};

}  // namespace Games::Shared
