/*
 * Turns a board through its BannerObjects on a timer and shows the object that fits the current
 * free games multiplier. Update does the turning, while events from the reels, the forwarder and
 * the condition set the flags and values that it reads. SnapToBanner halts the turning until the
 * reels start again.
 */
#include "FreeGamesBanner.h"

namespace Games::SorelLinne {

static const Registered<FreeGamesBannerController> registeredFreeGamesBannerController;
static const Registered<DelayedSnapMessageBanner> registeredDelayedSnapMessageBanner;

void FreeGamesBannerController::Describe(Fields& fields) {
  fields(NAMED(freeGamesForwarder, reelContainer, bannerShowDuration, maxBannerShowDuration, ListOfBannerMultipliers,
               BannerObjects, cycleConditional, freeGamesMultiplierPathName));
}

void FreeGamesBannerController::OnEnabled() {
  // What is added here is removed in OnDisabled, so a new handler belongs in both.
  if (freeGamesForwarder) {
    freeGamesForwarder->onDataReceived.Add(this, &FreeGamesBannerController::FreeGamesMultiplierForwarded);
  }
  if (reelContainer) {
    reelContainer->AllReelsStarted.Add(this, &FreeGamesBannerController::FreeGamesReelsSpin);
    reelContainer->AllReelsStopped.Add(this, &FreeGamesBannerController::FreeGamesReelsStop);
  }
  if (cycleConditional) {
    cycleConditional->ConditionChangedEvent.Add(this, &FreeGamesBannerController::OnConditionChanged);
  }
  currentBannerIndex = 0;
  EnableBannerObject(0);
}

void FreeGamesBannerController::OnDisabled() {
  if (freeGamesForwarder) {
    freeGamesForwarder->onDataReceived.Remove(this, &FreeGamesBannerController::FreeGamesMultiplierForwarded);
  }
  if (reelContainer) {
    reelContainer->AllReelsStarted.Remove(this, &FreeGamesBannerController::FreeGamesReelsSpin);
    reelContainer->AllReelsStopped.Remove(this, &FreeGamesBannerController::FreeGamesReelsStop);
  }
  if (cycleConditional) {
    cycleConditional->ConditionChangedEvent.Remove(this, &FreeGamesBannerController::OnConditionChanged);
  }
}

void FreeGamesBannerController::EnableBannerObject(int index) {
  for (size_t i = 0; i < BannerObjects.size(); ++i) {
    // An index outside the list hides all sides, while empty entries keep their place in the
    // count.
    if (BannerObjects[i]) BannerObjects[i]->SetActive(static_cast<int>(i) == index);
  }
}

void FreeGamesBannerController::SnapToBanner(int index) {
  if (index < 0 || index >= static_cast<int>(BannerObjects.size())) return;
  // currentBannerIndex is left alone: with three sides, on side 1 and snapped to 2, the first turn
  // after the next spin goes to (1 + 1) % 3 = 2.
  stopped = true;
  EnableBannerObject(index);
}

void FreeGamesBannerController::FreeGamesMultiplierForwarded(const ForwarderData& data) {
  freeGamesMultiplier = data.FetchData<int>(freeGamesMultiplierPathName).value_or(freeGamesMultiplier);
  for (const BannerMultiplier& each : ListOfBannerMultipliers) {
    if (each.multiplierObject) each.multiplierObject->SetActive(each.multiplier == freeGamesMultiplier);
  }
}

// As a step it takes over what was said before it came into sight.
void FreeGamesBannerController::Perform() {
  if (freeGamesForwarder) FreeGamesMultiplierForwarded(freeGamesForwarder->LastData());
  Finish();
}

void FreeGamesBannerController::FreeGamesReelsSpin() {
  paused = true;
  stopped = false;
}

void FreeGamesBannerController::OnConditionChanged(bool passes) {
  // Snapping also sets stopped, so when the condition passes again the board still waits for the
  // next spin.
  if (!passes) SnapToBanner(0);
}

void FreeGamesBannerController::Update() {
  const auto sides = static_cast<int>(BannerObjects.size());
  // The timer stands still, and keeps its value, while the board may not turn.
  if (stopped || !cycleConditional.Passes() || freeGamesMultiplier <= 0 || sides < 2) return;
  elapsedTime += Clock::FrameTime();
  // With limits of 5 and 20 seconds, a side that has been up for 12 stays while the reels turn,
  // and gives way in the first frame that counts after they stop.
  if (paused ? elapsedTime <= maxBannerShowDuration : elapsedTime < bannerShowDuration) return;
  elapsedTime = 0;
  currentBannerIndex = (currentBannerIndex + 1) % sides;
  EnableBannerObject(currentBannerIndex);
}

void DelayedSnapMessageBanner::Perform() {
  if (bannerController) bannerController->SnapToBanner(bannerIndex);
  Finish();
}

}  // namespace Games::SorelLinne
