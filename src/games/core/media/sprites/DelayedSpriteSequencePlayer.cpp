#include "DelayedSpriteSequencePlayer.h"

namespace Games::Shared {

static const Registered<DelayedSpriteSequencePlayer> registeredDelayedSpriteSequencePlayer;

void DelayedSpriteSequencePlayer::Describe(Fields& fields) {
  DelayedAnimationBase::Describe(fields);
  fields(NAMED(spritePlayer, spriteSequence));
}

bool DelayedSpriteSequencePlayer::EnsureAnimationPresent() {
  if (!spritePlayer || !spriteSequence) return false;
  const auto& sequences = spritePlayer->spriteSequences;
  return std::find(sequences.begin(), sequences.end(), spriteSequence) != sequences.end();
}

void DelayedSpriteSequencePlayer::PlayLastFrame() {
  spritePlayer->HoldFrame(spriteSequence, spriteSequence->endOnFirstFrame ? 0 : spriteSequence->Count() - 1);
}

}  // namespace Games::Shared
