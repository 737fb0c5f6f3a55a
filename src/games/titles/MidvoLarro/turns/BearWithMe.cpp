#include "BearWithMe.h"

#include "games/core/reels/ReelContainer.h"

namespace Games::MidvoLarro {

using namespace Shared;

static const Registered<BearWithMe> registeredBearWithMe;

void BearWithMe::Describe(Fields& fields) { fields(NAMED(reelController, words, push, firstReel, pushTime, turnTime)); }

// Reels that have started would never land where not each of them has a stop.
void BearWithMe::ForwardData(const INetworkData& landings) {
  nextStops.clear();
  const int reels = reelController ? reelController->ReelContainer()->ReelCount() : 0;
  for (const INetworkData& each : landings.ChildData()) {
    const std::vector<int> stops = each.GetIntArrayData();
    if (static_cast<int>(stops.size()) == reels) nextStops.push_back(stops);
  }
}

void BearWithMe::Perform() {
  if (nextStops.empty() || !reelController) return Finish();
  isTurning = true;
  TimedStep::Perform();
}

Routine BearWithMe::DelayForTime() {
  for (size_t turn = 0; turn < nextStops.size(); ++turn) {
    if (words) {
      words->SetSequentialMessageIndex(static_cast<std::int64_t>(turn));
      words->PerformDelayAction({});
    }
    push->PerformDelayAction({});
    co_await Seconds(pushTime);
    Turn(nextStops[turn]);
    co_await Until([&] { return !reelController->IsSpinning(); });
  }
}

void BearWithMe::Turn(const std::vector<int>& stops) {
  const Ref<ReelContainerBase> reels = reelController->reelContainer;
  Hold(true);
  reels->PrepareSpin();
  if (const auto first = reels->Reel(firstReel).As<Shared::Reel>()) {
    const float usually = first->SpinDuration();
    first->SetSpinDuration(turnTime);
    reels->Spin();
    first->SetSpinDuration(usually);
  }
  reels->SetReelStops(stops);
}

// The reels before those that turn stay as they are.
void BearWithMe::Hold(bool hold) {
  for (int i = 0; i < firstReel; ++i) {
    if (const auto reel = reelController->ReelContainer()->Reel(i).As<Shared::Reel>()) reel->locked = hold;
  }
}

// A flow that is interrupted before it has come to this step interrupts it, too. The reels may not stay where they have
// landed then: that is not what pays.
void BearWithMe::Rest() {
  TimedStep::Rest();
  if (!reelController || (!std::exchange(isTurning, false) && !reelController->NudgeIsDue())) return;
  // He has said all that pays.
  for (size_t turn = 0; words && turn < nextStops.size(); ++turn) {
    words->SetSequentialMessageIndex(static_cast<std::int64_t>(turn));
    words->ForceDisplayCurrentMessages();
  }
  nextStops.clear();
  push->InterruptReset(false);
  Hold(false);
  reelController->UpdateReelStopsPostNudge();
  reelController->CancelSpin();
}

void BearWithMe::Cleanup() {
  if (words) words->Reset();
}

}  // namespace Games::MidvoLarro
