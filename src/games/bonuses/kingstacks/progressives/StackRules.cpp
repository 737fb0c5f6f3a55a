/*
 * Decides which king stacks count, which conditions and jackpot colours they set, and when a reel
 * full of wilds raises an anticipation. A reel that starts to spin resets what the last result
 * left. Evaluation clears the conditions once more, lets the base find the stack and goes on from
 * kingStackInfo. The anticipation controller keeps the latest symbol window and checks it when the
 * pattern "WildStack" is validated, while other patterns go to the base.
 */
#include "StackRules.h"

#include "engine/Contains.h"

namespace Games::Shared {

static const Registered<DrvProgKingStackController> registeredDrvProgKingStackController;
static const Registered<DrvProgWildAnticipationController> registeredDrvProgWildAnticipationController;

void DrvProgKingStackController::Describe(Fields& fields) {
  KingStackController::Describe(fields);
  fields(NAMED(isFullyStackedCondition, hasKingStackCondition, progressiveDataController, progressiveColorController));
}

void DrvProgKingStackController::ClearConditions() {
  if (isFullyStackedCondition) isFullyStackedCondition->SetPasses(false);
  if (hasKingStackCondition) hasKingStackCondition->SetPasses(false);
}

void DrvProgKingStackController::OnReelSpinStart(int reelIndex) {
  KingStackController::OnReelSpinStart(reelIndex);
  if (progressiveDataController) progressiveDataController->ResetProgressiveInfo();
  ClearConditions();
  if (progressiveColorController) progressiveColorController->ResetProgressiveColors();
}

std::string DrvProgKingStackController::CheckColumnForStack(const std::vector<std::string>& column) const {
  const std::string stacked = KingStackController::CheckColumnForStack(column);
  // If the base finds "F1" and the column also holds a "WM", the result is empty. "M1" with a "WM"
  // stays "M1".
  return StackSymbols::IsLow(stacked) && Contains(column, std::string(StackSymbols::wild)) ? "" : stacked;
}

void DrvProgKingStackController::UpdateKingStacksInfo() {
  KingStackController::UpdateKingStacksInfo();
  // The check of one column can't see its neighbours, so a low symbol joined by stacks of wilds is
  // turned down here. The whole info goes back to its defaults, not just the symbol.
  if (StackSymbols::IsLow(kingStackInfo.stackedSymbol) && kingStackInfo.wildStackCount > 0) kingStackInfo = {};
}

void DrvProgKingStackController::EvaluateKingStacks() {
  // Comes first because the returns below leave the conditions untouched, and an old true would
  // stay.
  ClearConditions();
  KingStackController::EvaluateKingStacks();
  const std::string& symbol = kingStackInfo.stackedSymbol;
  if (!kingStackInfo.Exists() || symbol == StackSymbols::wild) return;
  if (hasKingStackCondition) hasKingStackCondition->SetPasses(true);
  // A low symbol has set hasKingStackCondition by now, but gets no colour and can't count as fully
  // stacked.
  if (StackSymbols::IsLow(symbol)) return;
  if (progressiveColorController) {
    // "M3" and "D3" both hand over 2, since jackpots count from 0.
    progressiveColorController->UpdateProgressiveColors(StackSymbols::JackpotOf(symbol));
  }
  const bool isHigh = symbol.starts_with(highSymbolLetter) || symbol.starts_with(doubleSymbolLetter);
  // With five entries in stackedReels, a stack of width 4 leaves isFullyStackedCondition false.
  const bool coversAll = kingStackInfo.Width() == static_cast<int>(stackedReels.size());
  if (isFullyStackedCondition) isFullyStackedCondition->SetPasses(isHigh && coversAll);
}

// A reel full of wilds

void DrvProgWildAnticipationController::Describe(Fields& fields) {
  KingStackAnticipationController::Describe(fields);
  fields("excludingPatternObject", excludingPattern);
}

void DrvProgWildAnticipationController::SymbolWindowChanged(const SymbolNames& symbolWindow, bool reelStripsChanged) {
  KingStackAnticipationController::SymbolWindowChanged(symbolWindow, reelStripsChanged);
  currentSymbolWindow = symbolWindow;
}

void DrvProgWildAnticipationController::ValidateAnticipation(int anticipationIndex, int reel, const ReelEvent& raised) {
  const LegacyAnticipationPattern& pattern = anticipationPatterns.at(anticipationIndex);
  if (pattern.PatternId() != "WildStack") {
    return KingStackAnticipationController::ValidateAnticipation(anticipationIndex, reel, raised);
  }
  AnticipationStatus status;
  CheckWildAnticipationStatus(reel, pattern, status);
  // Raised even when the check returned early; the status is then just as it was constructed.
  raised(status);
}

void DrvProgWildAnticipationController::CheckWildAnticipationStatus(int reel, const LegacyAnticipationPattern& pattern,
                                                                    AnticipationStatus& status) const {
  const int reels = static_cast<int>(currentSymbolWindow.size());
  if (reel < 0 || reel >= reels) return;
  const auto& column = currentSymbolWindow[reel];
  // Takes exactly four rows, each of them "WM". A column of three or five rows is refused even if
  // it holds nothing else.
  if (column.size() != 4 || std::ranges::count(column, StackSymbols::wild) != 4) return;
  if (excludingPattern && (*excludingPattern)[reel].IsContributing(reel)) return;
  status.patternId = pattern.PatternId();
  status.reelStopWasHit = true;
  ++status.anticipationHitCount;
  // Of five reels, reel 1 names 2 as the next one, and reel 4 names 0.
  status.nextEligibleReel = reel + 1 < reels ? reel + 1 : 0;  // the first one has landed, so nobody waits for it
  status.eligibleReelsSpinning = MakeCounted<std::vector<bool>>(reels, true);
}

}  // namespace Games::Shared
