#pragma once

#include "ISymbolAnimationPlayer.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/DelayAccessor.h"

// Players that animate nothing themselves.
namespace Games::Shared {

// Hands symbols on to another player while a condition passes for them. The others are done at once.
class ConditionalSymbolAnimationPlayer : public Component, public virtual ISymbolAnimationPlayer {
 public:
  void Describe(Fields& fields) override;
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override;
  void StopAnimation(Symbol& symbol) override;

  Ref<ISymbolAnimationPlayer> symbolAnimationPlayer;
  ConditionObject playCondition;

 private:
  bool Passes(Symbol& symbol) const;
};

// Hands each symbol to the player for the multiplier that it wears, and all others to a default one.
class MultiplierSymbolAnimationPlayer : public Component, public virtual ISymbolAnimationPlayer {
 public:
  struct MultiplierAnimationMapping {
    int multiplier = 0;
    Ref<ISymbolAnimationPlayer> symbolAnimationPlayer;
    void Describe(Fields& fields) { fields(NAMED(multiplier, symbolAnimationPlayer)); }
  };

  void Describe(Fields& fields) override;
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override;
  void StopAnimation(Symbol& symbol) override;

  Ref<ISymbolAnimationPlayer> defaultPlayer;
  std::vector<MultiplierAnimationMapping> multiplierAnimationMappings;

 private:
  Ref<ISymbolAnimationPlayer> PlayerFor(const Symbol& symbol) const;

  // Who has each symbol: it may wear another multiplier when it is put to rest.
  std::vector<std::pair<Ref<Symbol>, Ref<ISymbolAnimationPlayer>>> multiplierAnimationPlayers;
};

// Lets a symbol perform a step that it brings along, found by its name.
class SymbolDelayPlayer : public Component, public virtual ISymbolAnimationPlayer {
 public:
  void Describe(Fields& fields) override { fields(NAMED(playSequence, resetSequence, fireCallbackOnPlayFinished)); }
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override;
  void StopAnimation(Symbol& symbol) override;

  std::string playSequence;
  std::string resetSequence;               // puts the symbol to rest
  bool fireCallbackOnPlayFinished = true;  // else a symbol that has the step is never done

 private:
  struct PlayItems {
    Ref<IDelayElement> step;
    Ref<Symbol> symbol;
    SymbolAnimationCallback playCallback;
  };

  static DelayObject Find(const Symbol& symbol, const std::string& sequence);
  void PlayFinished(IDelayElement& delayElement);
  void StopRunning(IDelayElement& step);

  std::vector<PlayItems> callbackMappings;  // the steps that run
};

// Waits.
class SymbolTimedDelay : public Component, public virtual ISymbolAnimationPlayer {
 public:
  void Describe(Fields& fields) override { fields(NAMED(waitTime)); }
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override;
  void StopAnimation(Symbol& symbol) override;

  float waitTime = 0;

 private:
  Routine Wait(Ref<Symbol> symbol, SymbolAnimationCallback complete);

  std::vector<std::pair<Ref<Symbol>, RoutineHandle>> activeWaits;
};

// Switches symbols on or off. At rest they are on.
class SymbolActivationPlayer : public Component, public virtual ISymbolAnimationPlayer {
 public:
  void Describe(Fields& fields) override { fields(NAMED(activate)); }
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override {
    symbol.Owner().SetActive(activate);
    complete(*this, symbol);
  }
  void StopAnimation(Symbol& symbol) override { symbol.Owner().SetActive(true); }

  bool activate = false;
};

}  // namespace Games::Shared
