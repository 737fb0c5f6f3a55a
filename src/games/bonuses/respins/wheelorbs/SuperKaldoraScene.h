#pragma once

#include "SkdMusicController.h"
#include "SkdReels.h"
#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/flow/IOffer.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "games/core/flow/scenes/SceneControllerBase.h"

namespace Games::Shared {

class SkdWheelController;

// The bonus in which orbs stay, and some hold a wheel:
//
//   idle flow           the player presses, and the open cells turn
//   post-spin flow      after each turn, until none is left or all cells are full
//   win-cycle flow      one orb after another pays; the wheels spin one after another
//   summary flow        what all have paid together
//
// Who left in the middle goes on at the same cell.
class SuperKaldoraScene : public SceneControllerBase, public virtual IPowerhitListener, public virtual IOffer {
 public:
  void Describe(Fields& fields) override;

  // Before each bonus, by the game that leads here.
  void Initialize(SymbolList& triggerSymbolList, const std::string& gameName, const SymbolNames& reelStrips,
                  int reelHeight, const std::vector<SkdMusicController::BonusMusicLevel>& musicLevels);

  void HideScene() override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void ReleaseControl(GameControlReason reason) override;
  void AllDataForwarded(const std::string& command) override;

  // "Base.HoldAndRespin"
  std::string GetTriggeredFeatureName() const { return skdDataforwarder->TriggeringGame + "." + featureName; }
  std::string GetNextLocation() const;
  void SetNextLocation() const;
  // What the player has seen so far, up to the cell that is presented.
  std::int64_t CurrentTotalWin() const;
  int PresentingReel() const { return presentingReel; }
  void SetPresentingReel(int cell);

  std::vector<INetworkData> GetPowerhitData(bool moveToNextLocation) const;
  void SavePowerhitData(bool moveToNextLocation) const;

  void OnPowerHitGameLoaded(const std::string& powerHitFeature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& powerHitFeature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  bool WaitsForThePlayer() const override;
  SceneObject* WhatToTouch() const override;  // the spin button of the dash

  Event<int> PresentingReelUpdated;  // also when it is the same again

  int WheelSpinIndex = -1;  // which of the wheels spins

  Ref<SkdReelController> reelController;
  Ref<SkdDataForwarder> skdDataforwarder;
  Ref<SkdWheelController> wheelController;
  DelayObject preSpinFlow, postSpinFlow, idleFlow, winCycleFlow, summaryFlow;
  PowerHitFlows powerHit;
  Ref<SceneObject> slamDetectorObject;
  Ref<SkdReelContainer> reelContainer;
  Ref<SkdMusicController> musicController;
  std::string featureName = "HoldAndRespin";

 protected:
  void OnStarted() override;
  void ProcessError(const INetworkData& error) override;

 private:
  void ListenForPress(bool listen);
  void Slam();
  void OnPreSpinFlowComplete(IDelayElement&);
  void MakeSpinRequest();
  void SendSpin(bool moveToNextLocation);
  void StartPostSpinFlow();
  void OnPostSpinFlowComplete(IDelayElement&);
  void OnWinCycleCompleted(IDelayElement&);
  void OnSummaryFlowComplete(IDelayElement&) { InvokeAllPlayElementsFinished(); }
  bool NoTurnLeft() const { return skdDataforwarder->GamesRemaining < 1 || skdDataforwarder->AllLocked(); }
  bool IsHere(const std::string& feature) const { return feature.find(featureName) != std::string::npos; }

  Ref<ISlamInputDetector> slamDetector;
  bool listens = false;  // a press means something
  bool isIdling = false;
  bool awaitsLastReply = false;  // nothing turns for it
  int presentingReel = -1;
};

}  // namespace Games::Shared
