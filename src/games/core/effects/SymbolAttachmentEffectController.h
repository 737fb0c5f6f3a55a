#pragma once

#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/DelayAccessor.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Hangs something on certain symbols while they travel over the reels: a trail of fire, a glow. When the symbol leaves
// or lands it comes off, and may play an end of its own.
class SymbolAttachmentEffectController : public Component, public virtual ICleanup {
 public:
  enum class EndTime { OnReelStopped, OnReelBounced };

  // Steps that an effect may have, in a DelayAccessor.
  static constexpr char END_SYMBOL_SPINNING_EFFECT[] = "EndSymbolSpinningEffect";
  static constexpr char DEACTIVATE_SYMBOL_SPINNING_EFFECT[] = "DeactivateSymbolSpinningEffect";

  void Describe(Fields& fields) override;

  // Cuts the ends short that still play. What hangs on a symbol stays there.
  void Cleanup() override;
  // Takes everything off at once, from one reel or, with -1, from all.
  virtual void Slam(int reelSlammed);

  Ref<ReelContainer> reelContainer;
  std::vector<std::string> applicableSymbols;
  Ref<SceneObject> itemToClone;
  Ref<SceneObject> pool;         // where effects wait to be used again; without one each is used once
  Ref<SceneObject> cleanupPool;  // where they play their end; without one they just vanish
  EndTime endTime = EndTime::OnReelStopped;
  bool slamOnReelsSlammed = true;
  bool slamOnIndividualReelSlammed = true;
  bool maintainLocalScale = false;  // scenes still say so, but effects always have the size of the item

 protected:
  void OnCreated() override;
  void OnStarted() override;
  virtual bool EffectShouldOccur(const SymbolSpawnEventArgs& args) const;
  // Empty when there is to be none.
  virtual Ref<SceneObject> AddEffectObject(const SymbolSpawnEventArgs& args);

 private:
  struct ReelAndEffect {
    Ref<Symbol> MonitoredSymbol;
    int Reel = 0;
    Ref<SceneObject> EffectObject;
  };
  struct EndingEffect {
    Ref<IDelayElement> Step;
    Ref<SceneObject> EffectObject;
  };

  void Reel_SymbolSpawned(const SymbolSpawnEventArgs& args) { AddEffectObject(args); }
  void Reel_SymbolRemoved(const SymbolSpawnEventArgs& args);
  void Reel_SpinStopped(int reelIndex);
  void ReelContainer_Slammed(int reelIndex);
  // Those that fit are monitored no longer.
  template <class Condition>
  std::vector<ReelAndEffect> TakeOut(Condition fits);
  void FinishEffect(const Ref<SceneObject>& effect);
  void OnEffectEnd(const Ref<SceneObject>& effect);
  void DeactivateEffect(const Ref<SceneObject>& effect) const;

  std::vector<ReelAndEffect> monitoredSymbols;
  std::vector<EndingEffect> endingEffects;
};

}  // namespace Games::Shared
