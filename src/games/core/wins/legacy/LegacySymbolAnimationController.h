#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/flow/scenes/OlderWinPresentations.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/media/steps/ParticleSteps.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/wins/WinCyclePresentation.h"

// How the symbols of older games move when they win: by a table that knows symbols, their number and the win.
namespace Games::Shared {

// Plays clips and flip-books of the symbols, first an intro where there is one, and then the win itself.
class LegacySymbolAnimationController : public Component, public virtual ISymbolAnimationController {
 public:
  struct SymbolAnimationEntry {
    std::string winName;     // or a part of it; empty means any
    std::string symbolName;  // empty means any
    int symbolCount = -1;    // of the win; -1 means any
    Ref<Clip> winIntroAnimation, winAnimation, resetAnimation;
    Ref<SpriteSequence> winIntroSpriteSequence, winAnimationSequence, resetSprite;
    ConditionObject animationConditional;
    // The symbol's place in the drawing order while it moves, and afterwards.
    bool useCustomSortingGroupOil = false;
    int sortingGroupOil = 0, resetSortingGroupOil = 0;

    void Describe(Fields& fields);
    bool Fits(const std::string& name, int count, const std::string& win) const;
  };

  void Describe(Fields& fields) override;

  void SetSymbolWindow(const SymbolWindow& symbolWindow) override;
  void AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate, const std::string& winName) override;
  void StopAnimations(bool clearAnimations) override;
  float GetSymbolAnimationDuration(const std::string& symbolName, int symbolCount,
                                   const std::string& winName) const override;

  float symbolAnimationOffset = 500;                         // how far they come to the front
  std::vector<SymbolAnimationEntry> symbolAnimationEntries;  // the first that fits counts
  // For symbols that fit none.
  Ref<Clip> animationClip, resetAnimationClip;
  Ref<SpriteSequence> defaultSpriteSequence, defaultSpriteReset;
  bool resetSpriteSequencePlayerToDefaultSprite = true;
  bool resetSymbolAnimationToEnd = false;  // else they rest as at the beginning of their clips
  DelayObject delayElement;                // runs while the intros play, and says when they are over

 protected:
  // One symbol of the window, and what it plays.
  struct Cell {
    Ref<Symbol> symbol;
    Ref<ClipPlayer> clips;
    Ref<SpriteSequencePlayer> sprites;
    SymbolAnimationEntry entry;           // that fits it
    Ref<Clip> clip, loopClip, resetClip;  // the second one follows an intro
    Ref<SpriteSequence> sequence, loopSequence, resetSequence;
    bool clipPlayed = false, sequencePlayed = false;  // since it last rested
  };

  void OnDisabled() override { StopAnimations(false); }

  // Nullptr outside of the window.
  Cell* CellAt(const SymbolLocation& location);
  virtual Ref<ClipPlayer> ClipsOf(const Symbol& symbol) const { return symbol.Get<ClipPlayer>(); }
  virtual Ref<SpriteSequencePlayer> SpritesOf(const Symbol& symbol) const { return symbol.Get<SpriteSequencePlayer>(); }
  // Chooses what a cell plays for that win.
  virtual void UpdateCurrentAnimation(Cell& cell, int symbolCount, const std::string& winName, bool playIntros);
  virtual float OffsetOf(const Symbol&) const { return symbolAnimationOffset; }
  // Bring the symbol to the front and back, and let it play and rest.
  virtual void AnimateSymbol(Cell& cell);
  virtual void ResetAnimation(Cell& cell);
  virtual void PlaySymbolAnimation_Implementation(Cell& cell);
  virtual void StopSymbolAnimation_Implementation(Cell& cell);
  // What follows the intros of a win, when there are any.
  void AwaitIntros();
  virtual void PlayAllLoopsAfterIntro();

  std::vector<std::vector<Cell>> cells;  // [reel][row]
  float introDuration = -1;              // the longest one of the win; -1 when none of its symbols has one

 private:
  Routine WaitForIntros(float seconds);
  void IntrosFinished(IDelayElement&) { PlayAllLoopsAfterIntro(); }
  static void Place(const Cell& cell, float offset, int sortingOrder);
  void ResetClip(ClipPlayer& player, const Ref<Clip>& clip, const Ref<Clip>& resetClip) const;
};

// With an effect on each winning symbol that brings one along.
class ParticleWinAnimation : public LegacySymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  void AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate, const std::string& winName) override;
  void StopAnimations(bool clearAnimations) override;

  float delayParticleEffectByTime = 0;  // after the symbol has begun to move, in seconds

 private:
  Routine PlayLater(Ref<ParticlePlayer> particles);

  std::vector<Ref<ParticlePlayer>> particlePlayersRunning;
};

// Flip-books only. Clips of the symbols are left alone.
class SymbolSpriteSequenceController : public LegacySymbolAnimationController {
 public:
  struct SpriteEntry : SymbolAnimationEntry {
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  std::vector<SpriteEntry> spriteEntries;

 protected:
  void OnCreated() override { symbolAnimationEntries.assign(spriteEntries.begin(), spriteEntries.end()); }
  Ref<ClipPlayer> ClipsOf(const Symbol&) const override { return {}; }
};

// Lets the newer win cycle move symbols in the older way.
class LegacySymbolAnimationElement : public Component,
                                     public virtual IWinCyclePresentationElement,
                                     public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(animationController, loopAnimations, excludedWinTypes)); }

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  void Cleanup() override;

  Ref<ISymbolAnimationController> animationController;
  bool loopAnimations = false;  // nobody waits, and they go on until the next spin
  std::vector<WinType> excludedWinTypes;

 private:
  struct WinCallback {
    Counted<IWinData> win;
    WinCyclePresentationCallback callback;
    RoutineHandle wait;
  };

  Routine Wait(Counted<IWinData> win, float seconds);
  void Report(const Counted<IWinData>& win);

  std::vector<WinCallback> animatingSymbols;
};

}  // namespace Games::Shared
