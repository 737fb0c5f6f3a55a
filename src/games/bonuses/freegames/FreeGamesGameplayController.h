#pragma once

#include "FreeGamesParametersForwarder.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/slams/SlamInputDetectors.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/flow/features/IFeature.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "games/core/reels/IReelController.h"

namespace Games::Shared {

// Free games inside the scene that has won them. They go round by themselves:
//
//   way in, pre-spin flow, spin, post-spin flow, and again while games are left; then the summary and the way out
//
// The server counts, also those that are won meanwhile. All that the spin button does is to land the reels.
class FreeGamesGameplayController : public Component,
                                    public virtual IPlayableFeature,
                                    public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  bool PerformPlay() override { return true; }
  bool Slam() override { return true; }

  std::string FeatureName() const override { return featureName; }
  void TransitionToFeature() override;
  void LoadOnPowerHit(const INetworkData& powerhitData) override;
  void RunOnPowerHit(const INetworkData& powerhitData) override;
  bool HasControl() const override { return hasControl; }
  void TakeControl(const std::vector<GameControlReason>&) override { hasControl = true; }
  void ReleaseControl(GameControlReason) override { hasControl = false; }

  void AllDataForwarded(const std::string& command) override;

  std::string featureName;
  Ref<IReelController> reelController;
  Ref<FreeGamesParametersForwarder> freeGamesDataForwarder;
  DelayObject transitionInFlow, transitionOutFlow;
  DelayObject preSpinFlow, postSpinFlow;
  DelayObject summaryFlow;
  PowerHitFlows powerHit;
  Ref<DashButtonSlamInputDetector> slamDetector;
  Ref<SetableCondition> setFeatureStarted;           // passes while the feature runs
  Ref<IConditional> currentSceneFreeGamesCondition;  // whether the replies are for these free games
  bool sendExpectedGameData = false;

 protected:
  void OnStarted() override;

  virtual INetworkData PowerhitData() const { return PowerHitFlows::WithNextId({}); }
  virtual void OnFreeGamesDataReceived(const IFreeGamesParameters& parameters) { freeGamesData = parameters; }
  virtual void OnReelsStarted() {}
  virtual void OnReelsStopped() { StartPostSpinFlow(); }
  virtual void OnTransitionInComplete(IDelayElement&) { StartPrespinFlow(); }
  virtual void OnPreSpinFlowComplete(IDelayElement&);
  virtual void MakeSpinRequest();
  virtual void OnPostSpinFlowComplete(IDelayElement&);
  virtual void OnSummaryFlowComplete(IDelayElement&);
  virtual void StartFeature();
  virtual void OnSlamInputReceived();
  virtual void FeatureComplete();
  virtual void StartPrespinFlow();
  virtual void StartPostSpinFlow();
  virtual void StartSummaryFlow();
  // Takes the reels and the spin button, and gives them back.
  virtual void SetupFeature();
  virtual void CleanupFeature();
  void AllowSlam(bool allow);
  void InvokeFeatureComplete() { onFeatureComplete(std::string(featureName)); }

  IFreeGamesParameters freeGamesData;
  bool isPowerHit = false;

 private:
  void PowerHitControlFlowComplete(IDelayElement&);
  void TransitionOutComplete(IDelayElement&) { FeatureComplete(); }
  void HearReels(bool listen);

  bool hasControl = false;
};

}  // namespace Games::Shared
