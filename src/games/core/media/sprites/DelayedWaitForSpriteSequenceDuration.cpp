#include "DelayedWaitForSpriteSequenceDuration.h"

namespace Games::Shared {

static const Registered<DelayedWaitForSpriteSequenceDuration> registeredDelayedWaitForSpriteSequenceDuration;

void DelayedWaitForSpriteSequenceDuration::Describe(Fields& fields) { fields(NAMED(spriteSequence)); }

void DelayedWaitForSpriteSequenceDuration::OnStarted() {
  if (spriteSequence) sequenceWait = spriteSequence->Duration();
}

Routine DelayedWaitForSpriteSequenceDuration::DelayForTime() { co_await Seconds(sequenceWait); }

}  // namespace Games::Shared
