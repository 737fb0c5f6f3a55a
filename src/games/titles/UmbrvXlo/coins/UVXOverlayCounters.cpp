/*
 * Adds the coins that have landed to the reels that still turn and compares the sum with what a
 * win needs. Events of the coin controllers and reel containers first bring the numbers up to
 * date, then call the hooks through which one derived counter fades the fires and the other plays
 * sounds. When the first container's reels start, both numbers go back to zero.
 */
#include "UVXOverlayCounters.h"

namespace Games::UmbrvXlo {

static const Registered<UVXOverlayAnimationController> registeredUVXOverlayAnimationController;
static const Registered<UVXOverlaySmartSoundController> registeredUVXOverlaySmartSoundController;

void UVXOverlayCounter::Describe(Fields& fields) {
  fields(NAMED(overlayControllers, reelContainers, numberOfOverlaysRequiredForWin));
}

void UVXOverlayCounter::OnStarted() {
  // Nulls go first: the loops below dereference without a check, and the first container that is
  // left marks the start of a spin.
  std::erase(overlayControllers, nullptr);
  std::erase(reelContainers, nullptr);
  for (const auto& coins : overlayControllers) coins->OnOverlayLanded.Add(this, &UVXOverlayCounter::OnOverlayLanded);
  for (const auto& reels : reelContainers) reels->ReelStopped.Add(this, &UVXOverlayCounter::OnReelStopped);
  if (!reelContainers.empty()) reelContainers[0]->AllReelsStarted.Add(this, &UVXOverlayCounter::OnReelsStarted);
}

void UVXOverlayCounter::CountSpinningReels() {
  numberOfReelsStillSpinning = 0;
  for (const auto& container : reelContainers) {
    numberOfReelsStillSpinning +=
        int(std::ranges::count_if(container->reels, [](const auto& reel) { return reel->IsSpinning(); }));
  }
}

void UVXOverlayCounter::OnReelStopped(int) {
  CountSpinningReels();
  ReelStopped();
}

void UVXOverlayCounter::OnOverlayLanded(const std::string&) {
  ++numberOfOverlaysLanded;
  CountSpinningReels();
  OverlayLanded();
}

// The fire

void UVXOverlayAnimationController::ReelsStarted() {
  UVXOverlayCounter::ReelsStarted();
  shouldStopAnimations = false;
}

void UVXOverlayAnimationController::ReelStopped() {
  // With one coin down, one reel turning and 3 required, 1 + 1 falls short and the fires go out.
  // The flag keeps later stops from fading them again.
  if (shouldStopAnimations || IsWinPossible()) return;
  shouldStopAnimations = true;
  StopAnimations();
}

// Also one that comes when the others burn no more.
void UVXOverlayAnimationController::OverlayLanded() {
  if (!IsWinPossible()) StopAnimations();
}

void UVXOverlayAnimationController::StopAnimations() const {
  for (const auto& controller : overlayControllers) {
    for (const auto& coin : controller->ActiveCoins()) coin->PlayFadeOutFireLoop();
  }
}

// The sounds

void UVXOverlaySmartSoundController::Describe(Fields& fields) {
  UVXOverlayCounter::Describe(fields);
  fields(NAMED(smartSounds));
}

void UVXOverlaySmartSoundController::OverlayLanded() {
  // The count already includes this coin, so the first takes sound 0; coins beyond the list stay
  // silent.
  const auto sound = size_t(numberOfOverlaysLanded - 1);
  if (IsWinPossible() && sound < smartSounds.size() && smartSounds[sound]) smartSounds[sound]->Play();
}

}  // namespace Games::UmbrvXlo
