#include "SpinMoments.h"

namespace Games::Shared {

void SpinMoments::Follow(IReelContainer& reels) {
  followed = dynamic_cast<Component*>(&reels);
  reels.FirstReelStarted.Add(this, &SpinMoments::Begin);
  reels.AllReelsStarted.Add(this, &SpinMoments::EndLastSpin);
  reels.Slammed.Add(this, &SpinMoments::ReelLands);
  reels.ReelBounced.Add(this, &SpinMoments::ReelLands);
  reels.ReelStopped.Add(this, &SpinMoments::ReelLands);
}

// The reply to a spin that was refused has never come, so nobody waits for it any more.
void SpinMoments::Begin() {
  lastSpinRemains = true;
  awaitsReply = false;
}

void SpinMoments::EndLastSpin() {
  if (!std::exchange(lastSpinRemains, false)) return;
  awaitsReply = true;
  LastSpinEnds();
  CheckReply();
}

void SpinMoments::TakeReply() {
  if (followed && !followed->Owner().ActiveInScene()) return;
  hasReply = true;
  CheckReply();
}

void SpinMoments::CheckReply() {
  if (!awaitsReply || !hasReply) return;
  awaitsReply = hasReply = false;
  ReplyIsDue();
}

}  // namespace Games::Shared
