/*
 * Declares the chain that pays the orbs: a cycle over all cells, a step for a single cell, a step
 * for jackpots, and a sender that passes on the value of the current cell. The cycle owns the
 * order and the meter, and starts one entry of reelWinDelay for each locked cell. All but the
 * single-cell step read the presenting reel from the scene; that one knows its cell from its own
 * reel.
 */
#pragma once

#include "SuperKaldoraScene.h"
#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/Step.h"

// How the orbs pay, when no cell turns any more.
namespace Games::Shared {

// One cell after another, into the meter of the bonus. The player may skip coins, but neither jackpots nor wheels.
class SkdWinCycleDelay : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  // Starts behind the scene's presenting reel, not at cell 0: with -1 it begins at the first cell,
  // and with a restored 4 it goes on at 5.
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  // Goes on behind the coins that are next.
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override { winMeter->SetValue(0); }

  Ref<SkdDataForwarder> skdDataForwarder;
  Ref<SuperKaldoraScene> sceneController;
  Ref<RollupMeterBase> winMeter;
  Ref<SceneObject> slamInputDetector;
  DelayObject updateWinMeterFlow;
  Ref<Clip> lightningFlashClip;  // says how long it flashes
  // One step for each cell, in the order of the cells. Its size is also the number of cells the
  // cycle goes through.
  std::vector<DelayObject> reelWinDelay;
  // Both are indexed by cell. A list may be shorter than the grid or have empty entries; such
  // cells pay without a flash.
  std::vector<Ref<SceneObject>> summaryLightning, winnerLightning;

 protected:
  void OnCreated() override { Cleanup(); }

 private:
  void NextCell();
  void CellFinished(IDelayElement&);
  void MeterFinished(IDelayElement&);
  void Finish();
  void Run(const DelayObject& step, void (SkdWinCycleDelay::*then)(IDelayElement&));
  void Flash(const std::vector<Ref<SceneObject>>& lightning, float seconds);
  Routine FlashRoutine(Ref<SceneObject> lightning, float seconds);
  void EndLightning();
  void AllowSlam(bool allow);
  void Slam() { InterruptReset(false); }
  // Can be null, as the presenting reel is -1 before the first cell and equals the number of cells
  // after the last.
  const SkdSymbolData* Presented() const { return skdDataForwarder->SymbolAt(sceneController->PresentingReel()); }

  // Looked up when AllowSlam first needs it, and stays empty when there is no detector; then
  // nothing can be skipped by a press.
  Ref<ISlamInputDetector> slamInput;
  // Empty whenever no step is running, which makes InterruptReset do no more than end the
  // lightning.
  DelayObject currentDelay;
  // True from the end of a cell's presentation until its value is in the meter. In that time even
  // a wheel or jackpot cell can be cut short.
  bool updatesMeter = false;
  DelayCallback delayComplete;
};

// One cell, by what its orb holds.
class OrbSymbolWinDelay : public Step {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(reel, skdDataForwarder, creditDelay, progressiveDelay, wheelDelay));
  }

  Ref<ReelBase> reel;
  Ref<SkdDataForwarder> skdDataForwarder;
  DelayObject creditDelay, progressiveDelay, wheelDelay;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void CellFinished(IDelayElement&);
  void ShowAsPresented();

  // Set only while the cell is being presented; Rest uses it to tell an interrupted cell from a
  // finished one.
  DelayObject currentDelay;
};

// A jackpot, each in its own way.
class SkdProgressiveWinDelay : public Step {
 public:
  struct ProgressiveDelay {
    void Describe(Fields& fields) { fields(NAMED(level, delay, fadeAudioDelay)); }

    // Compared with the ProgressiveLevel of the symbol. When two entries have the same level, the
    // first is used.
    int level = 0;
    DelayObject delay, fadeAudioDelay;
  };

  void Describe(Fields& fields) override {
    fields(NAMED(dataForwarder, sceneController, inputDetector, progressiveDelays));
  }

  Ref<SkdDataForwarder> dataForwarder;
  Ref<SuperKaldoraScene> sceneController;
  Ref<SceneObject> inputDetector;
  std::vector<ProgressiveDelay> progressiveDelays;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void End();
  void DelayFinished(IDelayElement&) {
    currentDelay = {};
    End();
  }

  Ref<ISlamInputDetector> slamInput;
  DelayObject currentDelay, fadeAudio;
};

// Tells what the cell pays that is presented.
class SkdPresentingWinSender : public Component,
                               public virtual IAllDataForwardedListener,
                               public virtual IDataReceived<std::int64_t> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(sceneController, dataForwarder, listeners)); }

  void AllDataForwarded(const std::string&) override { UpdateListeners(sceneController->PresentingReel()); }

  Ref<SuperKaldoraScene> sceneController;
  Ref<SkdDataForwarder> dataForwarder;
  std::vector<Ref<SceneObject>> listeners;

 protected:
  void OnStarted() override;

 private:
  void UpdateListeners(int cell);
};

}  // namespace Games::Shared
