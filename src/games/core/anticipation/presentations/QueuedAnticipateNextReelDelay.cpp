/*
 * Plays steps for one anticipated reel at a time and keeps at most one more waiting. When the
 * active reel lands, its spinning step gives way to the stopped step, whose end starts the waiting
 * reel or reports to a flow that waits. A slam ends the active reel with its cleanup step instead.
 * activeReel and queuedReel carry this state between the reel events and the callbacks of the
 * steps.
 */
#include "QueuedAnticipateNextReelDelay.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<QueuedAnticipateNextReelDelay> registeredQueuedAnticipateNextReelDelay;

void QueuedAnticipateNextReelDelay::Describe(Fields& fields) {
  AnticipateNextReelBase::Describe(fields);
  fields(NAMED(anticipationDelays, stoppedDelays, cleanupDelays));
}

void QueuedAnticipateNextReelDelay::OnStarted() {
  reelContainer->ReelStopped.Add(this, &QueuedAnticipateNextReelDelay::OnReelStopped);
  reelContainer->Slammed.Add(this, &QueuedAnticipateNextReelDelay::OnReelSlammed);
}

void QueuedAnticipateNextReelDelay::PerformNextReelAnticipation(int reelToAnticipate,
                                                                const Ref<IAnticipationPattern>&) {
  // Without a step for now it may have one for when it has landed.
  if (reelToAnticipate >= static_cast<int>(anticipationDelays.size())) return;
  if (activeReel.ReelIndex < 0) {
    Activate(reelToAnticipate);
  } else if (activeReel.ReelIndex != reelToAnticipate) {
    // Only the latest request is kept: with reel 2 active, requests for 3 and then 4 leave 4
    // waiting.
    queuedReel = reelToAnticipate;
  }
}

void QueuedAnticipateNextReelDelay::Activate(int reel) {
  queuedReel = -1;
  IDelayElement& delay = *anticipationDelays[reel];
  // Set before the step starts, so that a step which ends at once clears the entry that belongs to
  // it.
  activeReel = {reel, &delay};
  delay.PerformDelayAction({this, &QueuedAnticipateNextReelDelay::OnActiveAnticipationComplete});
}

void QueuedAnticipateNextReelDelay::OnReelStopped(int reelIndex) {
  if (queuedReel == reelIndex) queuedReel = -1;
  if (activeReel.ReelIndex != reelIndex) return;
  // ActiveDelay is null once the spinning step has ended by itself, so only one still running is
  // interrupted.
  if (activeReel.ActiveDelay) activeReel.ActiveDelay->InterruptReset(false);
  IDelayElement& delay = *StepOf(reelIndex, stoppedDelays);
  activeReel.ActiveDelay = &delay;
  delay.PerformDelayAction({this, &QueuedAnticipateNextReelDelay::OnStoppedDelayComplete});
}

void QueuedAnticipateNextReelDelay::OnStoppedDelayComplete(IDelayElement&) {
  // Emptied first, because InterruptReset goes through Cleanup and would otherwise play the
  // cleanup step for a reel that has ended normally.
  activeReel = {};
  if (queuedReel >= 0) {
    Activate(queuedReel);
  } else if (waitingQueueComplete) {
    InterruptReset(true);
  }
}

void QueuedAnticipateNextReelDelay::OnReelSlammed(int reelIndex) {
  if (reelIndex == -1 || reelIndex == queuedReel) queuedReel = -1;
  if (reelIndex == -1 || reelIndex == activeReel.ReelIndex) CleanupActiveReel();
  if (waitingQueueComplete && activeReel.ReelIndex < 0) InterruptReset(true);
}

void QueuedAnticipateNextReelDelay::CleanupActiveReel() {
  // Taken out before any step is called, so that a call back into this object finds no active reel
  // and cannot end it twice.
  const AnticipatingReel ending = std::exchange(activeReel, {});
  if (ending.ReelIndex < 0) return;
  if (ending.ActiveDelay) ending.ActiveDelay->InterruptReset(false);
  StepOf(ending.ReelIndex, cleanupDelays)->PerformDelayAction({});
}

void QueuedAnticipateNextReelDelay::Cleanup() {
  queuedReel = -1;
  CleanupActiveReel();
}

void QueuedAnticipateNextReelDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  waitingQueueComplete = activeReel.ReelIndex >= 0;
  if (!waitingQueueComplete) InterruptReset(true);
}

void QueuedAnticipateNextReelDelay::InterruptReset(bool callDelayFinished) {
  Cleanup();
  waitingQueueComplete = false;
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

}  // namespace Games::Shared
