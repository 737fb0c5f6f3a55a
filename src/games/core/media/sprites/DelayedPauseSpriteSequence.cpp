#include "DelayedPauseSpriteSequence.h"

namespace Games::Shared {

static const Registered<DelayedPauseSpriteSequence> registeredDelayedPauseSpriteSequence;

void DelayedPauseSpriteSequence::Describe(Fields& fields) { fields(NAMED(spriteSequencePlayer)); }

void DelayedPauseSpriteSequence::Perform() {
  for (const auto& player : spriteSequencePlayer) {
    if (player && player->currentSequence) player->HoldFrame(player->currentFrame);
  }
  Finish();
}

void DelayedPauseSpriteSequence::Cleanup() {
  for (const auto& player : spriteSequencePlayer) {
    if (player) player->Play();
  }
}

}  // namespace Games::Shared
