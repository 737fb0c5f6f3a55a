/*
 * Drives the bucket dance as a chain of delays, each of whose completions chooses the next.
 * TossContents either tosses now or notes the wish in shouldTossContents, which the running
 * movement looks at when it ends. TossAnimationStart tells waiting steps that a toss is visible,
 * and the two BucketDown events tell that she has put the bucket down and given up control. Slam
 * and Cleanup break into the chain at any point.
 */
#include "TulisseBucketController.h"

namespace Games::Shared {

static const Registered<TulisseBucketController> registeredTulisseBucketController;
static const Registered<DelayedTossBucketContents> registeredDelayedTossBucketContents;
static const Registered<DelayedSlamTulisseToss> registeredDelayedSlamTulisseToss;
static const Registered<DelayedBucketHasControl> registeredDelayedBucketHasControl;
static const Registered<DelayedCleanupTulisseBucket> registeredDelayedCleanupTulisseBucket;

void TulisseBucketController::Describe(Fields& fields) {
  fields(NAMED(bendDownDelay, pickBucketDelay, tossKeepBucketDelay, tossSwitchBucketDelay, tossPutBucketDownDelay,
               tossSneakOffDelay, danceBucketDelay));
}

void TulisseBucketController::PerformDelay(const DelayObject& delay, const DelayCallback& finished) {
  // Stored before the start: a delay that takes no time may already begin the next one inside the
  // call, and that newer one must remain in currentDelay.
  currentDelay = delay;
  delay->PerformDelayAction(finished);
}

void TulisseBucketController::RelinquishControl() {
  hasControl = false;
  currentDelay = {};
}

void TulisseBucketController::TossContents() {
  hasControl = true;
  if (std::exchange(idlingWithBucket, false)) {
    shouldTossContents = true;  // when she has danced her turn to its end
    return;
  }
  if (!hasBucket) {
    // OnPickBucketComplete sees this wish and calls TossContents again, now with the bucket in
    // hand.
    shouldTossContents = true;
    return PerformDelay(bendDownDelay, {this, &TulisseBucketController::OnBendDownComplete});
  }
  if (isTossing) {
    shouldTossContents = true;  // when she is done with the last thing: without a pile, the next one comes early
    return;
  }
  shouldTossContents = false;
  // Set before the event, so a listener that asks for the next toss at once is queued and doesn't
  // start a second one.
  isTossing = true;
  TossAnimationStart();
  if (LastToss() || SubBonusTriggered()) {
    const bool goesFishing = Brings(CurrentPick(), BucketSubBonus::GoneFishing);
    return PerformDelay(goesFishing ? tossSneakOffDelay : tossPutBucketDownDelay,
                        {this, &TulisseBucketController::OnTossPutBucketDownComplete});
  }
  // With picks from holders 2, 2 and 4, the first toss keeps the bucket, the second switches, and
  // the third, being the last, has gone to the branch above.
  PerformDelay(NextBucketIndex() == CurrentBucketIndex() ? tossKeepBucketDelay : tossSwitchBucketDelay,
               {this, &TulisseBucketController::OnTossKeepComplete});
}

void TulisseBucketController::OnBendDownComplete(IDelayElement&) {
  PerformDelay(pickBucketDelay, {this, &TulisseBucketController::OnPickBucketComplete});
}

void TulisseBucketController::OnPickBucketComplete(IDelayElement&) {
  hasBucket = true;
  shouldTossContents ? TossContents() : IdleWithBucket();
}

void TulisseBucketController::IdleWithBucket() {
  idlingWithBucket = true;
  PerformDelay(danceBucketDelay, {this, &TulisseBucketController::OnIdleInterationComplete});
}

void TulisseBucketController::OnIdleInterationComplete(IDelayElement&) {
  if (idlingWithBucket) {
    StartRoutine(DanceOn());
  } else if (shouldTossContents) {
    TossContents();
  }
}

// Dancing may take no time.
Routine TulisseBucketController::DanceOn() {
  // Without this frame, a dance of no length would call itself again without end. A toss asked for
  // meanwhile has cleared idlingWithBucket and is done below.
  co_await NextFrame();
  idlingWithBucket ? IdleWithBucket() : TossContents();
}

void TulisseBucketController::OnTossKeepComplete(IDelayElement&) {
  // Must be cleared first, or TossContents would only queue the toss again.
  isTossing = false;
  shouldTossContents ? TossContents() : IdleWithBucket();
}

void TulisseBucketController::OnTossPutBucketDownComplete(IDelayElement&) {
  hasBucket = isTossing = false;
  if (shouldTossContents) return TossContents();
  if (SubBonusTriggered() || LastToss()) return PutDown();
  // Reached when the picks have moved on during the movement, so that the current one is neither a
  // sub-bonus nor the last.
  PerformDelay(pickBucketDelay, {this, &TulisseBucketController::OnPickBucketComplete});
}

void TulisseBucketController::PutDown() {
  // Control goes before the event, so a listener that gives it back isn't overruled. A last pick
  // with a sub-bonus raises only the sub-bonus event.
  RelinquishControl();
  SubBonusTriggered() ? BucketDownSubBonus() : BucketDownLastToss();
}

// Whoever waits for the toss has seen it.
void TulisseBucketController::Slam() {
  if (!hasControl) return;
  // Read before Cleanup clears it. The event at the end releases a step that still waits for its
  // toss.
  const bool isAwaited = shouldTossContents;
  Cleanup();
  if (Brings(CurrentPick(), BucketSubBonus::PlayAgain) && !isAwaited) {
    shouldTossContents = hasBucket = true;
  } else if (SubBonusTriggered() || LastToss()) {
    PutDown();
  } else {
    hasBucket = true;
    IdleWithBucket();
  }
  if (isAwaited) TossAnimationStart();
}

void TulisseBucketController::Cleanup() {
  StopRoutines();
  shouldTossContents = hasBucket = idlingWithBucket = isTossing = false;
  // Stopping the routines above keeps a pending DanceOn from starting another round. hasControl is
  // left as it is.
  std::exchange(currentDelay, {})->InterruptReset(false);
}

void TulisseBucketController::OnDisabled() { shouldTossContents = hasBucket = idlingWithBucket = isTossing = false; }

void DelayedTossBucketContents::Perform() {
  if (!tulisseBucketController) return Finish();
  // Subscribed before the call, because with the bucket in hand the event is raised inside
  // TossContents.
  tulisseBucketController->TossAnimationStart.AddUnique(this, &DelayedTossBucketContents::Tossed);
  tulisseBucketController->TossContents();
}

void DelayedTossBucketContents::Rest() {
  if (tulisseBucketController) {
    tulisseBucketController->TossAnimationStart.Remove(this, &DelayedTossBucketContents::Tossed);
  }
}

}  // namespace Games::Shared
