/*
 * Decides whether reels full of a winning symbol are still worth waiting for, and runs the longer
 * spin that goes with it. A pattern makes a logic object, which rebuilds its flags and counts from
 * the stopped reels on each update and then sorts the valid reels into contributing and potential
 * ones. The older controller goes by the finished KingStackInfo instead, and
 * KingStackReelAnticipation sets a start and an end delay around the longer spin. The mystery
 * variant takes its window from the mystery controller in place of the forwarded one.
 */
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
  // The list may be shorter than the number of reels, so the index is checked first. Names have to
  // match in full: a column of "M1" and "D1" is stored under one of the two, and that one must be
  // among winningSymbols.
  return reel < static_cast<int>(stacked.size()) && std::ranges::count(stackPattern.winningSymbols, stacked[reel]) > 0;
}

// Take five reels with a minimum of 3: 0 and 1 are stacked, 2 has stopped without a stack, 3 and 4
// still spin and are eligible. The flags become true, true, false, true, true and each way of
// counting finds 2 hits. From the left, reels 0 and 1 are valid; as adjacent ones none are, as
// both runs have length 2; as scatters all but reel 2 are, since 2 + 2 reaches 3.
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
      // A spinning reel neither adds to a run nor ends it; a stopped one without a stack does end
      // it.
      adjacent = std::max(adjacent, ++run);
    } else {
      run = 0;
      isBroken = true;
    }
  }
  const bool fromLeft = stackPattern.evalType == EvalType::LeftToRight;
  const bool beside = stackPattern.evalType == EvalType::Adjacent;
  hitsOccurred = fromLeft ? leftToRight : beside ? adjacent : scatterHitCount;
  // Needs a loop of its own, because the checks look at reels on both sides and at the final
  // counts.
  for (int reel = 0; reel < ReelCount(); ++reel) {
    const bool isValid = fromLeft ? ValidForLeftToRight(reel) : beside ? ValidForAdjacent(reel) : ValidForScatter(reel);
    if (isValid) (HasStopped(reel) ? contributingSymbols : potentialSymbols)[reel] = AllRows(reel);
  }
}

bool KingStackAnticipationPatternLogic::ValidForLeftToRight(int reel) const {
  // One reel that isn't valid rules out all those to its right.
  return std::all_of(validReels.begin(), validReels.begin() + reel + 1, [](bool isValid) { return isValid; });
}

bool KingStackAnticipationPatternLogic::ValidForAdjacent(int reel) const {
  // Without a minimum above zero a single reel would be enough, so nothing is valid then.
  if (!validReels[reel] || pattern.minHitsForWin <= 0) return false;
  int first = reel, last = reel;
  while (first > 0 && validReels[first - 1]) --first;
  while (last + 1 < ReelCount() && validReels[last + 1]) ++last;
  return last - first + 1 >= pattern.minHitsForWin;
}

bool KingStackAnticipationPatternLogic::ValidForScatter(int reel) const {
  return validReels[reel] && scatterHitCount + reelsStillSpinning >= pattern.minHitsForWin;
}

// In games of the older kind

static const Registered<KingStackAnticipationController> registeredKingStackAnticipationController;
static const Registered<KingStackReelAnticipation> registeredKingStackReelAnticipation{
    "Games.Shared.JorvaneSafariKingStackReelAnticipation"};

void KingStackAnticipationController::Describe(Fields& fields) {
  LegacyAnticipationController::Describe(fields);
  fields(NAMED(kingStackController, kingStackAnticipationSymbols, kingStackAnticipationReelIndex));
}

void KingStackAnticipationController::ValidateAnticipation(int anticipationIndex, int reel, const ReelEvent& raised) {
  const LegacyAnticipationPattern& pattern = anticipationPatterns.at(anticipationIndex);
  // With an index of 4 just the stop of reel 3 is checked for a stack; other reels and patterns go
  // the usual way.
  if (pattern.PatternId() != "KingStack" || reel + 1 != kingStackAnticipationReelIndex) {
    return LegacyAnticipationController::ValidateAnticipation(anticipationIndex, reel, raised);
  }
  AnticipationStatus status;
  CheckKingStackAnticipation(reel, pattern, status);
  // Raised even when no stack qualifies, with the status as it was constructed.
  raised(status);
}

