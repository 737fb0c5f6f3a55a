#pragma once

#include "games/core/wins/legacy/LegacySymbolAnimationController.h"

namespace Games::Shared {

// The halves of a tall wild stay together when they move. What leads to free games moves only when it does so now.
class VoQSymbolAnimationController : public LegacySymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  void AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate, const std::string& winName) override;

  ConditionObject playBonusReinitiationCondition;

 protected:
  Ref<SpriteSequencePlayer> SpritesOf(const Symbol& symbol) const override;
  void UpdateCurrentAnimation(Cell& cell, int symbolCount, const std::string& winName, bool playIntros) override;
  void AnimateSymbol(Cell& cell) override;
};

}  // namespace Games::Shared
