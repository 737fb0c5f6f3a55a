/*
 * Counts the orbs on stopped reels and the hits that turning ones may still bring, then lets
 * CheckReach judge. The patterns hold the settings and create logic objects, which keep a
 * reference to their pattern and must not outlive it. The walk over the reels is shared; the
 * variant with one reel per cell overrides only ColumnOf, RowsOn and HasOrb.
 */
#include "GrandaVeloRespinsPattern.h"

namespace Games::Shared {

static const Registered<GrandaVeloRespinsPattern> registeredGrandaVeloRespinsPattern;
static const Registered<IndividualReelsGVRPattern> registeredIndividualReelsGVRPattern;

void GrandaVeloRespinsPattern::Describe(Fields& fields) {
  AnticipationPatternBase::Describe(fields);
  fields(NAMED(maxPotentialHitsPerReel, holdAndRespinDataForwarder, holdAndRespinSymbolValuesForwarder,
               jackpotAvailabilityCondition, baseGameObjectContainer));
}

std::unique_ptr<AnticipationPatternLogicBase> GrandaVeloRespinsPattern::GenerateNewInstance() const {
  return std::make_unique<GrandaVeloRespinsPatternLogic>(*this);
}

std::unique_ptr<AnticipationPatternLogicBase> IndividualReelsGVRPattern::GenerateNewInstance() const {
  return std::make_unique<IndividualReelsGVRPatternLogic>(*this);
}

void GrandaVeloRespinsPatternLogic::UpdateAnticipationData() {
  const auto& jackpot = respinsPattern.jackpotAvailabilityCondition;
  if (jackpot && !jackpot->Passes()) return;
  int possible = 0;
  for (int reel = 0; reel < ReelCount(); ++reel) {
    if (!IsEligible(ColumnOf(reel))) continue;
    std::vector<int> rows = RowsOn(reel);
    if (!HasStopped(reel)) {
      potentialSymbols[reel] = rows;
      // A turning reel adds the set maximum, not its number of rows: three of them with a maximum
      // of 1 make 3.
      possible += respinsPattern.maxPotentialHitsPerReel;
      continue;
    }
    std::erase_if(rows, [&](int row) { return !HasOrb(reel, row); });
    hitsOccurred += static_cast<int>(rows.size());
    contributingSymbols[reel] = rows;
  }
  CheckReach(possible);
}

std::vector<int> GrandaVeloRespinsPatternLogic::RowsOn(int reel) const { return AllRows(reel); }

static bool HasLockedOrb(const GrandaVeloRespinsPattern& pattern, int reel, int row) {
  const auto& orbs = pattern.holdAndRespinDataForwarder;
  return orbs && orbs->OrbExistsAndLockedAtBaseGamePosition(reel, row);
}

static bool HasPrintedOrb(const GrandaVeloRespinsPattern& pattern, int reel, int row) {
  const auto& orbs = pattern.holdAndRespinSymbolValuesForwarder;
  return orbs && orbs->ReelLocationHasValue(reel, row);
}

// Once some stay, only these lead to the bonus.
bool GrandaVeloRespinsPatternLogic::HasOrb(int reel, int row) const {
  const auto& orbs = respinsPattern.holdAndRespinDataForwarder;
  const bool someStay = orbs && orbs->GetNumberOfLockedReels() > 0;
  return someStay ? HasLockedOrb(respinsPattern, reel, row) : HasPrintedOrb(respinsPattern, reel, row);
}

// Takes the height of each column off the cell number until the rest fits. With heights 3, 4 and
// 3, cell 5 leaves 2 and gives column 1, row 2, while cell 10 lies past the end.
SymbolLocation IndividualReelsGVRPatternLogic::PlaceOf(int cell) const {
  for (int column = 0; column < static_cast<int>(symbolWindow.size()); ++column) {
    const int height = static_cast<int>(symbolWindow[column].size());
    if (cell < height) return {column, cell};
    cell -= height;
  }
  return {-1, -1};
}

// The row passed in is ignored, since RowsOn gives 0 for every cell. Either kind of orb counts
// here, even once some are locked, unlike in the base class.
bool IndividualReelsGVRPatternLogic::HasOrb(int cell, int) const {
  const auto [column, row] = PlaceOf(cell);
  return HasLockedOrb(respinsPattern, column, row) || HasPrintedOrb(respinsPattern, column, row);
}

}  // namespace Games::Shared
