#pragma once

#include "VirtualObject.h"
#include "integration/cabinet/PanelRemotes.h"

namespace Foundation {

// Shows one of several framings of a scene, each made for one shape of the screen: the one that comes closest.
//
// There may be another one for screens that are nearly square, as those of tablets. It comes with a panel that keeps
// the top of the screen free.
class AspectRatioController : public Component, public virtual IVirtualRenderer {
 public:
  void Describe(Fields& fields) override;

  std::vector<int> HandledViewports() const override;
  float GetFixedCameraAspectRatio(const ViewportSetup& setup) const override;
  glm::vec3 GetOverscan(const ViewportSetup& setup) const override;
  void UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) override;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  // The framings, to be given to AddRenderer.
  virtual void InitVirtualRendererLookup() = 0;
  void AddRenderer(float aspectRatio, const Ref<VirtualObject>& framing);
  // What the shapes of the framings are compared with.
  virtual float AspectRatio(const ViewportSetup& setup) const = 0;

 private:
  struct Framing {
    float aspectRatio;
    Ref<VirtualObject> object;
  };
  // Those that follow one viewport.
  struct VirtualRenderGroup {
    std::vector<Framing> framings;
    Ref<VirtualObject> paddingAdjusted;
    Ref<VirtualObject> selected;
    Ref<Integration::CabinetInterface::IPanelRemote> topPadding;
  };

  const VirtualRenderGroup* Find(const ViewportSetup& setup) const;
  Ref<VirtualObject> GetClosest(const VirtualRenderGroup& group, const ViewportSetup& setup) const;
  Ref<VirtualObject> Choose(VirtualRenderGroup& group, const ViewportSetup& setup);
  static void Select(VirtualRenderGroup& group, const Ref<VirtualObject>& framing);
  void ObtainPadding(VirtualRenderGroup& group, float screenHeight);
  static void ReleasePadding(VirtualRenderGroup& group);
  // Takes it out of the hands of the viewport manager. Nullptr for one that is not complete.
  VirtualRenderGroup* Take(const Ref<VirtualObject>& framing);

  Ref<VirtualObject> paddingAdjustedVirtualObject;
  std::map<int, VirtualRenderGroup> groups;  // by viewport number
};

// Goes by the shape of the screen.
class ScreenAspectRatioController : public AspectRatioController {
 public:
  struct ScreenRatio {
    float screenAspectRatio = 1;
    Ref<VirtualObject> virtualObject;
    void Describe(Fields& fields) { fields(NAMED(screenAspectRatio, virtualObject)); }
  };
  void Describe(Fields& fields) override;

 protected:
  void InitVirtualRendererLookup() override;
  float AspectRatio(const ViewportSetup& setup) const override { return setup.screenSize.x / setup.screenSize.y; }

 private:
  std::vector<ScreenRatio> screenRatios;
};

// Goes by the shape of the viewport.
class ViewportAspectRatioController : public AspectRatioController {
 public:
  void Describe(Fields& fields) override;

 protected:
  void InitVirtualRendererLookup() override;
  float AspectRatio(const ViewportSetup& setup) const override { return setup.aspectRatio; }

 private:
  std::vector<Ref<VirtualObject>> virtualObjects;
};

}  // namespace Foundation
