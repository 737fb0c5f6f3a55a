#pragma once

#include "MRZ2BonusData.h"
#include "MRZ2BonusSweep.h"
#include "games/core/flow/scenes/SceneControllerBase.h"

namespace Games::MarrOzzo_5R_720W {

// A part of a free game: the player picks his floats, the reels turn, what bites comes up, the wins are counted.
class MRZ2BonusStage : public Component, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(cameraState, data)); }

  void Cleanup() override {}
  // The player comes back: what was saved, and the stage in which he does, if there is one.
  virtual void HandlePowerhitLoad(const INetworkData& powerhitData, const Ref<MRZ2BonusStage>& currentStage) = 0;
  virtual void PrepareLoad(bool isPowerhit) = 0;  // before the camera comes
  virtual void Perform(bool isPowerhit) = 0;

  MRZ2CameraState CameraState() const { return cameraState; }

  Event<MRZ2BonusStage&> OnStageComplete;

  MRZ2CameraState cameraState = MRZ2CameraState::NA;
  Ref<MRZ2BonusData> data;

 protected:
  void InvokeComplete() { OnStageComplete(*this); }
};

// Free games around a row of floats. What bites at the player's own helps his next game.
class MRZ2FreeGamesScene final : public SceneControllerBase, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void EnterSceneMidTransition() override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Ref<MRZ2BonusData> stateData;
  Ref<MRZ2BonusSweep> cameraSweep;
  Ref<MRZ2BonusStage> pickSelection, spin, pickReveal, winCycle;
  DelayObject powerhitLoadedFlow;

 protected:
  void OnStarted() override;
  void ProcessError(const INetworkData&) override {}
  void OnTransitionInFlowComplete(IDelayElement& step) override;
  void OnTransitionOutFlowComplete(IDelayElement& step) override;

 private:
  std::vector<Ref<MRZ2BonusStage>> Stages() const { return {pickSelection, spin, pickReveal, winCycle}; }
  void OnBonusStageComplete(MRZ2BonusStage& stage);
  void TransitionStages(const Ref<MRZ2BonusStage>& next);
  void SweepComplete();
  Ref<MRZ2BonusStage> DeterminePowerhitState(const INetworkData& gameData) const;
  void LoadedFlowComplete(IDelayElement&);

  Ref<MRZ2BonusStage> nextStage;
  INetworkData savedGameData;  // while the scene is put up again
};

}  // namespace Games::MarrOzzo_5R_720W
