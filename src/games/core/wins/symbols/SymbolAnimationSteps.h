#pragma once

#include "SymbolAnimationHolder.h"
#include "games/core/flow/scenes/OlderWinPresentations.h"
#include "games/core/media/animation/DelayedAnimationBase.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Steps that make symbols move, whatever has won.
namespace Games::Shared {

// Plays one clip or flip-book on all symbols of certain names that are to be seen.
class DelayedSymbolAnimations : public DelayedAnimationBase {
 public:
  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  std::vector<std::string> symbols;
  Ref<Clip> animationClip;
  Ref<SpriteSequence> spriteSequence;
  Ref<IReelContainer> reelContainer;
  Ref<IWinCycle> winCycleController;  // gives way

 protected:
  bool Loop() const override;
  float Duration() const override;
  bool IsPlaying() const override;
  bool PlayBackwards() const override { return false; }
  bool PlayAnimation() override;
  void StopAnimation() override;
  bool EnsureAnimationPresent() override { return !animationComponents.empty() || !sequencePlayers.empty(); }
  void PlayFirstFrame() override { Pose(0, 0); }
  void PlayLastFrame() override;

 private:
  void PopulateAnimationComponents();
  void Pose(float time, int frame) const;

  bool animationsPlaying = false;
  std::vector<Ref<ClipPlayer>> animationComponents;
  std::vector<Ref<SpriteSequencePlayer>> sequencePlayers;
};

// Makes the symbols of one reel, or of all that rest, move by the rules of the wins. The step ends when all are done.
class DelayedAnimateSymbols : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<IReelContainer> reelContainer;
  bool playResetOnComplete = false;  // else a symbol stays as its animation has left it
  std::vector<Ref<SymbolAnimationHolder>> symbolAnimationHolders;
  int reelIndexToAnimate = -1, rowIndexToAnimate = -1;  // -1 means all

 protected:
  void Perform() override;
  void Rest() override;

  // Those that the number chooses.
  virtual std::vector<Ref<IReel>> ChosenReels() const;
  // All that move such a symbol.
  virtual std::vector<Ref<SymbolAnimationHolder>> HoldersFor(const Symbol& symbol) const;
  virtual void AnimateReel(const IReel& reel);
  virtual void AnimateSymbol(Symbol& symbol);
  virtual void StopReel(const IReel& reel);
  virtual void StopSymbol(Symbol& symbol);
  // Has a player move a symbol, and waits for it.
  void Animate(Symbol& symbol, const Ref<ISymbolAnimationPlayer>& player);
  std::vector<Ref<Symbol>> ChosenSymbols(const IReel& reel) const;

 private:
  void SymbolAnimationComplete(const Ref<ISymbolAnimationPlayer>& player, Symbol& symbol);

  std::vector<std::pair<Ref<Symbol>, Ref<ISymbolAnimationPlayer>>> playingAnimations;
  bool startingPerforms = false;
};

}  // namespace Games::Shared
