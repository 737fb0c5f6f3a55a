#pragma once

#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/reels/IReelController.h"
#include "games/core/steps/Step.h"
#include "games/core/wins/legacy/BonusFrenzy.h"

// What the sevens of the base game do when they have led to the bonus.
namespace Games::BZB7 {

// Shows the win of the sevens until they get into a frenzy. They move as their table says for that very win.
class BZB7WinCycleController : public Shared::BonusLoopWinCycleController {
 protected:
  std::string AnimationNameOf(const PatternCycleItem& win) const override { return win.name; }
};

// Plays a clip on the symbols of the spin's wins that have it, or shows them as they are in it.
class BZB7BonusSymbolAnimation : public Shared::Step {
 public:
  enum class PlayMode { Normal, FirstFrame, LastFrame };  // LastFrame is that after a second

  void Describe(Fields& fields) override;

  Ref<Shared::IReelController> reelController;
  Ref<Clip> animationClip;
  PlayMode playMode = PlayMode::Normal;
  Ref<Shared::WinsForwarder> winsForwarder;

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  void WinsHandler(const Shared::WinList& wins) { currentWins = wins; }
  Routine WaitForAnimations(bool symbolsAnimating);

  Shared::WinList currentWins;
  std::vector<Ref<ClipPlayer>> playingAnimations;
};

// Shows all bonus symbols as they are in a clip, wherever in the game they stand.
class BZB7AggressiveBonusSymbolAnimationResetter : public Shared::Step {
 public:
  enum class PlayMode { FirstFrame, LastFrame };  // LastFrame is that after a second

  void Describe(Fields& fields) override { fields(NAMED(animationClip, playMode)); }

  Ref<Clip> animationClip;
  PlayMode playMode = PlayMode::FirstFrame;

 protected:
  void Perform() override;
  void Rest() override { StopRoutines(); }

 private:
  Routine WaitOneFrameAndInterrupt();
};

}  // namespace Games::BZB7
