/*
 * Leads a spin through the reels that wait for a pick. The bounce of the reel before a waiting
 * one, or the stop of a picked one right before it, leads to LetPick, which holds the container
 * from there on and sets up the pick reels. When their outro is over, PickAReelFinished frees the
 * reels up to the next waiting one and slams the picked one. ReelStopped knows that one by
 * pickedReel, and either begins the next pick or brings the messages back.
 */
#include "PickAReelController.h"

#include "PickAReelReelController.h"

namespace Games::Shared {

static const Registered<PickAReelMessageCycleManager> registeredPickAReelMessageCycleManager;
static const Registered<PickAReelController> registeredPickAReelController;

// As the rules do.
void PickAReelMessageCycleManager::HideMessageCycle() {
  OnGameRulesOpened();
  EnableNonIdleMonitor(false);
  ResetNonIdleTime();
}

void PickAReelMessageCycleManager::ShowMessageCycle() {
  OnGameRulesClosed();
  EnableNonIdleMonitor(true);
}

void PickAReelController::Describe(Fields& fields) {
  fields(NAMED(reelContainer, pickAReelDataForwarder, isFreeGames, messageCycleManager));
}

void PickAReelController::OnStarted() {
  reelContainer->ReelBounced.Add(this, &PickAReelController::ReelBounced);
  reelContainer->ReelStopped.Add(this, &PickAReelController::ReelStopped);
}

bool PickAReelController::IsPickAReelActive() const {
  const auto picks = PickAReelReelController::Instance();
  return picks && picks->GetPickAReelActive();
}

// Behind a picked one the next pick begins when that has made room.
void PickAReelController::ReelBounced(int reelIndex) {
  const int next = reelIndex + 1;
  // With powerHitReelToPerformPickAReel at 3, the bounce of reel 1 gives 2 and is passed over,
  // while that of reel 2 gives 3 and begins a pick. At -1 the limit shuts nothing out.
  const bool isDue = pickAReelDataForwarder->Info()->Contains(next) && next >= powerHitReelToPerformPickAReel;
  // A picked reel bounces too, but ReelStopped takes care of the one behind it; without this check
  // LetPick would run twice for that one.
  if (!isDue || reelIndex == pickedReel || !PickAReelReelController::Instance()) return;
  powerHitReelToPerformPickAReel = -1;
  if (messageCycleManager) messageCycleManager->HideMessageCycle();
  LetPick(next);
}

void PickAReelController::LetPick(int reelIndex) {
  const auto picks = PickAReelReelController::Instance();
  reelContainer->HoldFrom(reelIndex);
  picks->PickAReelFinished.AddUnique(this, &PickAReelController::PickAReelFinished);
  picks->SetUpReels(isFreeGames, reelIndex, pickAReelDataForwarder->Info());
}

void PickAReelController::PickAReelFinished(int reelIndex) {
  PickAReelReelController::Instance()->PickAReelFinished.Remove(this, &PickAReelController::PickAReelFinished);
  Reel& reel = *reelContainer->reels.at(static_cast<size_t>(reelIndex));
  pickedReel = reelIndex;
  reel.TrackSpinTime(true, false);
  // With reels 2 and 4 waiting, the pick for 2 frees 2 and 3 and holds from 4; after 4, Next gives
  // -1 and nothing is held. This comes before SlamSpin because the picked reel is itself held
  // until now.
  reelContainer->HoldFrom(pickAReelDataForwarder->Info()->Next(reelIndex + 1));
  if (reelIndex + 1 < reelContainer->ReelCount()) {
    reelContainer->reels[static_cast<size_t>(reelIndex) + 1]->AdjustSpinDurationForSplice();
  }
  reel.SlamSpin(true, true, false);
}

void PickAReelController::ReelStopped(int reelIndex) {
  if (reelIndex != pickedReel) return;
  pickedReel = -1;
  PickAReelReelController::Instance()->StartPickAReelCleanupDelay();
  if (pickAReelDataForwarder->Info()->Contains(reelIndex + 1)) return LetPick(reelIndex + 1);
  if (messageCycleManager) messageCycleManager->ShowMessageCycle();
}

}  // namespace Games::Shared
