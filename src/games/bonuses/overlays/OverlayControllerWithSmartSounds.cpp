#include "OverlayControllerWithSmartSounds.h"

namespace Games::Shared {

static const Registered<OverlayControllerWithSmartSounds> registeredOverlayControllerWithSmartSounds;

void OverlayControllerWithSmartSounds::Describe(Fields& fields) {
  OverlayController::Describe(fields);
  fields(NAMED(smartSounds, numberOfOverlaysToStartPlayingSounds, numberOfOverlaysRequiredForWin, winsAnywhere,
               playSmartSoundOnBounce, playSmartSoundOnStop));
}

void OverlayControllerWithSmartSounds::ReelContainerSpinStart() {
  OverlayController::ReelContainerSpinStart();
  consecutiveOverlayCount = 0;
  lastOverlayPlacedIndex = -1;
}

void OverlayControllerWithSmartSounds::ReelContainerOnReelStopped(int reelIndex) {
  OverlayController::ReelContainerOnReelStopped(reelIndex);
  if (placeTime == PlaceTime::OnSymbolSpawn && playSmartSoundOnStop) PlaySoundOnSymbolSpawn(reelIndex);
}

void OverlayControllerWithSmartSounds::ReelContainerOnReelBounce(int reelIndex) {
  OverlayController::ReelContainerOnReelBounce(reelIndex);
  if (placeTime == PlaceTime::OnSymbolSpawn && playSmartSoundOnBounce) PlaySoundOnSymbolSpawn(reelIndex);
}

void OverlayControllerWithSmartSounds::PlaySoundOnSymbolSpawn(int reelIndex) {
  for (size_t i = 0; i < OverlaysOn(reelIndex).size(); ++i) PlaySmartSound(reelIndex);
}

void OverlayControllerWithSmartSounds::PlaySmartSound(int reelIndex) {
  const bool goesOn = lastOverlayPlacedIndex != -1 && (winsAnywhere || reelIndex == lastOverlayPlacedIndex + 1);
  consecutiveOverlayCount = goesOn ? consecutiveOverlayCount + 1 : 1;
  lastOverlayPlacedIndex = reelIndex;

  int spinning = 0;
  for (int i = 0; i < reelContainer->ReelCount(); ++i) spinning += reelContainer->Reel(i)->IsSpinning();
  const int step = consecutiveOverlayCount - numberOfOverlaysToStartPlayingSounds;
  const bool mayStillWin = consecutiveOverlayCount + spinning >= numberOfOverlaysRequiredForWin;
  if (step < 0 || (step == 0 && !mayStillWin) || step >= static_cast<int>(smartSounds.size())) return;
  if (smartSounds[step]) smartSounds[step]->Play();
}

}  // namespace Games::Shared
