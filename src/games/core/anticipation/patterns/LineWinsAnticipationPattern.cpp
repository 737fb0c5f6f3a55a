/*
 * Measures how near the eligible paylines are to a win. Each line is followed from the left until
 * a landed symbol breaks it, and reels that still spin count as possible hits. The best line
 * decides the count and whether a win is in reach; potential rows are kept only for lines with as
 * many hits as that one. The paylines come with the forwarder's event, and each count reads them
 * from the pattern.
 */
#include "LineWinsAnticipationPattern.h"

namespace Games::Shared {

static const Registered<LineWinsAnticipationPattern> registeredLineWinsAnticipationPattern;

void LineWinsAnticipationPattern::Describe(Fields& fields) {
  AnticipationPatternBase::Describe(fields);
  fields(NAMED(paylinesForwarder, eligiblePaylines, allPaylinesEligible));
}

void LineWinsAnticipationPattern::OnStarted() {
  if (paylinesForwarder) paylinesForwarder->PaylinesChanged.Add(this, &LineWinsAnticipationPattern::PaylinesChanged);
}

bool LineWinsAnticipationPattern::IsPaylineEligible(int payline) const {
  return allPaylinesEligible || std::ranges::count(eligiblePaylines, payline) > 0;
}

std::unique_ptr<AnticipationPatternLogicBase> LineWinsAnticipationPattern::GenerateNewInstance() const {
  return std::make_unique<LineWinsAnticipationPatternLogic>(*this);
}

// No hits also gives 0, so this number alone does not show a near win; a caller has to ask as well
// whether a reel can contribute.
int LineWinsAnticipationPatternLogic::HitsAwayFromWin() const {
  return HitsOccurred() == 0 ? 0 : AnticipationPatternLogicBase::HitsAwayFromWin();
}

void LineWinsAnticipationPatternLogic::CountBestLine() {
  LineHits best;
  const PaylinePatterns& paylines = linePattern.Paylines();
  // The -1 marks lines that are not eligible. The best count is never below 0, so the second pass
  // cannot pick them.
  std::vector<int> hitsByLine(paylines.size(), -1);
  for (size_t i = 0; i < paylines.size(); ++i) {
    if (!linePattern.IsPaylineEligible(static_cast<int>(i))) continue;
    const LineHits hits = CountHits(paylines[i]);
    hitsByLine[i] = hits.occurred;
    // Where cells land one by one, a line may be broken while another with as many hits is alive.
    if (hits.occurred > 0 && std::pair(hits.occurred, hits.possible) > std::pair(best.occurred, best.possible))
      best = hits;
  }
  // And one that has yet to catch up brings no win with the next cell.
  potentialSymbols.assign(ReelCount(), {});
  // Runs the count again just for the rows it notes. If three lines have 2 hits and 0 possible, 2
  // and 1, and 1 and 3, the second is the best, and the first two are followed again while the
  // third is left out.
  for (size_t i = 0; i < paylines.size(); ++i) {
    if (hitsByLine[i] == best.occurred) CountHits(paylines[i]);
  }
  hitsOccurred = best.occurred;
  CheckReach(best.possible);
}

LineWinsAnticipationPatternLogic::LineHits LineWinsAnticipationPatternLogic::CountHits(
    const std::vector<int>& payline) {
  LineHits hits;
  for (int reel = 0; reel < ReelCount() && IsEligible(reel); ++reel) {
    if (!CountSymbol(reel, reel, payline.at(reel), hits)) break;
  }
  return hits;
}

// Lines may share a cell, and some are followed twice, so without the check a row would be listed
// several times.
static void AddOnce(std::vector<int>& rows, int row) {
  if (std::ranges::count(rows, row) == 0) rows.push_back(row);
}

// The reel is the index for what has stopped and for the lists of rows, while column and row are
// the place in the window. They differ where each cell is a reel of its own.
bool LineWinsAnticipationPatternLogic::CountSymbol(int reel, int column, int row, LineHits& hits) {
  if (!HasStopped(reel)) {
    AddOnce(potentialSymbols[reel], row);
    ++hits.possible;
    return true;
  }
  if (!IsWinning(column, row)) return false;
  AddOnce(contributingSymbols[reel], row);
  ++hits.occurred;
  return true;
}

}  // namespace Games::Shared
