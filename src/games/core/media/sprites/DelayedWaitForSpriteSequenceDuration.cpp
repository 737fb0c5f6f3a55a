#include "DelayedWaitForSpriteSequenceDuration.h"

namespace Games::Shared {

static const Registered<DelayedWaitForSpriteSequenceDuration> registeredDelayedWaitForSpriteSequenceDuration;

void DelayedWaitForSpriteSequenceDuration::Describe(Fields& fields) { fields(NAMED(spriteSequence)); }

void DelayedWaitForSpriteSequenceDuration::OnStarted() {
  if (spriteSequence) sequenceWait = spriteSequence->Duration();
}

void DelayedWaitForSpriteSequenceDuration::Perform() { StartRoutine(WaitForSequence()); }

Routine DelayedWaitForSpriteSequenceDuration::WaitForSequence() {
  co_await Seconds(sequenceWait);
  Finish();
}

void DelayedWaitForSpriteSequenceDuration::Rest() { StopRoutines(); }

}  // namespace Games::Shared
