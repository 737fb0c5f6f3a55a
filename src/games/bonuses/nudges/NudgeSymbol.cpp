/*
 * Plays or cuts short the clip that a symbol has for the slip of its reel, with the work done in
 * the container that the symbol holds.
 */
#include "NudgeSymbol.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<NudgeSymbol> registeredNudgeSymbol{"Assets.Games.Shared.ReelNudge.Control.NudgeSymbol"};

float NudgeSymbolContainer::PlayNudgeAnimation() const {
  return AnimationExtensions::PlayFromStart(animationComponent, nudgeAnimation);
}

void NudgeSymbolContainer::SlamNudge() const {
  // Nothing is sampled unless EnsureClip says yes.
  if (AnimationExtensions::EnsureClip(animationComponent, nudgeAnimation)) {
    AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, nudgeAnimation);
  }
}

void NudgeSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(nudgeSymbol));
}

}  // namespace Games::Shared
