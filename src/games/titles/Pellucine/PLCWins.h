#pragma once

#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/animation/DelayedAnimationBase.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/wins/modifiers/WinFilters.h"
#include "games/core/wins/symbols/ISymbolAnimationPlayer.h"

namespace Games::Pellucine {

using namespace Shared;

// How the wild moves tells what has won: one clip for surfboards, one for scatters, one for lines that run through a
// wild, over and over. Where there is only one reason, it takes a breath after each.
class PLCWildSymbolAnimationPlayer : public Component, public virtual ISymbolAnimationPlayer {
 public:
  using PlayType = DelayedAnimationBase::PlayType;

  void Describe(Fields& fields) override;

  // Who waits hears of the end of the first round. The symbol goes on until it is stopped.
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override;
  void StopAnimation(Symbol& symbol) override;

  Ref<Clip> symbolAnimation;
  Ref<Clip> resetAnimation;  // when it is stopped; else the end of its own
  PlayType resetPlayType = PlayType::Normal;
  float playbackSpeed = 1;
  Ref<WinsForwarder> winsForwarder;
  Ref<Clip> bonusAnimation, scatterAnimation, wildAnimation, loopAnimation;
  Ref<IReelContainer> reelContainer;
  std::string symbolName;
  WinList Wins;

 protected:
  void OnStarted() override;
  virtual void PlayAnimation(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip, PlayType playType);
  virtual void OnWinDataReceived(const WinList& wins);

 private:
  void WinsHandler(const WinList& wins) { OnWinDataReceived(wins); }
  void CheckWinsForSymbol(const std::string& name);
  Routine Repeat(Ref<Symbol> symbol, SymbolAnimationCallback complete);
  Routine PlayOnce(Ref<Symbol> symbol, Ref<Clip> clip);

  std::vector<std::pair<Ref<Symbol>, RoutineHandle>> running;
  bool bonus = false, scatter = false, wild = false;
  int animationCount = 0;
};

// Surfboards don't count among the symbols of a win.
class PLCWinSymbolCountFilter : public WinSymbolCountFilter {
 public:
  void Describe(Fields& fields) override;
  bool ValidateWin(const IWinData& win) const override;

  Ref<SymbolWindowForwarder> symbolWindowForwarder;
};

}  // namespace Games::Pellucine
