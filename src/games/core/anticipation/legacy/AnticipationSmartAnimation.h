#pragma once

#include "LegacyAnticipationController.h"
#include "games/core/effects/SymbolMoves.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Lets a symbol move that has landed and counts: the first one in one way, the second in another.
template <class Player>
class AnticipationSmartAnimationBase : public SymbolMovesBase<Player> {
 public:
  void Describe(Fields& fields) override;

  Ref<IAnticipationController> anticipationController;
  Ref<IReelContainer> reelContainer;
  std::string patternId;
  bool animateOnStop = false;            // when the reel is at rest; else when it has landed
  bool playForAllSymbolsOnReel = false;  // that have a move

 protected:
  void OnCreated() override;
  virtual void EligibleReelFinished(const AnticipationStatus& status);
  // False when the symbol has no move for this one.
  virtual bool PlaySymbolAnimation(const AnticipationStatus& status, const Ref<Symbol>& symbol);
  // What these symbols play, for the first one and so on; null when they don't.
  virtual const std::vector<std::string>* MovesOf(const std::string& symbolName) const = 0;
  // Until nothing plays any more.
  Routine MonitorSmartAnimationClips() override;
  std::vector<Ref<Symbol>> SymbolsOn(int reel) const;
};

class AnticipationSmartAnimation : public AnticipationSmartAnimationBase<ClipPlayer> {
 public:
  struct SmartAnimationClip {
    std::string symbolName;
    std::vector<Ref<Clip>> animationClips;
    void Describe(Fields& fields) { fields(NAMED(symbolName, animationClips)); }
  };

  void Describe(Fields& fields) override;

  std::vector<SmartAnimationClip> smartAnimationClips;

 protected:
  void OnCreated() override;
  const std::vector<std::string>* MovesOf(const std::string& symbolName) const override;

 private:
  std::map<std::string, std::vector<std::string>> smartAnimationDictionary;
};

class AnticipationSmartSpriteSequence : public AnticipationSmartAnimationBase<SpriteSequencePlayer> {
 public:
  struct SmartSpriteSequence {
    std::string symbolName;
    std::vector<std::string> sequenceNames;
    void Describe(Fields& fields) { fields(NAMED(symbolName, sequenceNames)); }
  };

  void Describe(Fields& fields) override;

  std::vector<SmartSpriteSequence> smartSequences;

 protected:
  const std::vector<std::string>* MovesOf(const std::string& symbolName) const override;
};

// For patterns that are named like their symbol: all of these on the reel move.
class MultipleAnticipationSmartSpriteSequence : public AnticipationSmartSpriteSequence {
 protected:
  void EligibleReelFinished(const AnticipationStatus& status) override;
};

// Lets symbols move from when they land until the next spin, after an intro and in step with each other. As a step it
// waits until the reels rest and the intros are over.
class AnticipationLoopingSmartAnimation : public Step, public virtual ICleanup {
 public:
  struct SmartAnimation {
    std::string pattern;
    std::vector<std::string> applicableSymbols;
    Ref<Clip> introAnimationClip;
    Ref<Clip> loopingAnimationClip;
    Ref<Clip> resetAnimationClip;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<IAnticipationController> anticipationController;
  Ref<IReelContainer> reelContainer;
  bool smartAnimationWaitsForBounce = false;  // until the reel is at rest
  bool syncLoopingAnimations = false;
  SmartAnimation smartAnimation;

 protected:
  void OnStarted() override;
  void OnDisabled() override { Rest(); }
  void Perform() override { FinishWhenAllIsShown(); }
  void Rest() override;
  virtual void PlaySmartAnimationsOnReel(const IReel& reel, const SmartAnimation& animation);
  virtual void ReelsStarted();

  std::vector<Ref<ClipPlayer>> playingAnimationComponents;

 private:
  void EligibleReelFinished(const AnticipationStatus& status);
  void AllReelsStopped();
  void FinishWhenAllIsShown();
  Routine GoOn(Ref<ClipPlayer> player, Ref<Clip> played, Ref<Clip> loop);

  Ref<ClipState> masterLoopingSyncAnimation;                // the first loop; the others follow it
  std::vector<Ref<ClipPlayer>> waitingAnimationComponents;  // that have not come to their loop yet
  bool reelsFinishedSpinning = false;
};

}  // namespace Games::Shared
