#pragma once

#include "ISymbolAnimationPlayer.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Puts a symbol's animation together from those of other players, one after another or at once.
class MultiSymbolAnimationPlayerBase : public Component,
                                       public virtual ISymbolAnimationPlayer,
                                       public virtual ICleanup {
 public:
  struct SubAnimationPlayer {
    Ref<ISymbolAnimationPlayer> animationPlayer;
    bool wait = false;           // the next one starts when this one is done
    bool interruptible = false;  // the symbol may be put to rest here
    void Describe(Fields& fields) { fields(NAMED(animationPlayer, wait, interruptible)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(animationPlayers)); }

  // A symbol that moves already goes on, and then calls back everybody.
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override;
  void StopAnimation(Symbol& symbol) override;
  // Puts all symbols to rest.
  void Cleanup() override;

  std::vector<SubAnimationPlayer> animationPlayers;

 protected:
  struct ActiveSymbol {
    Ref<Symbol> symbol;
    SymbolAnimationCallback callBack;
    size_t completedSubAnimations = 0;
  };

  virtual void PerformSubAnimation(Symbol& symbol, size_t index);
  // Nullptr when it doesn't move.
  ActiveSymbol* Find(const Symbol& symbol);

 private:
  void OnSubAnimationComplete(Symbol& symbol, size_t index);

  std::vector<ActiveSymbol> activeSymbols;
  std::vector<Ref<Symbol>> endingSymbols;  // whose callers are being told
};

class MultiSymbolAnimationPlayer : public MultiSymbolAnimationPlayerBase {};

// One whose symbols can be put to rest before they are done, but only where the game allows it: a scatter that has
// begun to jump lands first.
class InterMultiSymbolAnimationPlayer : public MultiSymbolAnimationPlayerBase {
 public:
  // True when the symbol rests now; nobody is called back for it. Otherwise it does as soon as it may, and calls back.
  virtual bool Interrupt(Symbol& symbol);
  void Cleanup() override;

 protected:
  void PerformSubAnimation(Symbol& symbol, size_t index) override;

 private:
  bool IsInterrupted(const Symbol& symbol) const;

  std::vector<Ref<Symbol>> interruptedSymbols;
};

}  // namespace Games::Shared
