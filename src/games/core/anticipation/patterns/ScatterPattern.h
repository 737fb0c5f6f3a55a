#pragma once

#include "AnticipationPatternBase.h"

namespace Games::Shared {

// Enough scatters anywhere in the window.
class ScatterPattern : public AnticipationPatternBase {
 public:
  void Describe(Fields& fields) override;

  int maxHitsPerReel = -1;          // that a landed reel counts for; below 0 all of its scatters
  int maxPotentialHitsPerReel = 1;  // that may still come on a reel

 protected:
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;
};

class ScatterPatternLogic : public AnticipationPatternLogicBase {
 public:
  explicit ScatterPatternLogic(const ScatterPattern& pattern)
      : AnticipationPatternLogicBase(pattern), scatterPattern(pattern) {}

 protected:
  void UpdateAnticipationData() override;
  virtual std::vector<int> MatchingSymbolsOnReel(int reel) const { return WinningRows(reel); }

  const ScatterPattern& scatterPattern;
};

}  // namespace Games::Shared
