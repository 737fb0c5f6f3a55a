/*
 * When a reel stops without a smart animation of its own, this sends the symbols that are still
 * moving back to rest. PerformSmarts lets the base class go first and does its own work only when
 * that returns false.
 */
#include "YorrinDellSmartAnimationPresentation.h"

namespace Games::YorrinDl_5R {

static const Registered<YorrinDellSmartAnimationPresentation> registeredYorrinDellSmartAnimationPresentation;

void YorrinDellSmartAnimationPresentation::Describe(Fields& fields) {
  SmartAnimationPresentation::Describe(fields);
  fields(NAMED(smartResetClip));
}

bool YorrinDellSmartAnimationPresentation::PerformSmarts(const Ref<IAnticipationPattern>& anticipationPattern,
                                                         int stoppedReel) {
  if (SmartAnimationPresentation::PerformSmarts(anticipationPattern, stoppedReel)) return true;
  // Reels count from 0: a stop on reel 1 leaves the animations running, one on reel 2 ends them.
  if (std::ranges::count(ineligibleReels, stoppedReel) > 0) return false;
  const auto playing = playingAnimations;
  Cleanup();
  for (const SymbolPlayInfo& each : playing) {
    if (!each.AnimatedSymbol || !smartResetClip) continue;
    for (ClipPlayer* const animation : each.AnimatedSymbol->Owner().AllBelow<ClipPlayer>(true)) {
      if (!animation->Find(smartResetClip->name)) continue;
      animation->Play(smartResetClip->name);
      break;
    }
  }
  Cleanup();
  return false;
}

}  // namespace Games::YorrinDl_5R
