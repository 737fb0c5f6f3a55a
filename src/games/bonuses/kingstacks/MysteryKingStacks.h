#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/reels/Reel.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// A symbol that can hide what it is.
class IMysteryKingStackSymbol {
 public:
  virtual ~IMysteryKingStackSymbol() = default;
  virtual bool ValueHidden() const = 0;
  virtual void HideValue() = 0;
  virtual void RevealValue(const Event<>& callback) = 0;
  // At once. Nobody is called back.
  virtual void SnapReveal() = 0;
};

// A game derives from it and plays how the symbol is uncovered. This one has nothing to play.
class MysteryKingStackSymbol : public Symbol, public virtual IMysteryKingStackSymbol {
 public:
  bool ValueHidden() const override { return valueHidden; }
  void HideValue() override { valueHidden = true; }
  void RevealValue(const Event<>& callback) override;
  void SnapReveal() override { valueHidden = false; }

 protected:
  // Calls InvokeRevealComplete at its end.
  virtual void PlayReveal() { InvokeRevealComplete(); }
  void InvokeRevealComplete() { revealCallback.Take()(); }

 private:
  bool valueHidden = false;
  Event<> revealCallback;
};

// One with a cover that a clip takes off.
class AnimationMysteryKingStackSymbol : public MysteryKingStackSymbol {
 public:
  void Describe(Fields& fields) override;
  void HideValue() override;
  void SnapReveal() override;

  Ref<ClipPlayer> animationPlayer;
  Ref<SceneObject> mysteryObject;  // the cover
  Ref<Clip> revealClip;

 protected:
  void PlayReveal() override;

 private:
  Routine Uncover();

  RoutineHandle reveal;
};

// King stacks whose symbols are covered while the reels turn. As a step it uncovers them once the reels have stopped.
// It passes while a reel that has stopped shows a covered one.
class MysteryKingStacksController : public ConditionalBase,
                                    public virtual IDelayElement,
                                    public virtual IAllDataForwardedListener {
 public:
  // A covered stretch of a strip.
  struct MysteryStackData {
    int ReelStripIndex = 0;
    int SymbolCount = 0;
    int ExtraMysterySymbols = 0;  // before it

    bool Covers(int place, int stripLength) const;
  };

  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  // Uncovers all at once.
  void InterruptReset(bool callDelayFinished) override;
  void AllDataForwarded(const std::string& command) override;

  // The symbols of a spin as they look while they are covered.
  Event<const SymbolNames&> MysterySymbolWindowCalculated;

  std::string mysterySymbolName = "MS";
  Ref<GenericDataForwarderBase> kingStackForwarder;
  Ref<ReelStopsDataForwarder> reelStopsForwarder;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  std::vector<Ref<Reel>> reels;

 protected:
  void OnStarted() override;

 private:
  void OnKingStacksDataReceived(const ForwarderData& data);
  void OnSymbolSpawned(const SymbolSpawnEventArgs& spawned);
  void OnReelSpinStarted(int) { SetPasses(false); }
  void OnReelSpinStopped(int reelIndex);
  void OnMysterySymbolRevealed();
  bool CheckSymbolInStack(int reelIndex, int reelStripIndex, int reelStripCount) const;
  SymbolNames GetMysterySymbolWindow() const;
  static std::vector<Ref<IMysteryKingStackSymbol>> SymbolsOn(const Reel& reel);

  std::map<int, std::vector<MysteryStackData>> currentStackPositionAndSizes;  // by the reel
  DelayCallback delayComplete;
  int symbolsRevealing = 0;
};

}  // namespace Games::Shared
