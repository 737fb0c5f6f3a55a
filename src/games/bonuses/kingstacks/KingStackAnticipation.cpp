#include "KingStackAnticipation.h"

namespace Games::Shared {

static const Registered<KingStackAnticipationPattern> registeredKingStackAnticipationPattern;
static const Registered<MysteryKingStacksAnticipationController> registeredMysteryKingStacksAnticipationController;

void KingStackAnticipationPattern::Describe(Fields& fields) {
  fields(NAMED(minHitsForWin, evalType, kingStackController));
  fields("contributingSymbols", winningSymbols);
  fields("reelsToIgnore", inelligibleReels);
}

std::unique_ptr<AnticipationPatternLogicBase> KingStackAnticipationPattern::GenerateNewInstance() const {
  return std::make_unique<KingStackAnticipationPatternLogic>(*this);
}

bool KingStackAnticipationPatternLogic::IsStacked(int reel) const {
  if (!stackPattern.kingStackController || !IsEligible(reel)) return false;
  const auto& stacked = stackPattern.kingStackController->StackedReels();
  return reel < static_cast<int>(stacked.size()) && std::ranges::count(stackPattern.winningSymbols, stacked[reel]) > 0;
}

void KingStackAnticipationPatternLogic::UpdateAnticipationData() {
  validReels.assign(static_cast<size_t>(ReelCount()), false);
  scatterHitCount = reelsStillSpinning = 0;
  int leftToRight = 0, adjacent = 0, run = 0;
  bool isBroken = false;
  for (int reel = 0; reel < ReelCount(); ++reel) {
    if (!HasStopped(reel)) {
      validReels[reel] = IsEligible(reel);
      ++reelsStillSpinning;
    } else if (IsStacked(reel)) {
      validReels[reel] = true;
      ++scatterHitCount;
      leftToRight += !isBroken;
      adjacent = std::max(adjacent, ++run);
    } else {
      run = 0;
      isBroken = true;
    }
  }
  const bool fromLeft = stackPattern.evalType == EvalType::LeftToRight;
  const bool beside = stackPattern.evalType == EvalType::Adjacent;
  hitsOccurred = fromLeft ? leftToRight : beside ? adjacent : scatterHitCount;
  for (int reel = 0; reel < ReelCount(); ++reel) {
    const bool isValid = fromLeft ? ValidForLeftToRight(reel) : beside ? ValidForAdjacent(reel) : ValidForScatter(reel);
    if (isValid) (HasStopped(reel) ? contributingSymbols : potentialSymbols)[reel] = AllRows(reel);
  }
}

bool KingStackAnticipationPatternLogic::ValidForLeftToRight(int reel) const {
  return std::all_of(validReels.begin(), validReels.begin() + reel + 1, [](bool isValid) { return isValid; });
}

bool KingStackAnticipationPatternLogic::ValidForAdjacent(int reel) const {
  if (!validReels[reel]) return false;
  int first = reel, last = reel;
  while (first > 0 && validReels[first - 1]) --first;
  while (last + 1 < ReelCount() && validReels[last + 1]) ++last;
  return last - first + 1 >= pattern.minHitsForWin;
}

bool KingStackAnticipationPatternLogic::ValidForScatter(int reel) const {
  return validReels[reel] && scatterHitCount + reelsStillSpinning >= pattern.minHitsForWin;
}

// With covered symbols

void MysteryKingStacksAnticipationController::Describe(Fields& fields) {
  AnticipationController::Describe(fields);
  fields(NAMED(mysteryKingStacksController));
}

void MysteryKingStacksAnticipationController::OnCreated() {
  AnticipationController::OnCreated();
  if (!mysteryKingStacksController) return;
  mysteryKingStacksController->MysterySymbolWindowCalculated.Add(
      this, &MysteryKingStacksAnticipationController::MysteryStacks_SymbolWindowCalculated);
}

}  // namespace Games::Shared
