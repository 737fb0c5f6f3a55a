/*
 * Lets the wild over a cell play the greeting in place of the bonus symbol beneath it. Wilds that
 * have turned gather in smartsBeingPlayed until PlayBonusFail turns them back, which an ordinary
 * Cleanup does too.
 */
#include "DovelSmartAnimationPresentation.h"

namespace Games::SphrDvl_5R {

static const Registered<DovelSmartAnimationPresentation> registeredDovelSmartAnimationPresentation;

void DovelSmartAnimationPresentation::Describe(Fields& fields) {
  SmartAnimationPresentation::Describe(fields);
  fields(NAMED(cdController));
}

bool DovelSmartAnimationPresentation::Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) {
  const bool performed = SmartAnimationPresentation::Perform(stoppedReel, allReelsSlammed, lastReel);
  if (!std::exchange(passes, true)) ConditionChangedEvent(true);
  return performed;
}

void DovelSmartAnimationPresentation::InterruptReset(bool callDelayFinished) {
  // Once forgotten here, these wilds are not turned back by a later PlayBonusFail either.
  if (!callDelayFinished) smartsBeingPlayed.clear();
  // Set before the base call, so that a Cleanup made during it already leaves the wilds alone. It
  // holds for one Cleanup.
  wildsStay = true;
  SmartAnimationPresentation::InterruptReset(callDelayFinished);
}

void DovelSmartAnimationPresentation::Cleanup() {
  if (std::exchange(wildsStay, false)) return SmartAnimationPresentation::Cleanup();
  PlayBonusFail();
}

bool DovelSmartAnimationPresentation::AnimateAt(int reel, int row, Symbol& symbol,
                                                const Ref<IAnticipationPattern>& pattern) {
  const auto wild = cdController ? cdController->GetActiveWild({reel, row}) : nullptr;
  if (!wild) return Animate(symbol, pattern);
  // Listed once even if greeted again, so that its way back starts only once.
  if (std::ranges::count(smartsBeingPlayed, wild) == 0) smartsBeingPlayed.push_back(wild);
  return AnimateAs("BW", *wild, pattern);
}

float DovelSmartAnimationPresentation::PlayBonusFail() {
  SmartAnimationPresentation::Cleanup();
  float seconds = -1;
  for (const auto& wild : std::exchange(smartsBeingPlayed, {})) {
    const float length = wild->PlayNonIdleAnimation("CW_B1_Flip_Outro");
    seconds = std::max(seconds, length);
  }
  return seconds;
}

}  // namespace Games::SphrDvl_5R
