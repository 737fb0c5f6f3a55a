/*
 * Holds reels in endless spin and releases them one at a time while a win is still possible. Reels
 * may be held from the setup on, and as others land EligibleReelProcess chooses the next reel,
 * changes its speed and starts the timer that frees it. AnticipationCleared ends all of this and
 * bars further holding until FirstReelStarted allows it again.
 */
#include "AnticipationIncreaseSpinTime.h"

#include "games/core/legacyreels/LegacyReelContainer.h"

namespace Games::Shared {

static const Registered<AnticipationIncreaseSpinTime> registeredAnticipationIncreaseSpinTime;

void AnticipationIncreaseSpinTime::Describe(Fields& fields) {
  LegacyAnticipationPresentationBase::Describe(fields);
  fields(NAMED(increasedSpinTime, modifiedReelSpeed, bounceAnimationSpeedModifier, cancelIncreasedTimeOnSlam,
               onlyAnticipateEligible));
}

void AnticipationIncreaseSpinTime::OnStarted() {
  reelContainer->ReelStopped.Add(this, &AnticipationIncreaseSpinTime::ReelStopped);
}

// All reels are held that come after the one that brings the last symbol needed.
void AnticipationIncreaseSpinTime::AnticipationSetup(const std::string& pattern, int possibleReelHits) {
  LegacyAnticipationPresentationBase::AnticipationSetup(pattern, possibleReelHits);
  if (pattern != patternId || possibleReelHits < requiredAnticipationHits) return;
  if (onlyAnticipateEligible || !canIncreaseSpinTime) return;
  std::vector<int> held;
  int hits = 0;
  const std::vector<int> rows = anticipationController->GetPatternReelHits(pattern);
  for (size_t reel = 0; reel < rows.size(); ++reel) {
    // Tested before the reel's own hit is counted, so the one with the last needed hit isn't held.
    // With two hits required and rows 1, -1, 0, 2, -1, the second hit is on reel 2, and reels 3
    // and 4 are held.
    if (hits >= requiredAnticipationHits) held.push_back(static_cast<int>(reel));
    if (rows[reel] >= 0) ++hits;
  }
  // An empty list would hold all reels.
  if (!held.empty()) HoldReels(held);
}

void AnticipationIncreaseSpinTime::EligibleReelProcess(const AnticipationStatus& status) {
  if (!canIncreaseSpinTime || !IsEnough(status)) return;
  // The timer of the reel before must not release anything for this one.
  StopRoutines();
  reelAnticipating = status.nextEligibleReel;
  if (reelAnticipating < 0) return AnticipationCleared();
  const auto hasLanded = [this](int reel) {
    return HasAny(reelContainer->Reel(reel)->State(), ReelState::Stopped | ReelState::Bouncing);
  };
  // The next one may have landed while this one came to rest.
  const auto& eligible = *status.eligibleReelsSpinning;
  // Moves on through the eligible reels until one hasn't landed. If reel 2 was next but is down,
  // and 2 and 3 are eligible, it ends at 3.
  for (size_t i = 0; waitForReelStopToPlay && hasLanded(reelAnticipating) && i < eligible.size(); ++i) {
    if (eligible[i]) reelAnticipating = static_cast<int>(i);
  }
  std::vector<int> held;  // none means all
  for (int i = 0; onlyAnticipateEligible && i < reelContainer->ReelCount(); ++i) {
    if (eligible.at(i)) held.push_back(i);
  }
  // With onlyAnticipateEligible an empty list means that no reel is eligible, and passing it on
  // would hold them all.
  if (hasLanded(reelAnticipating) || (onlyAnticipateEligible && held.empty())) return AnticipationCleared();
  HoldReels(held);
  const auto reel = reelContainer->Reel(reelAnticipating).As<ReelBase>();
  if (modifiedReelSpeed > 0 && reel) reel->ModifySpinSpeed(modifiedReelSpeed, bounceAnimationSpeedModifier);
  isIncreasingSpinTime = true;
  StartRoutine(ReleaseReel());
}

void AnticipationIncreaseSpinTime::HoldReels(const std::vector<int>& reels) {
  if (!Owner().ActiveInScene()) return;  // no time passes there, and they would never land
  reelsAreHeld = true;
  reelContainer->SpinForever(true, reels);
}

Routine AnticipationIncreaseSpinTime::ReleaseReel() {
  co_await Seconds(increasedSpinTime);
  if (!isIncreasingSpinTime) co_return;
  // With those before it, for which it would wait.
  for (int reel = 0; reel <= reelAnticipating; ++reel) reelContainer->SpinForever(false, reel);
}

// The controller has told before what the next reel is. If it has not, it has given up, and the others may land.
void AnticipationIncreaseSpinTime::ReelStopped(int reel) {
  // If reel 2 lands and the next is already 3, the run goes on. If it is still 2, everything is
  // let go.
  if (isIncreasingSpinTime ? reel == reelAnticipating : OnlyHeldReelsSpin()) AnticipationCleared();
}

// Tells when nothing is left to wait for: each reel rests or spins endlessly, and the hold is from
// here. This matters for reels held since the setup, for which no timer runs.
bool AnticipationIncreaseSpinTime::OnlyHeldReelsSpin() const {
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    const ReelState state = reelContainer->Reel(i)->State();
    if (!HasAny(state, ReelState::Stopped | ReelState::SpinForever)) return false;
  }
  return reelsAreHeld;
}

void AnticipationIncreaseSpinTime::AnticipationCleared() {
  // Both flags fall even when no reel is held, so a late status in this spin can't begin a new
  // hold.
  canIncreaseSpinTime = false;
  isIncreasingSpinTime = false;
  // Taken back before the reels are released, so a further call stops here.
  if (!std::exchange(reelsAreHeld, false)) return;
  StopRoutines();
  reelAnticipating = -1;
  reelContainer->SpinForever(false, std::vector<int>());
}

void AnticipationIncreaseSpinTime::ReelSlammed(int) {
  if (cancelIncreasedTimeOnSlam) AnticipationCleared();
  // The speed is put back even if the hold survives the slam, but only where this class would have
  // changed it.
  if (modifiedReelSpeed <= 0) return;
  const auto legacy = reelContainer.As<LegacyReelContainer>();
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    const auto reel = reelContainer->Reel(i).As<ReelBase>();
    if (reel) reel->ModifySpinSpeed(legacy ? legacy->DefaultSpinSpeed() : 1, legacy ? -1.0f : 1.0f);
  }
}

}  // namespace Games::Shared
