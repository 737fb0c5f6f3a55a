#pragma once

#include "VirtualObject.h"

namespace Foundation {

// Leaves its cameras the whole screen and only switches them on when its viewport has a place.
class CameraSizer_FullScreen : public VirtualObject {
 public:
  void Describe(Fields& fields) override;

  // The main camera stands directly below it.
  bool IsValid() const override { return cameraToSize && cameraToSize->Owner().Parent() == &Owner(); }
  float AspectRatio() const override { return 0; }
  glm::vec3 Overscan() const override { return glm::vec3(0); }
  float GetFixedCameraAspectRatio(const ViewportSetup&) const override { return 0; }
  glm::vec3 GetOverscan(const ViewportSetup&) const override { return glm::vec3(0); }
  Rect VirtualRect() const override { return {}; }
  void SetVirtualRect(const Rect& rect) override;
  void SetRendering(bool doRender) override;
  void UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) override;

 protected:
  void OnCreated() override;
  void OnDisabled() override;

  virtual void RefreshCamera();
  // The main one first.
  std::vector<Ref<Camera>> Cameras() const;

  Ref<Camera> cameraToSize;
  std::vector<Ref<Camera>> additionalCameras;

 private:
  void SwitchCameras(bool on);

  std::optional<Rect> screenViewport;
};

// Sizes the view of its cameras so that its own rectangle, the stage of a game, appears where the viewport is, and what
// lies around it fills the rest of the screen.
class CameraSizer_Orthographic : public CameraSizer_FullScreen {
 public:
  bool IsValid() const override { return CameraSizer_FullScreen::IsValid() && cameraToSize->orthographic; }
  float AspectRatio() const override;
  Rect VirtualRect() const override { return virtualRect.value_or(Rect()); }
  void SetVirtualRect(const Rect& rect) override;
  void UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) override;

 protected:
  void RefreshCamera() override;
  void OnRectChanged() override;

 private:
  std::optional<Rect> virtualRect;
  std::optional<float> viewportAspectRatio;
};

}  // namespace Foundation
