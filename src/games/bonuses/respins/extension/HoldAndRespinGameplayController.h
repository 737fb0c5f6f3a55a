#pragma once

#include "HoldAndRespinExtensionReels.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/dash/slams/SlamInputDetectors.h"
#include "games/core/flow/IOffer.h"
#include "games/core/flow/extensions/DynamicExtensionBuilder.h"
#include "games/core/flow/features/IFeature.h"

// Orbs that stay over the reels of another scene.
namespace Games::Shared {

// The turns of the open cells. The player starts each with the spin button, which also lands them. When no turn is
// left, what is held pays.
class HoldAndRespinGameplayController : public Component, public virtual IOffer {
 public:
  void Describe(Fields& fields) override;

  void StartFeature(const Event<>& callback);
  // After the app was closed in the middle: first as it stood, then on.
  void PowerhitSetup(const Event<>& callback);
  void RunOnPowerHit();
  void InvokeFeatureComplete();

  // For the next turn.
  bool WaitsForThePlayer() const override { return takesInput && !reelController->IsSpinning(); }
  SceneObject* WhatToTouch() const override;

  Ref<HoldAndRespinReelController> reelController;
  Ref<DynamicExtension::HoldAndRespinDataForwarder> dataForwarder;
  DelayObject blackoutOnInitiationFlow;  // every cell is taken from the beginning
  DelayObject transitionInFlow, transitionOutFlow;
  DelayObject preSpinFlow, postSpinFlow;
  DelayObject winCycleFlow, summaryFlow;
  DelayObject powerHitFlow, powerHitStartGameFlow;
  Ref<DashButtonSlamInputDetector> slamDetector;
  bool sendRequestForBlackoutInit = false;  // the server wants to be asked once more then
  std::string FeatureName;

 protected:
  void OnStarted() override;

  virtual void FeatureComplete(IDelayElement&);

 private:
  void InitializeRun(const Event<>& callback);
  void CleanupRun();
  void StartPreSpin(IDelayElement&);
  void PreSpinFinished(IDelayElement&);
  void Spin();
  void SendSpinRequest() const;
  void DataReceived(bool isMachineInfo);
  void CellsStopped();
  void PostSpinFinished(IDelayElement&);
  void StartWinCycle(IDelayElement&);
  void StartSummary(IDelayElement&);
  void SummaryFinished(IDelayElement&);
  void PowerHitStarted(IDelayElement& step);
  void EnableSlamInput(bool enable);
  void Slam();
  bool IsFull() const;

  Event<> FeatureCompleteCallback;  // set while it runs
  bool takesInput = false;
  bool turnsNothing = false;  // no cell is open, and the reply alone leads on
};

// In free games: the server learns that they go on afterwards.
class FreeGamesHoldAndRespinGameplayController : public HoldAndRespinGameplayController {
 public:
  void Describe(Fields& fields) override;

  Ref<ConditionalBase> lastFreeGameCondition;  // passes when none is left
  std::string freeGamesSceneName = "FreeGames";
  std::string baseGameSceneName = "Base";

 protected:
  void FeatureComplete(IDelayElement& step) override;
};

class HoldAndRespinBlueprint : public DynamicExtensionBlueprintBase {
 public:
  void Describe(Fields& fields) override;

  void Initialize() override;
  void StartFeature(const Event<>& callback);
  void PowerhitSetup(const Event<>& callback);
  void RunOnPowerHit();

  // Which jackpot is being shown, for the game around.
  Event<int> ProgressivePresentationStarted;
  Event<int> ProgressivePresentationEnded;

  DelayObject powerhitFlow;
  Ref<HoldAndRespinGameplayController> gameplayController;
  std::string FeatureName;
};

// Makes the orbs a feature of the game's scene.
class HoldAndRespinDynamicExtensionBuilder : public DynamicExtensionBuilderBase, public virtual IPlayableFeature {
 public:
  void Describe(Fields& fields) override;

  std::string BlueprintName() const override { return blueprintName; }
  std::string ScenePath() const override { return ""; }
  std::string SceneName() const override { return ""; }
  std::string AssetsAssetBundleName() const override { return ""; }

  // The spin button belongs to the feature itself.
  bool PerformPlay() override { return true; }
  bool Slam() override { return true; }
  std::string FeatureName() const override { return featureName; }
  void TransitionToFeature() override;
  void LoadOnPowerHit(const INetworkData& powerhitData) override;
  void RunOnPowerHit(const INetworkData& powerhitData) override;
  bool HasControl() const override { return hasControl; }
  void TakeControl(const std::vector<GameControlReason>&) override { hasControl = true; }
  void ReleaseControl(GameControlReason) override { hasControl = false; }

  Event<int> ProgressivePresentationStarted;
  Event<int> ProgressivePresentationEnded;

  std::vector<Ref<Camera>> gameCameras;
  std::string featureName;
  std::string blueprintName;
  DelayObject powerhitFlow;

 protected:
  std::string AssetPrefabName() const override { return ""; }
  void InitializeBlueprint(Ref<IDynamicExtensionBlueprint> found) override;

 private:
  void StartFeature();
  void FeatureFinished();
  void Relay(bool relays);
  void PresentationStarted(int level) { ProgressivePresentationStarted(level); }
  void PresentationEnded(int level) { ProgressivePresentationEnded(level); }

  Ref<HoldAndRespinBlueprint> blueprint;
  bool hasControl = false;
  bool beginsAnew = false;
};

}  // namespace Games::Shared
