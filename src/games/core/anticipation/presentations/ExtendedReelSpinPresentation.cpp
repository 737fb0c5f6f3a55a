/*
 * Keeps the reels spinning for a set time when the next one is worth waiting for, then lets them
 * go. The routine takes hold, waits and lets go; Cleanup stops it at any point, when the reels
 * have stopped, the component is disabled or a landed reel brings no further anticipation.
 */
#include "ExtendedReelSpinPresentation.h"

namespace Games::Shared {

static const Registered<ExtendedReelSpinPresentation> registeredExtendedReelSpinPresentation;

void ExtendedReelSpinPresentation::Describe(Fields& fields) {
  AnticipateNextReelBase::Describe(fields);
  fields(NAMED(extendedSpinDuration, reelIndexesToIgnore));
}

void ExtendedReelSpinPresentation::OnEnabled() {
  reelContainer->AllReelsStopped.Add(this, &ExtendedReelSpinPresentation::ReelContainer_AllReelsStopped);
}

void ExtendedReelSpinPresentation::OnDisabled() {
  reelContainer->AllReelsStopped.Remove(this, &ExtendedReelSpinPresentation::ReelContainer_AllReelsStopped);
  Cleanup();
}

bool ExtendedReelSpinPresentation::Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) {
  const bool performed = AnticipateNextReelBase::Perform(stoppedReel, allReelsSlammed, lastReel);
  if (!performed && extension) Cleanup();
  return performed;
}

void ExtendedReelSpinPresentation::PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>&) {
  if (std::ranges::count(reelIndexesToIgnore, reelToAnticipate) == 0) extension = StartRoutine(ExtendSpinTime());
}

Routine ExtendedReelSpinPresentation::ExtendSpinTime() {
  HoldReels(true);
  co_await Seconds(extendedSpinDuration);
  HoldReels(false);
}

void ExtendedReelSpinPresentation::Cleanup() {
  StopRoutines();
  // A stopped routine no longer reaches its own release, so without this the reels would stay
  // held.
  HoldReels(false);
}

}  // namespace Games::Shared
