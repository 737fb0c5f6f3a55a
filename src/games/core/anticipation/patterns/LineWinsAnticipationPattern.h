#pragma once

#include "AnticipationPatternBase.h"
#include "games/core/data/reels/PaylinesForwarder.h"

namespace Games::Shared {

// Enough winning symbols from the left on one of the game's lines.
class LineWinsAnticipationPattern : public AnticipationPatternBase {
 public:
  void Describe(Fields& fields) override;

  bool IsPaylineEligible(int payline) const;
  const PaylinePatterns& Paylines() const { return currnetPaylines; }

  Ref<IPaylinesForwarder> paylinesForwarder;
  std::vector<int> eligiblePaylines;
  bool allPaylinesEligible = false;

 protected:
  void OnStarted() override;
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;

 private:
  void PaylinesChanged(const PaylinePatterns& paylines) { currnetPaylines = paylines; }

  PaylinePatterns currnetPaylines;
};

// The symbols of all lines count that are as near to a win as the best one.
class LineWinsAnticipationPatternLogic : public AnticipationPatternLogicBase {
 public:
  explicit LineWinsAnticipationPatternLogic(const LineWinsAnticipationPattern& pattern)
      : AnticipationPatternLogicBase(pattern), linePattern(pattern) {}

  int HitsAwayFromWin() const override;

 protected:
  struct LineHits {
    int occurred = 0;
    int possible = 0;
  };

  void UpdateAnticipationData() override { CountBestLine(); }
  // Notes the symbols on a line, and counts them.
  virtual LineHits CountHits(const std::vector<int>& payline);
  // Looks at all lines that may count, and takes the one that is nearest to a win.
  void CountBestLine();
  // Counts one more symbol. False when the line is broken there.
  bool CountSymbol(int reel, int column, int row, LineHits& hits);

  const LineWinsAnticipationPattern& linePattern;
};

}  // namespace Games::Shared
