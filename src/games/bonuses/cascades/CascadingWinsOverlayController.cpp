/*
 * Lays overlays on the places of the reels, both when the reels of a spin stop and after a fall.
 * The two ways meet in the PlaceOverlayOnReel that takes a row: it finds the place, takes an
 * overlay from the pool and notes the place in activeOverlaySymbols. That list keeps a place from
 * being filled twice and tells RemoveOverlaysFromReels what to clear, until the next spin starts
 * it anew. Anticipation is set off after the placing, so that it finds the overlays there.
 */
#include "CascadingWinsOverlayController.h"

#include "base/commands/play/Machines.h"
#include "games/core/TellEach.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<CascadingWinsOverlayController> registeredCascadingWinsOverlayController;

void CascadingWinsOverlayController::Describe(Fields& fields) {
  OverlayController::Describe(fields);
  fields(NAMED(anticipationController, reelOverlayHolders, ignoreAddOverlaysAllDataForwarded));
  fields("ovelayPatternObjects", overlayAnticipationPatterns);
}

void CascadingWinsOverlayController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo && !ignoreAddOverlaysAllDataForwarded) AddOverlaysToReels(false);
}

// One place

Ref<OverlaySymbol> CascadingWinsOverlayController::GetCascadingOverlaySymbol(int reel, int row, int reelHeight) const {
  const Ref<IReel> turned = reelContainer->Reel(reel);
  // A height below 1 asks for the one the reel has now. If there is no such reel it stays below 1,
  // the index below turns negative, and the result is null.
  const int height = reelHeight >= 1 || !turned ? reelHeight : turned->ReelHeight();
  const auto at = [](const auto& list, int index) {
    return index >= 0 && index < static_cast<int>(list.size()) ? &list[static_cast<size_t>(index)] : nullptr;
  };
  const auto* const holders = at(reelOverlayHolders, reel);
  // The holders are sorted by reel height, counted from 1: a reel 4 high uses entry 3.
  const auto* const places = holders ? at(holders->overlayHolders, height - 1) : nullptr;
  const auto* const place = places ? at(places->overlaySymbols, row) : nullptr;
  return place ? *place : nullptr;
}

Ref<Overlay> CascadingWinsOverlayController::PlaceOverlayOnReel(int reel, int row, const std::string& overlayName,
                                                                bool instant, bool slammed) {
  const Ref<OverlaySymbol> place = GetCascadingOverlaySymbol(reel, row, -1);
  const std::string where = ", reel: " + std::to_string(reel) + ", row: " + std::to_string(row);
  if (!place) {
    Platform::Log::Warning("There is no place for the overlay " + overlayName + where);
    return nullptr;
  }
  // Place and duplicate are checked before the pool is asked, so that no overlay is taken out for
  // nothing.
  if (std::ranges::count(activeOverlaySymbols, place) > 0) {
    Platform::Log::Warning("WARNING - Attempting to place overlay twice - reel: " + std::to_string(reel) +
                           " - row: " + std::to_string(row) + " - overlayName: " + overlayName);
    return nullptr;
  }
  const Ref<Overlay> overlay = GetOverlayFromPool(overlayName);
  if (!overlay) {
    Platform::Log::Error("ERROR - Overlay not found, overlayName: " + overlayName + where);
    return nullptr;
  }
  Prepare(*overlay, overlayName, reel, row);
  place->PlaceOverlayOnSymbol(*overlay, overlayName, instant, slammed);
  activeOverlaySymbols.push_back(place);
  return overlay;
}

// The spin

void CascadingWinsOverlayController::PlaceOverlayOnReel(int reelIndex) {
  // An entry of -1 in slamedReels counts for all reels.
  const bool slammed =
      std::ranges::any_of(slamedReels, [&](int slammedReel) { return slammedReel == -1 || slammedReel == reelIndex; });
  for (const auto& overlay : OverlaysOn(reelIndex)) {
    const bool isPlaced = bool(PlaceOverlayOnReel(overlay->Column, overlay->Row, overlay->OverlayName, false, slammed));
    if (isPlaced) PerformAdditionalOverlayPresentation(reelIndex);
  }
}

