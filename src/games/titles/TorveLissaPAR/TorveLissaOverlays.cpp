/*
 * Puts overlays on the reels, lets those on a picked reel arrive with a flow of their own, and
 * decides whether hit sounds are heard. The controller notes the reel before the base places the
 * overlay, because the pool is asked by name only. On its way out of the pool the overlay is given
 * that reel and whether it is picked, and its spawn methods go by these values.
 */
#include "TorveLissaOverlays.h"

namespace Games::TorveLissaPAR {

static const Registered<TorveLissaOverlay> registeredTorveLissaOverlay;
static const Registered<TorveLissaOverlayController> registeredTorveLissaOverlayController;
static const Registered<TorveLissaSmartSoundsPresentation> registeredTorveLissaSmartSoundsPresentation;

// One of them

void TorveLissaOverlay::Describe(Fields& fields) {
  Overlay::Describe(fields);
  fields(NAMED(onSpawnPARFlow, reelSpawningConditions));
}

void TorveLissaOverlay::SetPARValues(int reel, bool inPAR) {
  reelIndex = reel;
  placedInPAR = inPAR;
}

void TorveLissaOverlay::TellSpawning(bool spawning) {
  // A negative reel turns into a huge unsigned number, so the one comparison below rules out both
  // ends.
  const auto reel = static_cast<size_t>(reelIndex);
  if (reel < reelSpawningConditions.size() && reelSpawningConditions[reel]) {
    reelSpawningConditions[reel]->SetPasses(spawning);
  }
}

void TorveLissaOverlay::OnSpawn(SceneObject& symbol, const std::string& overlayName, bool instant, bool slammed) {
  EndRemoval();
  // Set before the base call, since a flow that finishes within that call clears the condition
  // again; set afterwards, it would stay on. Instant overlays do not raise it.
  if (onSpawnFlow && !instant) TellSpawning(true);
  Overlay::OnSpawn(symbol, overlayName, instant, slammed);
}

const DelayObject& TorveLissaOverlay::SpawnFlow(bool slammed) const {
  return placedInPAR && onSpawnPARFlow ? onSpawnPARFlow : Overlay::SpawnFlow(slammed);
}

void TorveLissaOverlay::OnSpawnFlowFinished(IDelayElement& step) {
  TellSpawning(false);
  Overlay::OnSpawnFlowFinished(step);
}

// All of them

void TorveLissaOverlayController::Describe(Fields& fields) {
  OverlayController::Describe(fields);
  fields(NAMED(PARReelIndexConditions, pickAReelConditional));
}

bool TorveLissaOverlayController::IsPicked(int reel) const {
  const auto place = static_cast<size_t>(reel);
  // A reel without a condition of its own counts as not picked, and so does every reel while
  // pickAReelConditional is missing or does not pass.
  if (place >= PARReelIndexConditions.size() || !PARReelIndexConditions[place]) return false;
  return pickAReelConditional && pickAReelConditional->Passes() && PARReelIndexConditions[place]->Passes();
}

Ref<Overlay> TorveLissaOverlayController::PlaceOverlayOnReel(int reel, int row, const std::string& overlayName,
                                                             bool instant, bool slammed) {
  // Must come before the base call: GetOverlayFromPool reads it to learn the reel.
  reelToPlaceOn = reel;
  return OverlayController::PlaceOverlayOnReel(reel, row, overlayName, instant, slammed);
}

Ref<Overlay> TorveLissaOverlayController::GetOverlayFromPool(const std::string& overlayName) {
  const Ref<Overlay> overlay = OverlayController::GetOverlayFromPool(overlayName);
  // Written at each fetch, so a reused overlay does not keep the reel of its last use. Overlays of
  // another type are passed on untouched.
  if (const auto own = overlay.As<TorveLissaOverlay>()) own->SetPARValues(reelToPlaceOn, IsPicked(reelToPlaceOn));
  return overlay;
}

// Sounds

void TorveLissaSmartSoundsPresentation::Describe(Fields& fields) {
  SmartSoundsPresentation::Describe(fields);
  fields(NAMED(conditionForSmart));
}

bool TorveLissaSmartSoundsPresentation::PlayHitCountClip(int hitCount, bool allReelsSlammed, bool lastReel) {
  // Hits count from 1 and clips from 0: with 3 clips, hit 3 takes clip 2, and hits 0 and 4 have
  // none.
  const bool hasSound = hitCount >= 1 && hitCount <= static_cast<int>(clipsToPlayPerHit.size()) &&
                        clipsToPlayPerHit[static_cast<size_t>(hitCount - 1)];
  if (!hasSound) return false;
  // Returns true although nothing is played, so that a silenced clip can be told from a missing
  // one, which gives false.
  if (conditionForSmart && !conditionForSmart->Passes()) return true;
  return SmartSoundsPresentation::PlayHitCountClip(hitCount, allReelsSlammed, lastReel);
}

}  // namespace Games::TorveLissaPAR
