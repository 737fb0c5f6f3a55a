/*
 * Lets a flow set how long reels spin, slam them, put them on stops, keep them turning or wait for
 * one to rest. The steps built on Step work in Perform or Rest and report through Finish. The two
 * that are delay elements themselves call back before they return, so a flow isn't held up by
 * them.
 */
#include "ReelSteps.h"

#include "games/core/flow/StaticObjectManager.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<DelayedReelStopController> registeredDelayedReelStopController;
static const Registered<DelayedReelsStop> registeredDelayedReelsStop;
static const Registered<DelayedSetReelStops> registeredDelayedSetReelStops;
static const Registered<DelayedSpinForever> registeredDelayedSpinForever;
static const Registered<DelayedWaitForReelStop> registeredDelayedWaitForReelStop;
static const Registered<DelayedSetReelSpinSpeed> registeredDelayedSetReelSpinSpeed;

void DelayedReelStopController::Describe(Fields& fields) { fields(NAMED(reelStopDelays, reelContainer, ReelGroups)); }

void DelayedReelStopController::Perform() {
  SetSpinDurations();
  Finish();
}

// A reel begins to count when the one before it lands. So the first of a group waits, and the others follow at once.
void DelayedReelStopController::SetSpinDurations() const {
  // The loop below takes a delay by group position, so with unequal lists no duration is changed
  // at all.
  if (reelStopDelays.size() != ReelGroups.size()) {
    Platform::Log::Write(Platform::LogLevel::Log, "There aren't as many reel stop delays as there are reel groups!");
    return;
  }
  size_t spinningGroups = 0;
  for (const ReelNumbers& group : ReelGroups) {
    bool isFirst = true;
    for (const int number : group.reelNumbers) {
      Reel& reel = *reelContainer->reels.at(number);
      if (reel.locked) continue;
      // With delays 1 and 0.5 for groups {0, 1} and {2, 3}, reels 0 to 3 get 1, 0, 0.5 and 0. If
      // reel 0 is locked, reel 1 gets the 1 instead.
      reel.SetSpinDuration(std::exchange(isFirst, false) ? reelStopDelays[spinningGroups] : 0);
    }
    // A group that is locked as a whole uses up no delay: the next one takes it.
    if (!isFirst) ++spinningGroups;
  }
}

void DelayedReelsStop::Rest() {
  const auto controller =
      reelController ? reelController : StaticObjectManager::GetObject<ReelController>(reelControllerName);
  if (controller && controller->IsSpinning()) controller->Slam();
}

void DelayedSetReelStops::Perform() {
  // A forwarder wins over the stops given here, even when its list is empty. Then the reels are
  // left as they are.
  const std::vector<int> stops = reelStopsDataForwarder ? reelStopsDataForwarder->ReelStops() : reelStopsToSet;
  if (!stops.empty()) {
    reelContainer->SetReelStops(stops);
    reelContainer->CancelSpin();
  }
  Finish();
}

void DelayedSpinForever::Describe(Fields& fields) {
  fields(NAMED(performInInterrupt, spinForever, reelContainer, staticObjectReelContainerName, reelsToControl));
}

void DelayedSpinForever::SpinForever(bool spin, const std::vector<int>& reels) const {
  const auto container =
      reelContainer ? reelContainer : StaticObjectManager::GetObject<ReelContainerBase>(staticObjectReelContainerName);
  if (container) container->SpinForever(spin, reels);
}

void DelayedSpinForever::PerformDelayAction(const DelayCallback& delayFinished) {
  SpinForever(spinForever, reelsToControl);
  delayFinished(*this);
}

void DelayedSpinForever::InterruptReset(bool) {
  // Without performInInterrupt the reels stay as they were last told.
  if (performInInterrupt) SpinForever(spinForever, reelsToControl);
}

void DelayedWaitForReelStop::Perform() {
  // A reel already at rest has no stop to report, so waiting for one could hold up the flow.
  if (!reel || reel->IsIdle()) return Finish();
  reel->SpinStopped.AddUnique(this, &DelayedWaitForReelStop::SpinStopped);
}

void DelayedWaitForReelStop::Rest() {
  // Otherwise a later stop would finish a step that is no longer running.
  if (reel) reel->SpinStopped.Remove(this, &DelayedWaitForReelStop::SpinStopped);
}

void DelayedSetReelSpinSpeed::PerformDelayAction(const DelayCallback& delayFinished) {
  if (reel) reel->ModifySpinSpeed(modifiedSpinSpeed, modifiedBounceSpeed);
  delayFinished(*this);
}

}  // namespace Games::Shared
