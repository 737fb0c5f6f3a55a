#pragma once

#include "WinCycleController.h"
#include "games/core/reels/IReelController.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// How older games lead over to a bonus: what has triggered it is shown again and again, until the symbols get into a
// frenzy.
namespace Games::Shared {

// Shows the win that has triggered a bonus until StopBonusCycle. The game goes on when it has been shown once.
class BonusLoopWinCycleController : public WinCycleController {
 public:
  virtual void StopBonusCycle();

 protected:
  Routine CycleBonusInitiation(bool fireEventsOneIteration) override;
  Routine PlayBonusInitiation(bool playIntroOnce) override;
  // The name by which its symbols look up their animation. Without one they play what is there for any win.
  virtual std::string AnimationNameOf(const PatternCycleItem& /*win*/) const { return ""; }

  bool playBonusCycle = false;
};

// The bonus symbols get into a frenzy, and the stage with them, before the game leaves for the bonus.
class DelayedBonusSymbolRampUp : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void Cleanup() override;

  Ref<IReelController> reelController;
  Ref<Clip> symbolFrenzyClip;  // a symbol that doesn't have it is no bonus symbol
  Ref<Clip> symbolResetClip;   // puts them back in the clean-up; without one they stay as the frenzy leaves them
  Ref<ClipPlayer> gameStageFrenzyAnimation;
  Ref<Clip> gameStageFrenzyClip;
  Ref<BonusLoopWinCycleController> winCycleController;  // ends when the frenzy begins
  Ref<WinsForwarder> winsForwarder;                     // with one, only symbols of the spin's wins join in

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;

 private:
  std::vector<Ref<Symbol>> Symbols() const;
  void WinsHandler(const WinList& wins) { currentWins = wins; }
  Routine WaitForAnimations(float seconds);

  WinList currentWins;
  std::vector<Ref<ClipPlayer>> playingAnimations;  // until they are put back
  bool isPlaying = false;
};

}  // namespace Games::Shared
