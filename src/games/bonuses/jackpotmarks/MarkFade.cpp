/*
 * Fades marks on a range of reels and waits for the longest fade.
 */
#include "MarkFade.h"

namespace Games::Shared {

void MarkFade::Describe(Fields& fields) {
  fields(NAMED(useIndicatedReels, startingReel, endingReel, playType, kingStackController));
}

std::vector<int> MarkFade::Reels() const {
  const KingStackInfo stack = kingStackController ? kingStackController->GetKingStackInfo() : KingStackInfo();
  if (!useIndicatedReels && !stack.Exists()) return {};
  std::vector<int> reels;
  const int last = useIndicatedReels ? endingReel : stack.stackLastReel;
  // Both ends count: 1 to 3 gives three reels, and 3 to 1 gives none.
  for (int reel = useIndicatedReels ? startingReel : stack.stackFirstReel; reel <= last; ++reel) reels.push_back(reel);
  return reels;
}

Routine MarkFade::DelayForTime() {
  float seconds = 0;
  // Lengths of 0.5, -1 and 0.8 make a wait of 0.8.
  for (const int reel : Reels()) seconds = std::max(seconds, Fade(reel));
  if (seconds > 0) co_await Seconds(seconds);
}

}  // namespace Games::Shared
