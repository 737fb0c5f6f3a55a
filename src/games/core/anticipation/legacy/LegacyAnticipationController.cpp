/*
 * Turns a new symbol window and the landing of its reels into anticipation events. Each pattern is
 * set up from the complete window before the reels land, then asked about every reel as it bounces
 * and as it stops. Whichever of the two comes first works out the status, and the other repeats it
 * from the pattern's cache. When all reels rest, everything is cleared for the next spin.
 */
#include "LegacyAnticipationController.h"

namespace Games::Shared {

static const Registered<LegacyAnticipationController> registeredLegacyAnticipationController;

void LegacyAnticipationController::Describe(Fields& fields) {
  fields(NAMED(reelContainer, symbolWindowForwarder, paylinesForwarder, anticipationPatterns));
}

void LegacyAnticipationController::OnCreated() {
  // Runs parallel to anticipationPatterns by index, so the two must keep the same size.
  activeAnticipationPatterns.resize(anticipationPatterns.size());
  reelContainer->AllReelsStopped.Add(this, &LegacyAnticipationController::AllReelsStopped);
  reelContainer->ReelBounced.Add(this, &LegacyAnticipationController::ReelBounced);
  reelContainer->ReelStopped.Add(this, &LegacyAnticipationController::ReelStopped);
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &LegacyAnticipationController::SymbolWindowChanged);
  if (paylinesForwarder) paylinesForwarder->PaylinesChanged.Add(this, &LegacyAnticipationController::PaylinesChanged);
}

void LegacyAnticipationController::SymbolWindowChanged(const SymbolNames& symbolWindow, bool reelStripsChanged) {
  // With changed strips no pattern is set up; listeners only hear that the anticipation is over.
  if (reelStripsChanged) return Clear();
  for (int i = 0; i < PatternCount(); ++i) {
    LegacyAnticipationPattern& pattern = anticipationPatterns[i];
    // The paylines are those received last, so they must arrive before the window to count for
    // this spin.
    activeAnticipationPatterns[i] = pattern.SetupAnticipationState(symbolWindow, paylinesReference);
    if (activeAnticipationPatterns[i]) AnticipationSetup(pattern.PatternId(), pattern.PossibleReelHits());
  }
}

void LegacyAnticipationController::ReelBounced(int reel) {
  for (int i = 0; i < PatternCount(); ++i) ValidateAnticipation(i, reel, EligibleReelBounced);
}

void LegacyAnticipationController::ReelStopped(int reel) {
  for (int i = 0; i < PatternCount(); ++i) ValidateAnticipation(i, reel, EligibleReelStopped);
}

void LegacyAnticipationController::ValidateAnticipation(int patternIndex, int reel, const ReelEvent& raised) {
  LegacyAnticipationPattern& pattern = anticipationPatterns.at(patternIndex);
  AnticipationStatus status;
  if (!pattern.GetAnticipationStatus(reel, status)) {
    // A pattern that has given up stays silent for further reels, but statuses it has already
    // cached are still repeated.
    if (!activeAnticipationPatterns.at(patternIndex)) return;
    if (!pattern.ValidateAnticipationContinues(reel, status)) {
      // The cache is kept, so the second event of this reel can still be raised. The status that
      // ended the hope is raised below as well.
      pattern.ClearAnticipationState(false);
      activeAnticipationPatterns[patternIndex] = false;
    }
  }
  raised(status);
}

void LegacyAnticipationController::AllReelsStopped() { Clear(); }

void LegacyAnticipationController::Clear() {
  for (auto& pattern : anticipationPatterns) pattern.ClearAnticipationState(true);
  activeAnticipationPatterns.assign(anticipationPatterns.size(), false);
  // Raised last, so that listeners find the patterns already cleared.
  AnticipationCleared();
}

std::vector<int> LegacyAnticipationController::GetPatternReelHits(const std::string& patternName) const {
  const auto found = std::ranges::find(anticipationPatterns, patternName, &LegacyAnticipationPattern::patternId);
  return found == anticipationPatterns.end() ? std::vector<int>() : found->ReelHits();
}

}  // namespace Games::Shared
