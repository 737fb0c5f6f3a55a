/*
 * Takes the first reel that still spins and asks each pattern whether that reel may bring a win
 * that is near enough. The answer comes from the logic of the reel that has just landed, so the
 * patterns must know of that landing first.
 */
#include "AnticipateNextReelBase.h"

namespace Games::Shared {

void AnticipateNextReelBase::Describe(Fields& fields) {
  fields(NAMED(reelContainer, anticipateXHitsAway, performOnAllReelsSlammed));
  fields("applicablePatternObjects", applicablePatterns);
}

int AnticipateNextReelBase::NextReel() const {
  for (int reel = 0; reel < reelContainer->ReelCount(); ++reel) {
    if (reelContainer->Reel(reel)->IsSpinning()) return reel;
  }
  return -1;
}

// A reel beyond the end of the list gets a default step, so the list may be shorter than the
// number of reels.
DelayObject AnticipateNextReelBase::StepOf(int reel, const std::vector<DelayObject>& delayPerReel) {
  return reel < static_cast<int>(delayPerReel.size()) ? delayPerReel[reel] : DelayObject();
}

bool AnticipateNextReelBase::Perform(int stoppedReel, bool allReelsSlammed, bool) {
  const int nextReel = NextReel();
  if (nextReel < 0 || (allReelsSlammed && !performOnAllReelsSlammed)) return false;
  bool performed = false;
  for (const auto& pattern : applicablePatterns) {
    if (!pattern) continue;
    const IAnticipationPatternLogic& logic = (*pattern)[stoppedReel];
    // Both checks are needed, since a line pattern without hits also reports 0 hits away.
    if (logic.HitsAwayFromWin() > anticipateXHitsAway || !logic.CanContribute(nextReel)) continue;
    performed = true;
    PerformNextReelAnticipation(nextReel, pattern);
    if (!PerformPerPattern()) break;
  }
  return performed;
}

}  // namespace Games::Shared
