#pragma once

#include "DynamicExtensionBlueprint.h"
#include "IDynamicExtensionBuilder.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/steps/DelayMapping.h"

namespace Games::Shared {

// Stands in the scene of a game for one extension. It brings the extension's scene in, hands it the game's art and what
// the server has said of the machine, and hides it while the rules of the game are open.
//
// An extension that is missing, late or damaged is left out, and the game goes on without it.
class DynamicExtensionBuilderBase : public Component, public virtual IDynamicExtensionBuilder {
 public:
  void Describe(Fields& fields) override;

  void Initialize(const INetworkData& machineInfo) override;
  void Cleanup() override;
  IDelayElement& GetDelay(const std::string& delayName) override;
  bool Initialized() const { return initialized; }

  Ref<GameRulesController> gameRulesController;
  Ref<SceneObject> blueprintRootObject;  // where the extension stands in the game's own scene
  float longestWait = 10;                // for its bundle, in seconds

 protected:
  // The template with the game's art for it.
  virtual std::string AssetPrefabName() const = 0;
  // Hands the extension what it needs of the game. The blueprint may be empty.
  virtual void InitializeBlueprint(Ref<IDynamicExtensionBlueprint> blueprint);

 private:
  void BundleLoaded(const std::string& bundle, bool success);
  void SceneLoaded(const std::string& name);
  Routine WaitForScene();
  void StopWaiting();
  void JoinGame();
  void InitializeAssets();
  void LeaveOut(const std::string& reason);
  void OnGameRulesOpened();
  void OnGameRulesClosed();

  bool HasOwnScene() const { return !ScenePath().empty() && !SceneName().empty(); }

  INetworkData initialMachineInfo;
  bool initialized = false;
  bool awaitsScene = false;
  bool holdsBundle = false;
  bool blueprintEnabledState = true;  // when the rules were opened
};

// Any extension, by the names that the game's scene gives.
class DynamicExtensionBuilder : public DynamicExtensionBuilderBase {
 public:
  void Describe(Fields& fields) override;

  std::string BlueprintName() const override { return blueprintName; }
  std::string ScenePath() const override { return scenePath; }
  std::string SceneName() const override { return sceneName; }
  std::string AssetsAssetBundleName() const override { return assetsAssetBundleName; }

  std::string blueprintName, scenePath, sceneName, assetsAssetBundleName, assetPrefabName;

 protected:
  std::string AssetPrefabName() const override { return assetPrefabName; }
};

}  // namespace Games::Shared
