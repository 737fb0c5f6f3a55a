#pragma once

#include "TW7Wilds.h"
#include "games/core/dash/DelayedAutoRollupAndWait.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/wins/symbols/SkeletonSymbolAnimationPlayer.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"

// How wins are shown over which wilds hover.
namespace Games::TarnWisk7s {

// Makes the symbols of a win move, but not those below a wild.
class TW7FreeGamesSymbolAnimationController : public SymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  Ref<SymbolWindowForwarder> symbolWindowForwarder;

 protected:
  using SymbolAnimationController::AnimateSymbol;
  void AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                     const WinCyclePresentationCallback& complete) override;
};

// Makes the wilds of a win move.
class TW7WildsSymbolAnimationController : public SymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  Ref<TW7WildsOverlayController> overlayController;

 protected:
  Ref<Symbol> GetSymbol(const SymbolLocation& location) const override;
};

// How they do so. Afterwards they hover as they were drawn, whatever the scene says of other symbols.
class TW7WildsSpineSymbolAnimationPlayer : public SkeletonSymbolAnimationPlayer {
 protected:
  void OnCreated() override { resetMode = ResetMode::Empty; }
};

// Counts the winnings of a free game. The next one begins at once when wilds have won, and otherwise a moment later.
class TW7FreeGamesAutoRollupAndWait : public DelayedAutoRollupAndWait {
 public:
  void Describe(Fields& fields) override;

  ConditionObject hasWildsCondition, hasNoWinsCondition;

 protected:
  Routine WaitAutoPlayTime(bool waitForAutoSpinDelay, bool waitForAutoPlay) override;
};

}  // namespace Games::TarnWisk7s
