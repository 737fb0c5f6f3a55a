/*
 * Runs the life of a coin on a symbol: its name picks the flows for landing, winning and removal,
 * and it carries a copy of the symbol on its other side. OnSpawn chooses the flows and hooks the
 * coin to its reels, so it has to come before the rest. When the reels start, running wins are
 * broken off and the coin moves to its place for riding along; a slam swaps a landing in progress
 * for the instant one.
 */
#include "UVXOverlay.h"

namespace Games::UmbrvXlo {

static const Registered<UVXOverlay> registeredUVXOverlay;

void UVXOverlay::Describe(Fields& fields) {
  Overlay::Describe(fields);
  fields(NAMED(FadeOutFireLoopDelay, overlayComponents, symbolParent, symbolBeneath, reelContainer,
               setToBonusCompleteDelay, setToVSCompleteDelay, symbolUnderCoinWinDelay, OnReelSpinStartDelay,
               trailAnimationPlayer, trailAnimationsByPosition, spinByPosition));
}

void UVXOverlay::OnSpawn(SceneObject& symbol, const std::string& overlayName, bool instant, bool slammed) {
  if (reelContainer) {
    // A coin may be spawned many times, and AddUnique keeps a single handler for each event.
    reelContainer->AllReelsStarted.AddUnique(this, &UVXOverlay::OnSpinStart);
    reelContainer->Slammed.AddUnique(this, &UVXOverlay::OnSpinSlammed);
  }
  EndTrails();
  const auto found = std::ranges::find(overlayComponents, overlayName, &UVXOverlayComponents::overlayName);
  // Points into overlayComponents, so that list must not grow or shrink while a coin is using its
  // entry.
  overlayComponentsToUse = found == overlayComponents.end() ? nullptr : &*found;
  static const UVXOverlayComponents none;
  const UVXOverlayComponents& flows = overlayComponentsToUse ? *overlayComponentsToUse : none;
  // A name without an entry gets the empty flows of none, so nothing is left over from the coin's
  // last name.
  onSpawnFlow = onSpawnSlammedFlow = flows.onSpawnFlow;
  onSpawnInstantFlow = flows.onInstantSpawnFlow;
  IsInNormalWin = true;
  Overlay::OnSpawn(symbol, overlayName, instant && onSpawnInstantFlow, slammed);  // else it would have no picture
}

void UVXOverlay::OnRemoval(bool instant) {
  onRemovalFlow = overlayComponentsToUse ? overlayComponentsToUse->onRemovalFlow : DelayObject();
  Overlay::OnRemoval(instant);
}

// What lies beneath

SceneObject& UVXOverlay::SetSymbolBeneath(const SceneObject& original, const std::string& symbolName, glm::vec3 scale) {
  SceneObject& copy = original.Copy(*symbolParent);
  copy.name = symbolName;
  copy.localPosition = {};
  // Taken from the old copy, which is why that one is destroyed only further down. The first copy
  // has no forerunner and starts unrotated.
  copy.localRotation = symbolBeneath ? symbolBeneath->localRotation : glm::quat(1, 0, 0, 0);
  copy.localScale = scale;
  copy.SetActive(true);
  // Must come before the new copy is stored, or it would destroy that one. It also switches
  // symbolParent off, so the copy stays hidden although it is active itself.
  ClearSymbolBeneath();
  symbolBeneath = &copy;
  return copy;
}

void UVXOverlay::ClearSymbolBeneath() {
  if (symbolBeneath) symbolBeneath->Destroy();
  symbolBeneath = nullptr;
  if (symbolParent) symbolParent->SetActive(false);
}

void UVXOverlay::PlaySymbolUnderCoinWin() {
  // Flows that may still be running are reset first, so that they don't work on the coin together
  // with the new one.
  symbolUnderCoinWinDelay->InterruptReset(true);
  if (overlayComponentsToUse) {
    overlayComponentsToUse->onWinFlow->InterruptReset(true);
    overlayComponentsToUse->onFeatureCompleteFlow->InterruptReset(true);
  }
  symbolUnderCoinWinDelay->PerformDelayAction({});
}

// The next spin

// What still lies there rides away with its symbol.
void UVXOverlay::OnSpinStart() {
  // Heard once for each spawn; the next OnSpawn adds it again.
  if (reelContainer) reelContainer->AllReelsStarted.Remove(this, &UVXOverlay::OnSpinStart);
  EndTrails();
  symbolUnderCoinWinDelay->InterruptReset(true);
  if (overlayComponentsToUse) {
    overlayComponentsToUse->onFeatureCompleteFlow->InterruptReset(true);
    overlayComponentsToUse->onWinFlow->InterruptReset(true);
    OnReelSpinStartDelay->InterruptReset(true);
    OnReelSpinStartDelay->PerformDelayAction({});
  }
  Owner().localPosition = spinByPosition;
}

// A coin that is still falling lies there at once.
void UVXOverlay::OnSpinSlammed(int) {
  // A coin that has already landed is left as it is, and so is one that isn't running.
  if (!Running() || !spawnInProgress) return;
  onSpawnFlow->InterruptReset(true);
  onSpawnInstantFlow->PerformDelayAction({});
}

// The trail of sparks that it leaves as it lands

void UVXOverlay::PlayLandedParticeTrail(int row) {
  // A row outside the list, or one with an empty entry, simply leaves no trail.
  const bool exists = row >= 0 && row < int(trailAnimationsByPosition.size()) && trailAnimationsByPosition[row];
  if (trailAnimationPlayer && exists) trailAnimationPlayer->Play(trailAnimationsByPosition[row]->name);
}

void UVXOverlay::EndTrails() {
  if (!trailAnimationPlayer) return;
  for (const auto& trail : trailAnimationsByPosition) {
    if (trail && trailAnimationPlayer->IsPlaying(trail->name)) trailAnimationPlayer->Pose(trail->name);
  }
}

}  // namespace Games::UmbrvXlo
