#pragma once

#include "PickBonusPresentationBase.h"
#include "games/core/flow/features/FeatureBase.h"
#include "games/core/flow/scenes/SceneControllerBase.h"

// Where a pick bonus takes place. Both hand the course of the game on to the presentation, and its end back.
namespace Games::Shared {

// A scene of its own.
class PickBonusSceneController : public SceneControllerBase, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) override;
  void AllDataForwarded(const std::string& command) override;

  void OnPowerHitGameLoaded(const std::string& powerhitFeature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& powerhitFeature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  std::string featureName;  // the location that the scene stands for
  Ref<IPickBonusPresentation> pickPresenation;
  PowerHitFlows powerHit;

 protected:
  void ProcessError(const INetworkData& error) override {}
  void OnTransitionInFlowComplete(IDelayElement& step) override;
  virtual void OnPowerHitLoadFlowComplete(IDelayElement&) { pickPresenation->LoadOnPowerHit(); }
  virtual void OnPowerHitControlFlowComplete(IDelayElement&) { pickPresenation->RunOnPowerHit(); }
  void AllPicksComplete() { InvokeAllPlayElementsFinished(); }

 private:
  bool IsHere(const std::string& location) const { return location == sceneName || location == featureName; }
};

// A feature of another scene, such as one with reels.
class PickFeatureController : public FeatureBase {
 public:
  void Describe(Fields& fields) override;

  void TakeControl(const std::vector<GameControlReason>&) override {}
  void ReleaseControl(GameControlReason) override {}
  void TransitionToFeature() override;
  void LoadOnPowerHit(const INetworkData& powerhitData) override;

  Ref<IPickBonusPresentation> pickPresentation;
  bool OBSOLETE_clearPowerhitOnTransitionComplete = true;  // the server may forget how far the player has come

 protected:
  void OnPowerHitLoadedFlowComplete(IDelayElement&) override { pickPresentation->LoadOnPowerHit(); }
  void OnPowerHitControlFlowComplete(IDelayElement&) override { pickPresentation->RunOnPowerHit(); }
  void OnTransitionInComplete(IDelayElement&) override { pickPresentation->StartPresentation(); }
  void OnTransitionOutComplete(IDelayElement& step) override;
  void TransitionOut() override;
  // Once, however often the feature is entered.
  void AwaitAllPicks();
};

}  // namespace Games::Shared
