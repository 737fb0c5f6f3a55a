#pragma once

#include "ISymbolAnimationPlayer.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/data/wins/IWinData.h"

namespace Games::Shared {

// A rule: which symbols of which wins move in which way. Four of a kind may dance where three only nod.
class SymbolAnimationHolder : public Component {
 public:
  void Describe(Fields& fields) override;

  // Where several rules fit, the highest counts.
  virtual int Priority() const { return minSymbolCount; }
  virtual bool Validate(Symbol& symbol, const Counted<IWinData>& win) const;
  // Whether it moves such a symbol at all, whatever has won.
  virtual bool IsFor(const Symbol& symbol) const;

  std::vector<std::string> applicableSymbolNames;
  std::vector<Ref<SymbolAnimationHolder>> forAllBut;  // with some rules: also for each symbol that none of them names
  int minSymbolCount = 0;                             // of the win
  std::vector<WinType> invalidWinTypes;
  Ref<ISymbolAnimationPlayer> animationPlayer;
  ConditionObject animateCondition;  // may ask for the win and the symbol

 protected:
  // Symbol, number and type of win; not the condition.
  bool Applies(const Symbol& symbol, const IWinData& win) const;

 private:
  bool Names(const Symbol& symbol) const;
};

// For wins of certain names.
class WinNameSymbolAnimationHolder : public SymbolAnimationHolder {
 public:
  void Describe(Fields& fields) override;

  int Priority() const override { return priority >= 0 ? priority : minSymbolCount; }
  bool Validate(Symbol& symbol, const Counted<IWinData>& win) const override;

  int priority = -1;  // below 0 the number of symbols decides
  std::vector<std::string> validWinNames;
};

// For wins of certain types. It has no condition.
class WinTypeSymbolAnimationHolder : public SymbolAnimationHolder {
 public:
  void Describe(Fields& fields) override;

  bool Validate(Symbol& symbol, const Counted<IWinData>& win) const override;

  std::vector<WinType> applicableWinTypes;
};

}  // namespace Games::Shared
