#include "DelayedWaitForSpriteSequenceDuration.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<DelayedWaitForSpriteSequenceDuration> registeredDelayedWaitForSpriteSequenceDuration;

void DelayedWaitForSpriteSequenceDuration::Describe(Fields& fields) { fields(NAMED(spriteSequence)); }

void DelayedWaitForSpriteSequenceDuration::OnStarted() {
  if (spriteSequence) sequenceWait = spriteSequence->Duration();
}

void DelayedWaitForSpriteSequenceDuration::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  StartRoutine(WaitForSequence());
}

Routine DelayedWaitForSpriteSequenceDuration::WaitForSequence() {
  co_await Seconds(sequenceWait);
  InterruptReset(true);
}

void DelayedWaitForSpriteSequenceDuration::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

}  // namespace Games::Shared
