/*
 * Adds up winning symbols on all eligible reels in any order, and for each one still spinning the
 * hits it may bring. With 3 needed, 1 landed and two reels spinning for 1 each, the win is just in
 * reach.
 */
#include "ScatterPattern.h"

namespace Games::Shared {

static const Registered<ScatterPattern> registeredScatterPattern;

void ScatterPattern::Describe(Fields& fields) {
  AnticipationPatternBase::Describe(fields);
  fields(NAMED(maxHitsPerReel, maxPotentialHitsPerReel));
}

std::unique_ptr<AnticipationPatternLogicBase> ScatterPattern::GenerateNewInstance() const {
  return std::make_unique<ScatterPatternLogic>(*this);
}

void ScatterPatternLogic::UpdateAnticipationData() {
  int possible = 0;
  for (int reel = 0; reel < ReelCount(); ++reel) {
    if (!IsEligible(reel)) continue;
    if (!HasStopped(reel)) {
      potentialSymbols[reel] = AllRows(reel);
      possible += scatterPattern.maxPotentialHitsPerReel;
      continue;
    }
    contributingSymbols[reel] = MatchingSymbolsOnReel(reel);
    const int hits = static_cast<int>(contributingSymbols[reel].size());
    const int most = scatterPattern.maxHitsPerReel;
    // The limit applies to the count alone: with a limit of 1, a reel with 3 matches adds 1 hit
    // but still lists 3 rows.
    hitsOccurred += most < 0 ? hits : std::min(hits, most);
  }
  CheckReach(possible);
}

}  // namespace Games::Shared
