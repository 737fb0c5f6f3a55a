#pragma once

#include "DynamicExtensionBuilder.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/reels/ReelContainerBase.h"

namespace Games::Shared {

// Symbols that count alike when an extension looks for the one on which it lays something.
struct SymbolPriorityGrouping {
  std::vector<std::string> symbolNames;
  void Describe(Fields& fields) { fields(NAMED(symbolNames)); }
};

// The places on one reel where an extension may lay something, by row.
struct OverlayPosition {
  std::vector<Ref<SceneObject>> reelPositions;
  void Describe(Fields& fields) { fields(NAMED(reelPositions)); }
};

// An extension that lays something over the reels. It hears when they start and stop, and of the rules.
class OverlayDynamicExtensionBlueprintBase : public DynamicExtensionBlueprintBase {
 public:
  void Initialize() override;
  void SetCameraList(const std::vector<Ref<Camera>>&) override {}
  void SetSceneCameras(const std::vector<Ref<Camera>>& cameras) { sceneCameras = cameras; }

  virtual Ref<ReelContainerBase> ReelContainer() const { return reelContainer; }
  virtual void SetReelContainer(Ref<ReelContainerBase> reels);
  virtual Ref<Shared::GameRulesController> GameRulesController() const { return gameRulesController; }
  virtual void SetGameRulesController(Ref<Shared::GameRulesController> rules);

  std::vector<SymbolPriorityGrouping> SymbolPriorities;  // the first ones first
  std::vector<OverlayPosition> OverlayPositions;         // by reel
  Ref<Shared::SymbolWindowForwarder> SymbolWindowForwarder;

 protected:
  virtual void OnReelsStarted() = 0;
  virtual void OnReelsStopped() = 0;
  virtual void OnGameRulesOpened() = 0;
  virtual void OnGameRulesClosed() = 0;

 private:
  Ref<ReelContainerBase> reelContainer;
  Ref<Shared::GameRulesController> gameRulesController;
};

// Hands such an extension the reels of the game. What is derived from it adds its own and then initializes the
// blueprint.
class OverlayDynamicExtensionBuilder : public DynamicExtensionBuilder {
 public:
  void Describe(Fields& fields) override;

  Ref<ReelContainerBase> reelContainer;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  int lastEligibleReelIndex = 3;
  std::vector<SymbolPriorityGrouping> symbolPriorities;
  std::vector<OverlayPosition> overlayPositions;

 protected:
  void InitializeBlueprint(Ref<IDynamicExtensionBlueprint> blueprint) override;
};

}  // namespace Games::Shared
