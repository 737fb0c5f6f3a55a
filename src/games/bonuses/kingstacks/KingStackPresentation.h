#pragma once

#include "KingStackController.h"
#include "games/core/steps/EndedByStop.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"
#include "games/core/wins/symbols/SymbolAnimationSteps.h"

namespace Games::Shared {

// A step that shows a king stack in the game's own way. A game derives from it: it plays the stack, and calls Finish.
class KingStackAnimationController : public EndedByStop<Step> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(kingStackController)); }

  Ref<KingStackController> kingStackController;

 protected:
  void Perform() override;
  void Rest() override { StopKingStack(); }

  virtual void PlayKingStack(const KingStackInfo& kingStackInfo) { Finish(); }
  virtual void StopKingStack() {}
};

// Moves only the winning symbols that belong to the stack, or only the others. Without a stack it moves all.
class KingStackSymbolAnimationController : public SymbolAnimationController {
 public:
  enum class ElementsToPlay { All, Stacked, NonStacked };

  void Describe(Fields& fields) override;

  Ref<KingStackController> kingStackController;
  ElementsToPlay elementsToPlay = ElementsToPlay::All;

 protected:
  void AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                     const WinCyclePresentationCallback& complete) override;
};

// A step that moves all symbols of the stack, as at its end.
class DelayedKingStackSymbolAnimations : public EndedByStop<DelayedAnimateSymbols> {
 public:
  void Describe(Fields& fields) override;

  Ref<KingStackController> kingStackController;

 protected:
  std::vector<Ref<IReel>> ChosenReels() const override;
  // The first one.
  std::vector<Ref<SymbolAnimationHolder>> HoldersFor(const Symbol& symbol) const override;
};

}  // namespace Games::Shared
