#include "NudgeSymbol.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<NudgeSymbol> registeredNudgeSymbol{"Assets.Games.Shared.ReelNudge.Control.NudgeSymbol"};

float NudgeSymbolContainer::PlayNudgeAnimation() const {
  if (!AnimationExtensions::EnsureClip(animationComponent, nudgeAnimation)) return 0;
  animationComponent->Stop();
  animationComponent->Play(nudgeAnimation->name);
  return nudgeAnimation->length;
}

void NudgeSymbolContainer::SlamNudge() const {
  if (AnimationExtensions::EnsureClip(animationComponent, nudgeAnimation)) {
    AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, nudgeAnimation);
  }
}

void NudgeSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(nudgeSymbol));
}

}  // namespace Games::Shared
