#pragma once

#include "OlderWinPresentations.h"
#include "SceneControllerBase.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"
#include "games/core/reels/IReelController.h"

namespace Games::Shared {

// A scene with reels, and the course of a spin in it:
//
//   PerformPlay          pre-spin flow, then the reels spin; the game sends the request
//   the server's reply   tells the reels where to land
//   all reels stopped    post-spin flow, then AllPlayElementsFinished: the game moves on if the server says so
//   the player stays     win-cycle flow, until the next spin ends it
class ReelSceneController : public SceneControllerBase,
                            public virtual IPlayableGameScene,
                            public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  bool AwaitsPlay() const override { return !playCurrentlyExecuting; }
  bool PerformPlay() override;
  // Lands the reels at once. False when they rest.
  virtual bool Slam();

  void ShowScene() override;
  void HideScene() override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void ReleaseControl(GameControlReason reason) override;
  bool AllowGameExit() const override { return !startAutoPlay; }
  void PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) override;
  void AllDataForwarded(const std::string& command) override;

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  std::string featureName;     // the location that the scene stands for
  bool startAutoPlay = false;  // the scene plays by itself, as free games do
  Ref<IReelController> reelController;
  Ref<FeatureNameDataForwarder> featureNameForwarder;
  Ref<PowerhitRNG> powerhitRNG;

  DelayObject preSpinFlow;
  DelayObject postSpinFlow;
  DelayObject winCycleFlow;
  PowerHitFlows powerHit;

  Ref<IPaylineDisplay> paylineContainer;
  Ref<IWinCycle> winCycleController;
  Ref<ISymbolAnimationController> symbolAnimationController;

  bool performWinCycleBeforeTransition = false;
  bool disableCoinMeterRollup = false;
  bool autoUnpauseTournamentPanels = true;
  bool sendExpectedGameData = false;
  bool startSpinOnPowerhitControl = true;  // else auto-play waits until a resumed feature has been shown

 protected:
  void OnCreated() override;

  bool DisableCoinMeterRollup() const override { return disableCoinMeterRollup; }
  bool AllowTakeControlSpin() const override;
  void ProcessError(const INetworkData& error) override;

  // What spins here: a game may have several sets of reels that turn as one.
  virtual std::vector<Ref<IReelController>> ReelControllers() const { return {reelController}; }
  virtual void PrepareSpin();
  virtual void PreSpinDelayFinished(IDelayElement&);
  virtual void ReelController_AllReelsStopped();  // of all sets
  virtual void PostSpinDelayFinished(IDelayElement&);
  void StartWinCycle();  // or, without one, counts what was won and gives the dash back
  // The button says STOP as soon as the reply is there. Reels that have yet to start land when they have.
  virtual void Cabinet_SlamSpinEvent();
  virtual void RegisterSymbolAnimationController(bool registering);
  void HideEligibleWins();
  bool IsHere(const std::string& location) const { return location == sceneName || location == featureName; }

  bool playCurrentlyExecuting = false;  // from PerformPlay to the end of the post-spin flow

 private:
  bool CannotPlay() const;
  void ReelStarted(int);
  Routine SlamInNextFrame();
  void ReelContainerStopped();
  void CancelSpin();

  size_t reelsAwaited = 0;      // how many sets have yet to stop, from PrepareSpin on
  bool reelsWillStart = false;  // a spin is prepared, and none of them turns yet
  bool slamsAtStart = false;
};

}  // namespace Games::Shared