void KingStackAnticipationController::CheckKingStackAnticipation(int, const LegacyAnticipationPattern& pattern,
                                                                 AnticipationStatus& status) const {
  if (!kingStackController) return;
  const KingStackInfo& stack = kingStackController->GetKingStackInfo();
  // With an index of 4 the stack has to begin on reel 0 and reach reel 3 at least.
  if (!stack.Exists() || stack.stackFirstReel != 0 || stack.stackLastReel < kingStackAnticipationReelIndex - 1) return;
  if (std::ranges::find(kingStackAnticipationSymbols, stack.stackedSymbol) == kingStackAnticipationSymbols.end())
    return;
  status.patternId = pattern.PatternId();
  ++status.anticipationHitCount;
  status.nextEligibleReel = kingStackAnticipationReelIndex;
  // An index of 4 gives five flags, of which just the last, for reel 4, is true.
  status.eligibleReelsSpinning = MakeCounted<std::vector<bool>>(kingStackAnticipationReelIndex + 1);
  status.eligibleReelsSpinning->back() = true;
}

void KingStackReelAnticipation::Describe(Fields& fields) {
  AnticipationIncreaseSpinTime::Describe(fields);
  fields(NAMED(kingStackStartAnticipationDelay, kingStackEndAnticipationDelay, kingStackCleanupAnticipation));
}

void KingStackReelAnticipation::OnCreated() {
  AnticipationIncreaseSpinTime::OnCreated();
  reelContainer->AllReelsStopped.Add(this, &KingStackReelAnticipation::EndKingStackDelay);
}

void KingStackReelAnticipation::EligibleReelProcess(const AnticipationStatus& status) {
  AnticipationIncreaseSpinTime::EligibleReelProcess(status);
  // The base class has gone first, so this sees the state it leaves. The flag keeps the start
  // delay from running twice in one anticipation. Without a start delay the flag stays false, and
  // the end delay doesn't run either.
  if (!IsIncreasingSpinTime() || isAnticipatingKingStack || !kingStackStartAnticipationDelay) return;
  isAnticipatingKingStack = true;
  kingStackStartAnticipationDelay->PerformDelayAction({});
}

void KingStackReelAnticipation::AnticipationCleared() {
  // Asked before the base class does its own clearing, which may change the answer.
  if (IsIncreasingSpinTime()) EndKingStackDelay();
  AnticipationIncreaseSpinTime::AnticipationCleared();
}

void KingStackReelAnticipation::EndKingStackDelay() {
  // Both the last stop and the clearing lead here; the exchange lets the end delay run for
  // whichever comes first.
  if (std::exchange(isAnticipatingKingStack, false)) kingStackEndAnticipationDelay->PerformDelayAction({});
}

void KingStackReelAnticipation::ReelSlammed(int reel) {
  const bool isLast = reel < 0 || reel + 1 == reelContainer->ReelCount();  // -1 is all of them
  // Dropped before anything else, so that the stop that follows a slam doesn't run the end delay
  // as well.
  isAnticipatingKingStack = false;
  if (cancelIncreasedTimeOnSlam && isLast) kingStackCleanupAnticipation->PerformDelayAction({});
  AnticipationIncreaseSpinTime::ReelSlammed(reel);
}

// With covered symbols

void MysteryKingStacksAnticipationController::Describe(Fields& fields) {
  AnticipationController::Describe(fields);
  fields(NAMED(mysteryKingStacksController));
}

void MysteryKingStacksAnticipationController::OnCreated() {
  AnticipationController::OnCreated();
  // The forwarded window is ignored in this class, so without the mystery controller none is
  // passed on to the base class.
  if (!mysteryKingStacksController) return;
  mysteryKingStacksController->MysterySymbolWindowCalculated.Add(
      this, &MysteryKingStacksAnticipationController::MysteryStacks_SymbolWindowCalculated);
}

}  // namespace Games::Shared
