#pragma once

#include "VirtualObject.h"

namespace Foundation {

// Places something exactly where its viewport is on the screen.
class RenderportObject : public VirtualObject {
 public:
  void Describe(Fields& fields) override;

  float AspectRatio() const override { return aspectRatio; }
  glm::vec3 Overscan() const override { return overscan; }
  float GetFixedCameraAspectRatio(const ViewportSetup& setup) const override {
    return setup.index == Viewport() ? aspectRatio : 0;
  }
  glm::vec3 GetOverscan(const ViewportSetup& setup) const override {
    return setup.index == Viewport() ? overscan : glm::vec3(0);
  }
  void UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) override;

 protected:
  float aspectRatio = 0;
  glm::vec3 overscan{0};
};

// Gives the whole area to a camera: the picture of a game keeps to the window that the cabinet leaves for it.
class CameraRenderer : public RenderportObject {
 public:
  void Describe(Fields& fields) override;

  bool IsValid() const override { return Target(); }
  Rect VirtualRect() const override { return Target() ? Target()->viewport : Rect(); }
  void SetVirtualRect(const Rect& rect) override;
  void SetRendering(bool doRender) override;

 protected:
  void OnCreated() override;
  void OnDisabled() override;

 private:
  Camera* Target() const { return cameraToAdjust ? cameraToAdjust.Get() : Get<Camera>(); }

  Ref<Camera> cameraToAdjust;  // the one beside it, when there is none
};

// Moves and scales a frame over the area.
class FrameRenderer : public RenderportObject {
 public:
  void Describe(Fields& fields) override;

  Rect VirtualRect() const override { return normalizedRect; }
  void SetVirtualRect(const Rect& rect) override;
  void SetRendering(bool doRender) override { Owner().SetActive(doRender); }

 protected:
  void OnCreated() override;
  void OnParentChanged() override;

 private:
  bool overscanCorrection = true;                     // leaves the frame the size that it has without the overscan
  std::vector<Ref<SceneObject>> objectsToKeepOrient;  // go along with the frame
  Rect normalizedRect;
};

}  // namespace Foundation
