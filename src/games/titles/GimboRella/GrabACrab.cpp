/*
 * Plays a chain of delays that opens the picked crab and then the others in index order, and fills
 * labels with shuffled multipliers. The callback of one delay starts the next, and the current one
 * is kept in playing so that Rest can interrupt it.
 */
#include "GrabACrab.h"

namespace Games::GimboRella {

static const Registered<DelayedGrabACrabAward> registeredDelayedGrabACrabAward;
static const Registered<DelayedShowRandomCrabAmounts> registeredDelayedShowRandomCrabAmounts;

void DelayedGrabACrabAward::Perform() {
  nextToReveal = 0;
  const bool isThere = pickedIndex >= 0 && pickedIndex < std::ssize(pickRevealDelays);
  playing = isThere ? pickRevealDelays[pickedIndex] : DelayObject();
  // A copy is called, since the callback may put another delay into playing.
  DelayObject(playing)->PerformDelayAction({this, &DelayedGrabACrabAward::PickRevealed});
}

void DelayedGrabACrabAward::PickRevealed(IDelayElement& step) {
  onDimRevealDelay->PerformDelayAction({});
  RevealNext(step);
}

void DelayedGrabACrabAward::RevealNext(IDelayElement&) {
  // Steps over the picked crab: with three delays and pick 1 the calls play 0, then 2, then
  // waitAfterDimReveal.
  if (nextToReveal == pickedIndex) ++nextToReveal;
  const bool isLast = nextToReveal >= std::ssize(dimRevealDelays);
  playing = isLast ? waitAfterDimReveal : dimRevealDelays[nextToReveal++];
  DelayObject(playing)->PerformDelayAction(
      {this, isLast ? &DelayedGrabACrabAward::Waited : &DelayedGrabACrabAward::RevealNext});
}

void DelayedGrabACrabAward::Rest() { std::exchange(playing, {})->InterruptReset(false); }

void DelayedShowRandomCrabAmounts::Rest() {
  // Shuffled in place, so no entry is used for two labels; a number of zero or less leaves its
  // label as it was.
  Random::Shared().Shuffle(availableMultipliers);
  for (size_t i = 0; i < std::min(crabTextAreas.size(), availableMultipliers.size()); ++i) {
    if (!crabTextAreas[i] || availableMultipliers[i] <= 0) continue;
    crabTextAreas[i]->text = Format(displayFormat.empty() ? "{0}" : displayFormat, availableMultipliers[i]);
  }
}

}  // namespace Games::GimboRella
