#pragma once

#include "games/core/flow/forwarding/DataForwardingManagerBase.h"

namespace Games::Shared {

// The root of an extension, as the game sees it.
class IDynamicExtensionBlueprint {
 public:
  virtual ~IDynamicExtensionBlueprint() = default;

  virtual void Initialize() = 0;
  virtual void SetCameraList(const std::vector<Ref<Camera>>& cameras) = 0;
  virtual std::vector<Ref<Camera>> SceneCameras() const = 0;

  Event<> BlueprintInitialized;
};

// A part of an extension that wants to know when it has joined a game.
class IDynamicExtensionBlueprintInitializer {
 public:
  virtual ~IDynamicExtensionBlueprintInitializer() = default;
  virtual void Initialize(IDynamicExtensionBlueprint& blueprint) = 0;
};

class DynamicExtensionBlueprintBase : public Component, public virtual IDynamicExtensionBlueprint {
 public:
  void Describe(Fields& fields) override;

  void Initialize() override;
  void SetCameraList(const std::vector<Ref<Camera>>& cameras) override { sceneCameras = cameras; }
  std::vector<Ref<Camera>> SceneCameras() const override { return sceneCameras; }

  // The extension's own. It hears of the machine when the extension joins the game.
  Ref<DataForwardingManagerBase> dataForwardingManager;
  std::vector<Ref<IDynamicExtensionBlueprintInitializer>> blueprintInitializers;
  std::vector<Ref<Camera>> sceneCameras;

 protected:
  void InvokeInitializationComplete() { BlueprintInitialized(); }
};

// An extension that needs nothing of the game but its art.
class DynamicExtensionBlueprint : public DynamicExtensionBlueprintBase {
 public:
  void Initialize() override;
};

}  // namespace Games::Shared
