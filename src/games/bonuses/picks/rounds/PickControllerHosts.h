/*
 * Declares two hosts that start a pick controller and wait for its end. In the scene, taking
 * control for a transition starts the pick; in the feature, control is just a flag, and
 * TransitionToFeature starts it. Both use pickController without a check, so it has to be set.
 */
#pragma once

#include "PickControllerBase.h"
#include "games/core/flow/features/IFeature.h"
#include "games/core/flow/scenes/SceneControllerBase.h"

// Where a pick controller plays.
namespace Games::Shared {

// A scene of its own.
class PickControllerScene : public SceneControllerBase {
 public:
  enum class CleanupTime { TransitionStart, OnDisable };  // as the way out begins, or when nobody sees it any more

  void Describe(Fields& fields) override;

  void HideScene() override;
  void EnterSceneMidTransition() override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void ReleaseControl(GameControlReason reason) override;
  void PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) override;

  Ref<IPickController> pickController;
  // With either value, TakeControl cleans up again before it starts a new pick.
  CleanupTime cleanupTime = CleanupTime::TransitionStart;

 protected:
  void ProcessError(const INetworkData& error) override {}

 private:
  void PickPresentationComplete(IPickController& controller);

  // Has a meaning only within PickPresentationComplete, which clears it, asks for the outro and
  // then looks at it again.
  bool performOutroCalled = false;
};

// A feature of another scene.
class PickFeatureController_Gen2 : public Component, public virtual IFeature {
 public:
  void Describe(Fields& fields) override { fields("pickController, FeatureName", pickController, featureName); }

  std::string FeatureName() const override { return featureName; }
  void TransitionToFeature() override;
  void LoadOnPowerHit(const INetworkData& powerhitData) override;
  void RunOnPowerHit(const INetworkData& powerhitData) override {}
  bool HasControl() const override { return hasControl; }
  void TakeControl(const std::vector<GameControlReason>&) override { hasControl = true; }
  void ReleaseControl(GameControlReason) override { hasControl = false; }

  Ref<IPickController> pickController;
  // The answer of FeatureName, and also the name handed to onFeatureComplete.
  std::string featureName;

 private:
  void PickPresentationComplete(IPickController& controller);

  // Changes whatever the reason, and neither starts nor stops the pick.
  bool hasControl = false;
};

}  // namespace Games::Shared
