#pragma once

#include "VantorReel.h"
#include "engine/Contains.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/reels/ExpandingSymbolsForwarder.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/media/animation/ClipSteps.h"
#include "games/core/reels/ReelContainer.h"

// The conductor comes down onto one cell, and then conducts others from there: they are wild, too.
namespace Games::VantorLund {

using Expansions = ExpandingSymbolsForwarder::Expansions;  // a wild's cell, and those that it covers

// A spin that tells of none has none.
class VantorExpansionsForwarder : public ExpandingSymbolsForwarder {
 public:
  void ForwardData(const INetworkData& spin) override;
};

// Whether the spin has any.
class VantorExpandingWildsConditional : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(expandingWildsForwarder)); }

  Ref<ExpandingSymbolsForwarder> expandingWildsForwarder;

 protected:
  void OnCreated() override;

 private:
  void OnExpandingWildsChanged(const Expansions& wilds) { SetPasses(!wilds.empty()); }
};

// Plays how each of them grows, column by column.
class DelayedExpandingWildsAnimations : public Step {
 public:
  struct ExpandingWildsAnimation {
    int fromReelIndex = 0;
    std::vector<int> toReelIndex;  // in any order
    Ref<Clip> animationClip;
    void Describe(Fields& fields) { fields(NAMED(fromReelIndex, toReelIndex, animationClip)); }
  };
  struct ExpandingWildsColumn {
    int columnIndex = 0;
    Ref<ClipPlayer> parentAnimationComponent;  // seen only while it plays
    std::vector<ExpandingWildsAnimation> columnAnimations;
    void Describe(Fields& fields) { fields(NAMED(columnIndex, parentAnimationComponent, columnAnimations)); }
  };

  void Describe(Fields& fields) override;

  Ref<ExpandingSymbolsForwarder> expandingWildsForwarder;
  Ref<DelayedAnimations> animationsDelay;
  std::vector<ExpandingWildsColumn> ExpandingWildsAnimations;

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  // False when there is nothing to play.
  bool AddExpandingWildsAnimations();
  const ExpandingWildsColumn* GetExpandingWildsAnimationColumn(int columnIndex) const;
  void OnExpandingWildsChanged(const Expansions& wilds) { expandingWilds = wilds; }
  void OnAnimationsDelayComplete(IDelayElement&) { Finish(); }

  Expansions expandingWilds;
  std::vector<Ref<SceneObject>> columnObjectsToEnable;
};

// Then the covered cells are wild. Bottles stay seen.
class DelayedChangeExpandingWildsSymbols : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(expandingWildsForwarder, reelContainer)); }

  Ref<ExpandingSymbolsForwarder> expandingWildsForwarder;
  Ref<ReelContainer> reelContainer;

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override { StopRoutines(); }

 private:
  void OnExpandingWildsChanged(const Expansions& wilds) { listOfExpandingWilds = wilds; }

  Expansions listOfExpandingWilds;
};

// What the window shows in the end, when each cell has a strip of its own.
class VantorSymbolWindowForwarder : public SymbolWindowForwarder {
 public:
  void Describe(Fields& fields) override;

  bool ReelHasExpandingWild(int cell) const;
  bool ReelIsHybrid(int cell) const { return Contains(HybridSymbols, cell); }
  bool ReelIsHybrid(int column, int row) const;

  Ref<ExpandingSymbolsForwarder> expandingWildsForwarder;
  std::vector<int> HybridSymbols;  // the cells that the last window has filled
  Event<const std::vector<int>&> OnHybridSymbolsChanged;

 protected:
  void OnStarted() override;
  bool UpdateSymbolWindow_StripBased() override;
  virtual void InvokeHybridSymbolsChanged() { OnHybridSymbolsChanged(HybridSymbols); }

 private:
  void OnExpandingWildsChanged(const Expansions& wilds) { expandingWilds = wilds; }

  Expansions expandingWilds;
};

}  // namespace Games::VantorLund
