/*
 * Counts a payline where every cell lands by itself, walking the cells in their numbering and
 * passing on only those that the line crosses. The walk ends where the line is broken, or at the
 * first cell that is not eligible, even if the line does not cross it.
 */
#include "IndividualReelsLineAnticipationPattern.h"

namespace Games::Shared {

static const Registered<IndividualReelsLineAnticipationPattern> registeredIndividualReelsLineAnticipationPattern;

std::unique_ptr<AnticipationPatternLogicBase> IndividualReelsLineAnticipationPattern::GenerateNewInstance() const {
  return std::make_unique<IndividualReelLineAnticipationPatternLogic>(*this);
}

LineWinsAnticipationPatternLogic::LineHits IndividualReelLineAnticipationPatternLogic::CountHits(
    const std::vector<int>& payline) {
  LineHits hits;
  const int rows = static_cast<int>(symbolWindow.front().size());
  for (int cell = 0; rows > 0 && cell < ReelCount() && IsEligible(cell); ++cell) {
    const int column = cell / rows;
    const int row = cell % rows;
    // With three rows, cell 4 is column 1, row 1, and counts only if the line's second entry is 1.
    if (payline.at(column) == row && !CountSymbol(cell, column, row, hits)) break;
  }
  return hits;
}

}  // namespace Games::Shared
