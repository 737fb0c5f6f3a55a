#pragma once

#include "PickDataHolder.h"
#include "games/bonuses/picks/buttons/IPickButton.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// What the player sees of a pick bonus. Its owner, a scene or a feature, calls it in this order:
//
//   Initialize, StartPresentation        and waits for AllPicksComplete
//   StopPresentation, Cleanup            when the owner leaves, and when it has left
//
// Where the player comes back to an unfinished bonus, Initialize is followed by HandlePowerHitData, LoadOnPowerHit and,
// once the game has control, RunOnPowerHit.
class IPickBonusPresentation {
 public:
  virtual ~IPickBonusPresentation() = default;

  virtual Ref<IPickButtonContainer> PickButtonContainer() const = 0;
  virtual void Initialize() = 0;
  virtual void StartPresentation() = 0;
  virtual void StopPresentation() = 0;
  virtual void Cleanup() = 0;
  virtual void LoadOnPowerHit() = 0;
  virtual void RunOnPowerHit() = 0;
  virtual void HandlePowerHitData(const INetworkData& powerHitData) = 0;

  Event<> AllPicksComplete;
};

// A pick bonus as a chain of flows that its scene fills in:
//
//   intro, round initialize, idle                   the player picks: the flow of that button plays
//   cycle complete, round cleanup, round initialize  and so on, for each further cycle
//   summary, outro                                  and it is over
//
// It never touches the buttons itself: the flows open them to touches and close them.
class PickBonusPresentationBase : public Component,
                                  public virtual IPickBonusPresentation,
                                  public virtual IPicksRemainingListener,
                                  public virtual IPickedIndicesListener,
                                  public virtual IPickPowerHitStateListener {
 public:
  void Describe(Fields& fields) override;

  Ref<IPickButtonContainer> PickButtonContainer() const override { return pickButtonContainer; }
  void Initialize() override;
  void StartPresentation() override;
  void StopPresentation() override {}
  void Cleanup() override;
  void LoadOnPowerHit() override;
  void RunOnPowerHit() override;
  void HandlePowerHitData(const INetworkData& powerHitData) override;
  bool Initialized() const { return initialized; }
  bool PicksRemaining() const { return picksRemaining > 0; }

  void UpdatePicksRemaining(int remainingPicks) override { picksRemaining = remainingPicks; }
  void UpdatedPickedIndices(const std::vector<int>& pickIndicesData) override { pickedIndices = pickIndicesData; }
  void UpdatePowerHitState(bool playSummary) override { playSummaryOnPowerhit = playSummary; }

  Ref<IPickDataHolder> dataHolder;
  Ref<IPickButtonContainer> pickButtonContainer;
  bool restartIdleAfterSelectedFlow = false;
  DelayObject introFlow, summaryFlow, outroFlow;
  DelayObject idleFlow, stopIdleFlow;
  DelayObject roundInitializeFlow, pickCycleCompleteFlow, roundCleanupFlow;
  DelayObject powerhitLoadedFlow, powerhitControlFlow;
  std::vector<DelayObject> pickFlows;          // by pick index
  std::vector<DelayObject> pickPowerHitFlows;  // likewise: shows what was picked before the player left

 protected:
  // Each step of the chain starts the next one; so does an override, as a rule by calling its base.
  virtual void OnIntroDelayComplete(IDelayElement&) { StartRound(); }
  virtual void OnRoundInitializeCompleted(IDelayElement&) { StartIdleFlow(); }
  virtual void OnPowerhitLoadFlowComplete(IDelayElement& delay);
  virtual void OnPowerHitControlFlowComplete(IDelayElement&) { ResumeAfterPowerHit(); }
  virtual void OnPickSelected(IPickButton& pickButton) = 0;
  virtual void OnPickSelectedFlowCompleted(IDelayElement& delay);
  virtual void OnPickCycleCompleteCompleted(IDelayElement& delay);
  virtual void OnRoundCleanupCompleted(IDelayElement& delay);
  virtual void OnSummaryCompleted(IDelayElement&) { StartOutro(); }
  virtual void OnOutroCompleted(IDelayElement&) { InvokeAllPicksComplete(); }
  virtual void StartDelay(const DelayObject& delayToStart, const DelayCallback& finished = {});
  virtual void InterruptDelay(const DelayObject& delayToInterrupt, bool callDelayFinished);
  virtual void StartIdleFlow();
  virtual void StopIdleFlow();
  virtual void PickCycleComplete();
  virtual void StartSummary();
  virtual void StartOutro();
  virtual void ResumeAfterPowerHit();
  virtual void InvokeAllPicksComplete() { AllPicksComplete(); }

  // The picks of the cycle are used up: refuses one more. Several buttons may be touched at once.
  bool Refuse(IPickButton& pickButton) const;
  // Tells the data of a pick and plays its flow.
  void TakePick(IPickButton& pickButton);
  void PlayPickFlow(const std::vector<DelayObject>& flows, int pickIndex);

  std::vector<int> pickedIndices;  // in this cycle
  int picksRemaining = 0;
  int numSelectedFlowsPlaying = 0;
  bool playSummaryOnPowerhit = false;

 private:
  void StartRound();
  void GoOnWithout();

  bool initialized = false;
};

// One pick after another.
class SequentialPickBonusPresentation : public PickBonusPresentationBase {
 public:
  void Describe(Fields& fields) override;

  // Picks for the player.
  void ForceOnPickSelected(IPickButton& pickButton) { OnPickSelected(pickButton); }

  bool interruptPreviousPick = false;  // cuts its flow short

 protected:
  void OnPickSelected(IPickButton& pickButton) override;
};

// The player may take a pick back, until the cycle is complete.
class SimultaneousPickBonusPresentation : public PickBonusPresentationBase {
 public:
  void Describe(Fields& fields) override;

  void Initialize() override;
  void Cleanup() override;

  std::vector<DelayObject> deselectedFlows;  // by pick index

 protected:
  void OnPickSelected(IPickButton& pickButton) override;
  virtual void OnPickDeselected(IPickButton& pickButton);
};

// Picks the last button by itself.
class AutoFinalSequentialPickPresentation : public SequentialPickBonusPresentation {
 protected:
  void OnPickSelectedFlowCompleted(IDelayElement& delay) override;
};

// Runs a whole pick presentation as a step of a larger flow.
class DelayedPickPresentation : public Component, public virtual ICleanup, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(performPowerHit, pickPresentation)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;

  bool performPowerHit = false;  // takes a bonus up instead of starting it
  Ref<IPickBonusPresentation> pickPresentation;

 protected:
  void OnPickPresentationComplete() { InterruptReset(true); }

 private:
  DelayCallback delayComplete;
};

}  // namespace Games::Shared
