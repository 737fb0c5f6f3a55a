#pragma once

#include "CascadingWinsForwarder.h"
#include "CascadingWinsOverlayController.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/data/wins/IManualUpdateWinsListener.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/reels/ReelController.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Wins are shown and counted, their symbols vanish, what is above them falls, and what that wins is shown in turn,
// until nothing wins any more:
//
//   wins of the spin, fall 0, its wins, fall 1, its wins ... the last fall
//
// What the last one still wins is told to the meter, and shown by whatever follows. While the symbols fall the player
// may hurry them with a button of the dash. Balance and popups wait for the last win.
class CascadingWinController : public Component,
                               public virtual IPowerhitListener,
                               public virtual IAllDataForwardedListener,
                               public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  // The step shows the wins of the spin, and those of each fall.
  virtual void PerformCascade(const DelayObject& cascadeWinCycle, const Event<>& callback);
  // Shows at once how it ends.
  virtual void EndCascade();
  void SnapFinalSymbolWindow();

  int CurrentCascadeIndex() const { return currentCascadeIndex; }  // -1 before the first fall
  const CascadeWinData* CurrentCascadeData() const;                // null then
  // What the fall after that one will take away; nothing behind the last.
  std::vector<std::vector<int>> GetNextRemovedSymbols(int cascadeIndex) const;
  bool HasCascades() const { return cascadesData && !cascadesData->cascadeWins.empty(); }
  bool IsLastRollup() const;

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}
  void AllDataForwarded(const std::string& command) override;
  // Gives balance and popups back, if the last fall has won nothing that would do so.
  void Cleanup() override;

  Event<> CascadesCompleteEvent;
  Event<int> OnCascadeIndexChanged;

  Ref<CascadingWinsForwarder> winsForwarder;
  Ref<CascadingWinsOverlayController> overlayController;
  Ref<GenericDataForwarder> freeGamesTotalWinForwarder;  // brings "TotalWinnings", this spin included
  Ref<ReelController> reelController;
  Ref<TexturedDashButtonController> dashButtonController;
  Ref<SetableCondition> hasCascadesCondition;
  Ref<SetableCondition> cascadesCompleteCondition;
  std::vector<Ref<IManualUpdateWinsListener>> updateWinsListeners;  // hear of the wins of each fall
  // Seconds.
  float cascadeTime = 0.5f;
  float waitToStartCascadeTime = 0;
  float postCascadePauseTime = 0.33f;
  float cascadeStaggerTime = 0.05f;  // between two reels
  Ref<ConditionalBase> enableCoinRollupCondition;
  Ref<ConditionalBase> enablePopupCondition;
  bool allowCoinRollupChange = true;
  bool allowPopupAvailablityChange = true;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

  virtual void StartCascades();
  virtual void OnCascadeComplete();
  virtual void SetRollupValues(bool isFinalCascade);

 private:
  using Next = void (CascadingWinController::*)();

  void OnCascadingReelsDataReceived(const Counted<CascadesData>& data);
  void OnFreeGamesTotalReceived(const ForwarderData& data);
  void SetCascadeIndex(int index);
  void WhenInControl(Next next);
  void GoOn();
  void StartWinCycle();
  void OnWinCycleComplete(IDelayElement&);
  void OnCascadeSlammed();
  void OnCascadeLanded() { OnCascadeComplete(); }
  Routine PauseAfterCascade();
  void PostCascadeCheck();
  void HoldButton(bool enabled);
  void OnFinalRollupComplete(bool slammed);
  void GiveBack();
  void EnableCoinRollup(bool enable) const;
  void EnablePopups(bool enable) const;
  int Count() const { return cascadesData ? static_cast<int>(cascadesData->cascadeWins.size()) : 0; }
  std::int64_t WinBefore() const;  // of the free games before this spin

  Counted<CascadesData> cascadesData;
  std::int64_t baseWin = 0;             // of the spin itself
  std::int64_t currentRollupValue = 0;  // that the player has seen
  double previousFreeGamesTotalWinValue = -1;
  std::vector<int> finalReelStopOffsets;
  DelayObject winCycleDelay;
  int currentCascadeIndex = -1;
  bool hasNews = false;  // of the reply that is being read
  bool isRunning = false;
  bool holdsPopups = false;
  Event<> complete;
  Next next = nullptr;  // what waits until the game has control
};

// The step that lets wins and falls take turns.
class DelayedCascadeWins : public Step {
 public:
  void Describe(Fields& fields) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<CascadingWinController> cascadingWinController;
  DelayObject cascadeWinCycle;
  bool setIncrementScoreFalse = true;  // interrupted while it rests, it has the next win count from 0 again
  bool snapToEndResult = false;        // only shows how it has ended

 protected:
  void Perform() override;

 private:
  void OnCascadeWinsComplete();

  bool isCascading = false;
};

}  // namespace Games::Shared
