/*
 * Two steps that carry out an action on one buoy or on a chosen set of them. What takes time is
 * started in Perform() or Begin(), and what only sets a state is done in Rest() or End(). An
 * interrupted step therefore still leaves the buoys as the action wants them.
 */
#include "BuoySteps.h"

namespace Games::SkelliMore {

static const Registered<DelayedBuoyAction> registeredDelayedBuoyAction;
static const Registered<DelayedAllBuoyAction> registeredDelayedAllBuoyAction;

// One

void DelayedBuoyAction::Perform() {
  // The other actions have nothing to wait for here. Cleaning up and displaying the value are left
  // to Rest().
  if (!buoy || buoyAction != BuoyActionType::Rollup) return Finish();
  currentDelay = buoy->RollupDelay;
  buoy->DisplayValue();
  // Called through a copy: a rollup that ends at once runs RolledUp(), which empties currentDelay
  // while this call is still going on.
  DelayObject(currentDelay)->PerformDelayAction({this, &DelayedBuoyAction::RolledUp});
}

void DelayedBuoyAction::RolledUp(IDelayElement&) {
  currentDelay = {};
  Finish();
}

void DelayedBuoyAction::Rest() {
  std::exchange(currentDelay, {})->InterruptReset(false);
  if (!buoy) return;
  if (buoyAction == BuoyActionType::Cleanup) buoy->Cleanup();
  if (buoyAction == BuoyActionType::DisplayTotalValue) buoy->DisplayValue();
}

// Several

std::vector<Ref<BuoyBonusBuoy>> DelayedAllBuoyAction::Chosen() const {
  std::vector<Ref<BuoyBonusBuoy>> chosen;
  if (!pickController) return chosen;
  std::ranges::copy_if(pickController->Buoys(), std::back_inserter(chosen), [this](const Ref<BuoyBonusBuoy>& buoy) {
    // For Unselected the right side is false, so the buoys whose Picked() is false are taken.
    return buoy &&
           (buoySelection == BuoySelection::All || buoy->Picked() == (buoySelection == BuoySelection::Selected));
  });
  return chosen;
}

// Only what takes its time has a beginning.
void DelayedAllBuoyAction::Begin(BuoyBonusBuoy& buoy, const DelayCallback& finished) {
  if (buoyAction == BuoyActionType::Rollup) return buoy.RollupDelay->PerformDelayAction(finished);
  const float duration =
      buoyAction == BuoyActionType::PlayPullDown ? buoy.PlayAnimation(BuoyAnimationClipType::PullDown, false) : 0;
  if (!finished) return;
  // Actions without a length, and a pull-down without a clip, report at once instead of starting a
  // routine.
  if (duration <= 0) return finished(*this);
  StartRoutine(Wait(duration, finished));
}

// The callback is taken by value, because the routine goes on after Begin() and its reference are
// gone.
Routine DelayedAllBuoyAction::Wait(float seconds, DelayCallback finished) {
  co_await Seconds(seconds);
  finished(*this);
}

void DelayedAllBuoyAction::End(BuoyBonusBuoy& buoy) {
  switch (buoyAction) {
    case BuoyActionType::Rollup:
      return buoy.RollupDelay->InterruptReset(false);
    case BuoyActionType::DisplayTotalValue:
      return buoy.DisplayValue();
    case BuoyActionType::PlayPullDown:
      buoy.PlayAnimation(BuoyAnimationClipType::PullDown, true);
      break;
    case BuoyActionType::PlayDim:
      // Begin() plays nothing for this action, so the clip starts here. Unlike the pull-down, it
      // plays on in spite of the snap.
      buoy.PlayAnimation(BuoyAnimationClipType::Dim, true);
      break;
    case BuoyActionType::PlaySilhouette:
      buoy.PlayAnimation(BuoyAnimationClipType::Silhouette, true);
      break;
    case BuoyActionType::Cleanup:
      return buoy.Cleanup();
  }
}

void DelayedAllBuoyAction::Rest() {
  // The waits are stopped first, so that none of them reports a finished buoy after the step has
  // come to rest.
  StopRoutines();
  DelayedForEach::Rest();
}

}  // namespace Games::SkelliMore
