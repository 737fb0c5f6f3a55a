#include "DelayedPauseSpriteSequence.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<DelayedPauseSpriteSequence> registeredDelayedPauseSpriteSequence;

void DelayedPauseSpriteSequence::Describe(Fields& fields) { fields(NAMED(spriteSequencePlayer)); }

void DelayedPauseSpriteSequence::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  for (const auto& player : spriteSequencePlayer) {
    if (player && player->currentSequence) player->HoldFrame(player->currentFrame);
  }
  InterruptReset(true);
}

void DelayedPauseSpriteSequence::InterruptReset(bool callDelayFinished) {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

void DelayedPauseSpriteSequence::Cleanup() {
  for (const auto& player : spriteSequencePlayer) {
    if (player) player->Play();
  }
}

}  // namespace Games::Shared
