#pragma once

#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/reels/Reel.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/wins/symbols/SymbolAnimationHolder.h"

namespace Games::Shared {

// Certain symbols light up as they come onto a spinning reel, travel over it, leave it and land; meanwhile the reels
// may turn more slowly. It passes as a condition while such a symbol is on a reel.
//
// It watches all reels of every spin, or only those that somebody chooses with TrackReel and SetupReel.
class SymbolSpawnEffect : public ConditionalBase, public virtual IDelayElement, public virtual ICleanup {
 public:
  enum class ReelStopTiming { OnBounced, OnStopped };  // when a reel has landed
  // When a symbol has gone: below the window, with its object, or in the lowest row.
  enum class SymbolStopTiming { OnInvisible, OnDespawn, OnLastVisibleMountPoint };

  using Animations = std::vector<Ref<SymbolAnimationHolder>>;

  // For symbols in certain rows; those from mountIndex down, unless it is said otherwise.
  struct MountPointAnimation {
    int mountIndex = 0;
    ComparisonTypes comparison = ComparisonTypes::GreaterThanEqualTo;
    Animations animations;
    void Describe(Fields& fields) { fields(NAMED(mountIndex, comparison, animations)); }
    bool ValidateMountPoint(int index) const { return ComparisonTypeUtils::Compare(comparison, index, mountIndex); }
  };

  void Describe(Fields& fields) override;

  // Chooses a reel. It is watched from SetupReel on, until it stops.
  void TrackReel(const Ref<Reel>& reel) { activeReels.push_back(reel); }
  void SetupReel(const Ref<Reel>& reel);
  bool IsTrackingReel(const Ref<Reel>& reel) const { return std::ranges::count(activeReels, reel) > 0; }
  void StopActiveReels();
  void StopTrackingReel(const Ref<Reel>& reel);
  void StopTrackingReels();
  // Takes the symbols that show already. True when there are any, on whichever reel.
  bool CheckForSymbols(const Reel& reel, bool checkAboveReels);
  bool EffectActive() const;

  // As a step it begins to watch the chosen reels.
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool) override { Cleanup(); }
  void Cleanup() override;

  Ref<ReelContainerBase> reelContainer;
  bool runOnSpinStart = false;
  bool performAlreadyVisible = false;
  bool cleanupOnSlam = false;
  ReelStopTiming reelStopTiming = ReelStopTiming::OnBounced;
  SymbolStopTiming symbolStopTiming = SymbolStopTiming::OnInvisible;
  std::vector<std::string> applicableSymbols;
  float spinSpeedModifier = 1;
  float bounceSpeedModifier = 1;
  Animations symbolSpawnedAnimations;
  Animations symbolRemovedAnimations;
  Animations symbolLandedVisibleAnimations;
  Animations symbolLandedHalfStopAnimations;
  Animations symbolCleanupAnimations;  // when any of the others has ended
  std::vector<MountPointAnimation> mountPointSymbolSpinningAnimations;
  std::vector<MountPointAnimation> mountPointSymbolLandedAnimations;
  bool playFirstForAll = false;  // the first step of a list is that of all reels
  bool autoInterrupt = true;     // a reel runs one step at a time, and none when it has stopped
  std::vector<DelayObject> reelSymbolSpawnedFlows;
  std::vector<DelayObject> reelSymbolRemovedFlows;

 protected:
  void OnCreated() override;

  // Plays the first that is for this symbol. What is tracked ends before the next one begins.
  virtual void PlayAnimation(Symbol& symbol, const Animations& holders, bool trackAnimation);
  // Empty for an index without a reel, or with one of another kind.
  virtual Ref<Reel> GetReel(int reelIndex) const { return reelContainer->Reel(reelIndex).As<Reel>(); }

 private:
  void ReelContainer_AllReelsStarted();
  void ReelContainer_AllReelsStopped();
  void ReelContainer_Slammed(int reelIndex);
  void OnSymbolSpawned(const SymbolSpawnEventArgs& args);
  void OnSymbolRemoved(const SymbolSpawnEventArgs& args);
  void OnSpinStopped(int reelIndex);
  void StopAllSymbolAnimations(int reelIndex);
  void CleanupReel(const Ref<Reel>& reel);
  void EndEffect();

  bool IsApplicable(const Ref<Symbol>& symbol) const;
  bool IsTracked(int reelIndex, const Ref<Symbol>& symbol) const;
  void LetHiddenSymbolsGo(const Reel& reel);
  void StopAnticipatingSymbol(int reelIndex, const Ref<Symbol>& symbol);
  void SetSpinSpeed(Reel& reel) const;

  bool PlayMountAnimation(Symbol& symbol, int mountIndex, const std::vector<MountPointAnimation>& animations);
  void AnimationComplete(ISymbolAnimationPlayer&, Symbol& symbol) { CleanupSymbolAnimation(symbol); }
  void CleanupSymbolAnimation(Symbol& symbol);
  void CleanupSymbolAnimations(const Reel& reel);
  void CleanupAllSymbolAnimations();

  void ControlFlow(const std::vector<DelayObject>& flows, int reelIndex, bool finishRunning);
  void CleanupDelays(int reelIndex);

  std::vector<Ref<Reel>> activeReels;
  std::map<int, std::vector<Ref<Symbol>>> activeSymbols;  // by reel
  std::vector<std::pair<Ref<Symbol>, Ref<ISymbolAnimationPlayer>>> activeSymbolAnimations;
  std::map<int, std::vector<Ref<IDelayElement>>> activeDelays;  // by reel
};

}  // namespace Games::Shared