void CascadingWinsOverlayController::ReelContainerOnReelStopped(int reelIndex) {
  OverlayController::ReelContainerOnReelStopped(reelIndex);
  // The base goes first, and placeTime decides whether stop or bounce sets off the anticipation,
  // so that one reel doesn't do so at both.
  if (placeTime == PlaceTime::OnReelStopped) PerformAnticipation(reelIndex, false);
}

void CascadingWinsOverlayController::ReelContainerOnReelBounce(int reelIndex) {
  OverlayController::ReelContainerOnReelBounce(reelIndex);
  if (placeTime == PlaceTime::OnReelBounced) PerformAnticipation(reelIndex, false);
}

void CascadingWinsOverlayController::PerformAnticipation(int reelIndex, bool isCascade) {
  if (anticipationController) anticipationController->ManualPerformAnticipation(reelIndex, isCascade);
}

void CascadingWinsOverlayController::ReelContainerSpinStart() {
  if (removeOverlaysOnSpinStart) RemoveOverlaysFromReels(false);
  // Comes after the removal, which needs the list. Cleared even if the overlays stay, so that the
  // new spin may use their places again.
  activeOverlaySymbols.clear();
  slamedReels.clear();
}

void CascadingWinsOverlayController::RemoveOverlaysFromReels(bool) {
  // The list is emptied before the first removal, so whatever that sets off already finds no
  // active places.
  for (const auto& place : std::exchange(activeOverlaySymbols, {})) {
    if (place) place->RemoveOverlayFromSymbol(false);
  }
}

// A fall

void CascadingWinsOverlayController::PlaceCascadingOverlays(const Counted<IOverlayDataParameters>& newOverlayData,
                                                            bool isPowerHit) {
  overlayData = newOverlayData;
  if (!newOverlayData || newOverlayData->OverlaySymbols.empty()) return;
  // The patterns hear of the reels before any overlay is placed, so that they are up to date when
  // the anticipation starts. Restoring an ended spin leaves them alone.
  if (!isPowerHit) TellPatterns(*newOverlayData);
  // Goes over a copy, because what the placing sets off may change the list.
  for (const auto& overlay : std::vector(newOverlayData->OverlaySymbols)) {
    // An overlay that found no place, or whose place is taken, gets no presentation and no
    // anticipation either.
    if (!PlaceOverlayOnReel(overlay->Column, overlay->Row, overlay->OverlayName, false, false)) continue;
    PerformAdditionalOverlayPresentation(overlay->Column);
    PerformAnticipation(overlay->Column, true);
  }
}

// The reels that have got something land once more, in the eyes of those who wait for it.
void CascadingWinsOverlayController::TellPatterns(const IOverlayDataParameters& overlays) const {
  const int count = reelContainer->ReelCount();
  const auto flags = MakeCounted<std::vector<bool>>(static_cast<size_t>(count));
  std::vector<int> reels;
  for (const auto& overlay : overlays.OverlaySymbols) {
    const int reel = overlay->Column;
    // A reel counts once however many overlays it gets: on 5 reels, overlays on 1, 1 and 3 give
    // the reels 1 and 3 and set flags 1 and 3.
    if (reel < 0 || reel >= count || std::ranges::count(reels, reel) > 0) continue;
    (*flags)[static_cast<size_t>(reel)] = true;
    reels.push_back(reel);
  }
  // Goes over all reels, also those without a new overlay. The flags are complete before the first
  // call, so the patterns see the same picture for each reel.
  for (int reel = 0; reel < count; ++reel) {
    TellEach(overlayAnticipationPatterns, "UpdateStoppedReels",
             [&](IAnticipationPattern& pattern) { pattern.UpdateStoppedReels(flags, reel); });
  }
  if (anticipationController) anticipationController->SetReelsStopped(reels, false);
}

}  // namespace Games::Shared
