/*
 * Ties a subclass to the events of the controller and the reels when it is created, and leaves to
 * it what is shown. Unless a subclass overrides it, a setup for this pattern with too few possible
 * hits is handed on as a clearing.
 */
#include "LegacyAnticipationPresentationBase.h"

namespace Games::Shared {

void LegacyAnticipationPresentationBase::Describe(Fields& fields) {
  fields(NAMED(anticipationController, reelContainer, patternId, requiredAnticipationHits, waitForReelStopToPlay));
}

void LegacyAnticipationPresentationBase::OnCreated() {
  using Base = LegacyAnticipationPresentationBase;
  anticipationController->AnticipationSetup.Add(this, &Base::AnticipationSetup);
  anticipationController->AnticipationCleared.Add(this, &Base::AnticipationCleared);
  (waitForReelStopToPlay ? anticipationController->EligibleReelStopped : anticipationController->EligibleReelBounced)
      .Add(this, &Base::EligibleReelProcess);
  reelContainer->FirstReelStarted.Add(this, &Base::FirstReelStarted);
  reelContainer->Slammed.Add(this, &Base::ReelSlammed);
}

void LegacyAnticipationPresentationBase::AnticipationSetup(const std::string& pattern, int possibleReelHits) {
  if (pattern == patternId && possibleReelHits < requiredAnticipationHits) AnticipationCleared();
}

// The id is compared as well as the count, so hits of another pattern on the same controller start
// nothing here.
bool LegacyAnticipationPresentationBase::IsEnough(const AnticipationStatus& status) const {
  return status.patternId == patternId && status.anticipationHitCount >= requiredAnticipationHits;
}

}  // namespace Games::Shared
