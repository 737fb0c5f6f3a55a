/*
 * Counts reels rather than symbols, from the left. A landed reel without a winning symbol ends the
 * row, as does one that is not eligible, while a spinning reel counts as possible and the walk
 * goes on.
 */
#include "WaysPattern.h"

namespace Games::Shared {

static const Registered<WaysPattern> registeredWaysPattern;

std::unique_ptr<AnticipationPatternLogicBase> WaysPattern::GenerateNewInstance() const {
  return std::make_unique<WaysPatternLogic>(*this);
}

void WaysPatternLogic::UpdateAnticipationData() {
  int possible = 0;
  for (int reel = 0; reel < ReelCount() && IsEligible(reel); ++reel) {
    if (HasStopped(reel)) {
      contributingSymbols[reel] = WinningRows(reel);
      if (contributingSymbols[reel].empty()) break;
      ++hitsOccurred;
    } else {
      potentialSymbols[reel] = AllRows(reel);
      ++possible;
    }
  }
  CheckReach(possible);
}

}  // namespace Games::Shared
