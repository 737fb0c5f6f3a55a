#pragma once

#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"
#include "games/titles/SphrDvl_5R/DovelCountdownWildController.h"

// Symbols that scarabs have unlocked turn into wilds when they have landed.
namespace Games::SphrDvl_5R {

// The part of such a symbol that turns. It may turn into a wild with a counter.
class DovelSwappableSymbol : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetCounterDisplay(int value) const;
  // Seconds that it takes.
  float PlaySwapAnimation(bool isCountdownWild) const;
  void PlaySwapReset(bool isCountdownWild) const;

  Ref<SceneObject> counterParentObject;
  std::vector<Ref<Label>> counterTextElements;
  Ref<ClipPlayer> flipAnimationPlayer;
  Ref<Clip> wildFlip, wildFlipReset, cwFlip, cwFlipReset;
};

// Turns them one after another. What a scarab unlocks now turns from the next spin on.
class DovelSymbolSwapDelay : public TimedStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  // The player comes to free games, or back to them.
  void Cleanup() override;

  Ref<ReelContainer> reelContainer;
  Ref<ScarabPresentationController> scarabWildController;
  Ref<DovelCountdownWildController> cdWildController;
  DelayObject symbolFlipAudio;

 protected:
  Routine DelayForTime() override;
  void Rest() override;

 private:
  std::vector<SymbolLocation> GetSymbolsToFlip() const;
  const DovelCountdownWildController::ScarabSwapSymbols* SwapAt(const SymbolLocation& place) const;
  Ref<DovelSwappableSymbol> PartAt(const SymbolLocation& place) const;
  void Turn(const SymbolLocation& place) const;

  std::vector<SymbolLocation> flipCandidate;  // that have yet to turn
  int prevScarabLevel = 0;
};

class DovelSlamSymbolSwapDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(swapDelay)); }

  Ref<DovelSymbolSwapDelay> swapDelay;

 protected:
  void Perform() override;
};

}  // namespace Games::SphrDvl_5R
