#pragma once

#include "DovelCountdownWildController.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"
#include "games/core/wins/elements/SymbolElements.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"
#include "games/core/wins/symbols/SymbolAnimationPlayer.h"

// Lines win with the wilds that lie over the reels, scatters and bonus symbols with what is beneath. Where both have
// won, the reel shows both in one: "SW" or "BW".
namespace Games::SphrDvl_5R {

// Tells the window with the wilds of the base game in it, as soon as both are known.
class DovelSymbolWindowForwarder : public SymbolWindowForwarder, public virtual IPreDataForwardedListener {
 public:
  DovelSymbolWindowForwarder() { retreivalType = RetrievalType::Parsed; }

  void Describe(Fields& fields) override;
  void PreDataForwarded(const std::string& command) override;

  Ref<CountdownWildDataForwarder> cdWildDataForwarder;

 protected:
  void OnCreated() override;
  void InvokeSymbolWindowChanged(bool reelStripsChanged) override;

 private:
  void OnWildData(const ICountdownWildParameters& parameters);

  std::optional<ICountdownWildParameters> cdWildParameters;
};

// Puts the wilds onto the reels before a bonus: one sees what has led there, also beneath them. Cleanup brings back
// what has been there.
class DelayedDovelSymbolSwap : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<ReelContainer> reelContainer;
  Ref<DovelCountdownWildController> cdController;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  Ref<SymbolAnimationPlayer> bonusSymbolSnapAnimationPlayer, bonusSymbolResetAnimationPlayer;

 protected:
  void Perform() override;

 private:
  struct SwappedSymbol {
    SymbolLocation place;
    std::string symbolName;  // that was there
    Ref<DovelCountdownWildSymbol> countDownSymbol;
  };

  void Swap(const SymbolLocation& place, DovelCountdownWildSymbol& wild);
  void ShowWild(const SymbolLocation& place) const;

  std::vector<SwappedSymbol> cwSwappedSymbols;
};

// How symbols move while they stand in for others.
struct DovelSwapSymbolParameters {
  using Players = std::vector<Ref<IBasicSymbolAnimationPlayer>>;

  std::string name;                 // or several names
  bool useSpriteSequences = false;  // else the symbols have clips
  Players symbolSpriteMoviePlayer, symbolAnimationPlayer;
  void Describe(Fields& fields);
};

// Shows on the reels with what a win has won, as long as it is shown.
class DovelSwapSymbolElement : public SwapSymbolElement, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  void Cleanup() override;

  std::vector<DovelSwapSymbolParameters> applicableSymboList;
  Ref<WinsForwarder> winsForwarder;
  Ref<DovelCountdownWildController> cdController;
  Ref<ScarabPresentationController> scarabController;  // in free games
  ConditionObject totalWinCondition;                   // great wins move the wilds with the reels

 protected:
  void OnCreated() override;
  void ChangeSymbols(const IWinData& win, const SymbolNames& symbolWindow) override;

 private:
  void OnWins(const WinList& newWins) { wins = newWins; }
  bool HasChangedReels(const IWinData& win) const;
  void ChangeSymbol(const IWinData& win, const SymbolLocation& place, const SymbolNames& symbolWindow);
  std::string NameOver(const IWinData& win, const std::string& beneath) const;
  bool HasWon(const char* winName) const;
  DovelSwapSymbolParameters::Players PlayersOf(const Symbol& symbol) const;
  void StopSymbol(Symbol& symbol) const;

  WinList wins;
  std::vector<Ref<DovelCountdownWildSymbol>> swappedWilds;
};

// What kind of wins a wild belongs to says how it moves.
enum class CountdownWildWinType {
  NA = 0,
  Wild = 2,
  Scatter = 3,
  Bonus = 4,
  ScatterWildHybrid = 5,
  BonusWildHybrid = 6
};

class DovelSymbolAnimationController : public SymbolAnimationController {
 public:
  struct CountdownWildAnimation {
    CountdownWildWinType winType = CountdownWildWinType::NA;
    Ref<SymbolAnimationHolder> animationPlayer;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  Ref<WinsForwarder> winsForwarder;
  Ref<DovelCountdownWildController> cwController;
  std::vector<CountdownWildAnimation> cwAnimations;

 protected:
  void OnStarted() override;
  Ref<Symbol> GetSymbol(const SymbolLocation& location) const override;
  Ref<SymbolAnimationHolder> GetSymbolAnimation(const Ref<Symbol>& symbol, const Counted<IWinData>& win) const override;

 private:
  void OnWins(const WinList& newWins) { wins = newWins; }
  CountdownWildWinType DetermineWildWinType(const DovelCountdownWildSymbol& wild) const;

  WinList wins;
};

// Lets a symbol that is two in one be the one and then the other. Whoever waits for it has seen both.
class DovelHybridSymbolAnimationPlayer : public Component, public virtual ISymbolAnimationPlayer {
 public:
  void Describe(Fields& fields) override { fields(NAMED(cyclingClips, resetAnimationClip)); }
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override;
  void StopAnimation(Symbol& symbol) override;

  std::vector<Ref<Clip>> cyclingClips;
  Ref<Clip> resetAnimationClip;

 private:
  struct Cycle {
    Ref<Symbol> symbol;
    RoutineHandle routine;
  };

  Ref<ClipPlayer> GetAnimationFromSymbol(const Symbol& symbol) const;
  Routine PlayClips(Ref<Symbol> symbol, Ref<ClipPlayer> player, SymbolAnimationCallback complete);

  std::vector<Cycle> cycles;
};

}  // namespace Games::SphrDvl_5R
