#pragma once

#include "AnticipateNextReelBase.h"
#include "games/core/anticipation/patterns/AnticipationPatternBase.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/reels/Reel.h"
#include "games/core/wins/symbols/SymbolAnimationHolder.h"

namespace Games::Shared {

// Watches the symbols that pass on the reel that the player is teased with. Only one reel is watched at a time.
class SymbolSpinAnticipationBase : public AnticipateNextReelBase {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  bool performAlreadyVisible = false;  // also for the symbols that show when it begins

 protected:
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;

  virtual void AlreadyVisible() = 0;
  virtual void SymbolSpawned(const SymbolSpawnEventArgs& args) = 0;
  virtual void SymbolRemoved(const SymbolSpawnEventArgs& args) {}
  virtual void ReelStopped(int reelIndex) { Release(anticipatingReel); }
  // The reel, which may have been watched, is left to itself.
  virtual void Released(Reel& reel, bool wasWatched) = 0;
  void Release(const Ref<Reel>& reel);

  Ref<Reel> anticipatingReel;
};

// For those that wait for certain symbols. When content names none, these are what the near wins still need.
class WantedSymbolAnticipationBase : public SymbolSpinAnticipationBase {
 public:
  void Describe(Fields& fields) override;

  std::vector<std::string> anticipatingSymbols;

 protected:
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;

  bool IsWanted(const Ref<Symbol>& symbol) const;

 private:
  std::vector<Ref<AnticipationPatternBase>> nearWins;  // for which the reel is watched
};

// Slows the reel down while it shows such a symbol.
class SymbolSpinSpeedAnticipation : public WantedSymbolAnticipationBase {
 public:
  SymbolSpinSpeedAnticipation() { performAlreadyVisible = true; }
  void Describe(Fields& fields) override;

  float speedModifier = 0.5f;

 protected:
  void AlreadyVisible() override { SetSpeed(*anticipatingReel, false); }
  void SymbolSpawned(const SymbolSpawnEventArgs& args) override;
  void Released(Reel& reel, bool wasWatched) override { SetSpeed(reel, false); }

 private:
  void SetSpeed(Reel& reel, bool symbolEnters) const;
};

// Lets symbols move as they pass.
class SymbolSpinAnimationAnticipation : public SymbolSpinAnticipationBase {
 public:
  // Which of them come to rest when the reel has landed.
  enum class CleanupBehavior { HiddenSymbols, VisibleSymbols, All, None };

  void Describe(Fields& fields) override;
  // Brings the others to rest, too: they would take what they look like now into the next spin.
  void Cleanup() override;

  CleanupBehavior cleanupBehavior = CleanupBehavior::HiddenSymbols;
  std::vector<Ref<SymbolAnimationHolder>> symbolAnimations;

 protected:
  void AlreadyVisible() override;
  void SymbolSpawned(const SymbolSpawnEventArgs& args) override { Animate(args.SymbolReference, true); }
  void SymbolRemoved(const SymbolSpawnEventArgs& args) override { Animate(args.SymbolReference, false); }
  void Released(Reel& reel, bool wasWatched) override;

 private:
  void Animate(const Ref<Symbol>& symbol, bool play);

  std::vector<Ref<Symbol>> movingSymbols;
};

// Runs steps when such a symbol comes, when none shows any more, and when the reel has landed with one.
class SymbolSpinAnticipationDelay : public WantedSymbolAnticipationBase {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  bool replaySpawnedFlowForDuplicates = false;
  ConditionObject allowPlayCondition;
  // One for each reel.
  std::vector<DelayObject> reelSymbolSpawnedFlows;
  std::vector<DelayObject> reelSymbolRemovedFlows;
  std::vector<DelayObject> reelStoppedFlows;

 protected:
  void OnStarted() override;
  void AlreadyVisible() override;
  void SymbolSpawned(const SymbolSpawnEventArgs& args) override;
  void Released(Reel& reel, bool wasWatched) override;

 private:
  void ConditionChanged(bool passes);
  bool IsInView() const;
  void PlaySpawnedFlow();
  void PlayStoppedFlow(int reel);

  bool spawnedFlowPlayed = false;
};

}  // namespace Games::Shared
