#pragma once

#include "games/core/anticipation/patterns/ContributingStackPattern.h"
#include "games/core/anticipation/patterns/ScatterPattern.h"

namespace Games::Kavarest_5R {

using namespace Shared;

// Stacks of wilds on lines that may still win.
class KvrWildPattern : public ContributingStackPattern {
 public:
  KvrWildPattern();
  void Describe(Fields& fields) override;

 protected:
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;
};

// A line pays on one symbol, so those that differ break it.
class KvrWildPatternLogic : public ContributingStackPatternLogic {
 public:
  using ContributingStackPatternLogic::ContributingStackPatternLogic;

  int HitsAwayFromWin() const override { return 0; }
  int HitsOccurred() const override;  // on how many reels a stack lies

 protected:
  LineHits CountHits(const std::vector<int>& payline) override;
};

// Reels that show a bonus symbol. It counts once on each.
class KvrBonusAnticipationPattern : public ScatterPattern {
 public:
  KvrBonusAnticipationPattern() { maxHitsPerReel = 1; }
};

}  // namespace Games::Kavarest_5R
