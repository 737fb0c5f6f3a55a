#pragma once

#include "LineWinsAnticipationPattern.h"

namespace Games::Shared {

// Stacks of a symbol, one above the other, of which each lies on a line that may win.
class ContributingStackPattern : public LineWinsAnticipationPattern {
 public:
  void Describe(Fields& fields) override;

  std::vector<std::string> validStackSymbols;  // parts of their names
  std::vector<int> validStackHeights;
  bool ignorehitCounts = false;  // a line that is alive is enough

 protected:
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;
};

class ContributingStackPatternLogic : public LineWinsAnticipationPatternLogic {
 public:
  explicit ContributingStackPatternLogic(const ContributingStackPattern& pattern)
      : LineWinsAnticipationPatternLogic(pattern), stackPattern(pattern) {}

  std::vector<int> ContributingSymbols(int reelToCheck) const override;
  std::vector<int> PotentialSymbols(int reelToCheck) const override;

 protected:
  void UpdateAnticipationData() override;
  void ResetData() override;

 private:
  // The highest of those that count.
  std::vector<int> StackOn(int reel) const;

  const ContributingStackPattern& stackPattern;
  std::vector<std::vector<int>> stackedSymbols;  // the rows of each reel that has landed
};

}  // namespace Games::Shared
