#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

using Integration::INetworkData;

// Joins an extension to a running game: a feature that comes in a bundle of its own and serves many games.
class IDynamicExtensionBuilder {
 public:
  virtual ~IDynamicExtensionBuilder() = default;

  virtual std::string BlueprintName() const = 0;  // that of the extension
  // Empty where the extension stands in the game's own scene.
  virtual std::string ScenePath() const = 0;  // the bundle that has the extension's scene
  virtual std::string SceneName() const = 0;
  virtual std::string AssetsAssetBundleName() const = 0;  // has what the game dresses the extension in

  virtual void Initialize(const INetworkData& machineInfo) = 0;
  virtual void Cleanup() = 0;
  // A step that the extension offers to the flows of the game.
  virtual IDelayElement& GetDelay(const std::string& delayName) = 0;

  // Comes in any case: an extension that cannot be had is done, too.
  Event<IDynamicExtensionBuilder&> InitializationComplete;
};

// Builds all extensions of a scene. The scene is ready when they are.
class IDynamicExtensionBuilderController : public virtual IDynamicExtensionBuilder {
 public:
  virtual bool Initialized() const = 0;
};

}  // namespace Games::Shared
