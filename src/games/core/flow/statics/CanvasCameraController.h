#pragma once

#include "StaticObjectConditions.h"

namespace Games::Shared {

// Shows a canvas through the camera of whichever part of the game is to be seen: that of the base game, of a feature,
// of an overlay. They may stand in other scenes, and come later.
class CanvasCameraController : public Component, public virtual IStaticObjectUser {
 public:
  struct CameraConditionalObject {
    Ref<ObjectEnabledChanged> conditional;  // whether that part is shown
    std::string staticConditional;
    Ref<Camera> cameraToUse;
    std::string staticCameraToUse;
    void Describe(Fields& fields) { fields(NAMED(conditional, staticConditional, cameraToUse, staticCameraToUse)); }
  };

  void Describe(Fields& fields) override;
  std::vector<std::string> GetUsedObjectNames() const override;

  std::vector<CameraConditionalObject> cameraObjects;  // the first that is shown counts
  Ref<Canvas> canvasObject;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void CameraActiveChanged(bool enabled);
  void ObjectAddedHandler(const std::string& name, SceneObject& object);
  void ObjectRemovedHandler(const std::string& name, SceneObject& object);
};

}  // namespace Games::Shared
