#pragma once

#include "SymbolAnimationHolder.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/wins/WinCyclePresentation.h"

namespace Games::Shared {

// Makes the symbols of a win move, each by the first of the highest rules that fit it. One that moves already for
// another win goes on, and this win does not wait for it, unless a higher rule fits now: then it begins anew, for both.
class SymbolAnimationController : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  Ref<IReelContainer> reelContainer;
  std::vector<Ref<SymbolAnimationHolder>> symbolAnimations;

 protected:
  // A symbol that moves now, by which rule, and who waits for it.
  struct AnimatingSymbol {
    Ref<Symbol> symbol;
    Ref<SymbolAnimationHolder> animationHolder;
    std::vector<std::pair<Counted<IWinData>, WinCyclePresentationCallback>> winCallbacks;

    void AddWin(const Counted<IWinData>& win, const WinCyclePresentationCallback& callback);
    bool IsFor(const Counted<IWinData>& win) const;
  };

  // Empty for a place that isn't seen.
  virtual Ref<Symbol> GetSymbol(const SymbolLocation& location) const;
  // Empty when no rule fits.
  virtual Ref<SymbolAnimationHolder> GetSymbolAnimation(const Ref<Symbol>& symbol, const Counted<IWinData>& win) const;
  virtual void AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                             const WinCyclePresentationCallback& complete);
  // By that rule, if there is one.
  void AnimateSymbol(const Ref<Symbol>& symbol, const Ref<SymbolAnimationHolder>& holder, const Counted<IWinData>& win,
                     const WinCyclePresentationCallback& complete);
  void OnSymbolAnimationComplete(ISymbolAnimationPlayer& animationPlayer, Symbol& symbol);
  std::vector<AnimatingSymbol> SymbolsPlayingForWin(const Counted<IWinData>& win) const;

  std::vector<AnimatingSymbol> animatingSymbols;
  Counted<IWinData> callBackLock;  // the win that is being started or stopped, and must not report yet

 private:
  void TakeOut(const Ref<Symbol>& symbol);
};

}  // namespace Games::Shared
