/*
 * Spawns the wilds of the reply on the reels of one section, spin by spin. PlaceOverlayOnReel
 * takes the scene's current index, while a resumed game goes through the reels with the index of
 * the spin already over. Both use PlaceWilds, which does nothing while there are no lists.
 */
#include "UVXVSWildOverlayController.h"

#include "games/core/reels/ReelContainer.h"

namespace Games::UmbrvXlo {

static const Registered<UVXVSWildOverlayController> registeredUVXVSWildOverlayController;

void UVXVSWildOverlayController::Describe(Fields& fields) {
  OverlayController::Describe(fields);
  fields(NAMED(wildOverlayDataForwarder, vsReelSceneController, progressiveOverlayController));
}

void UVXVSWildOverlayController::OnStarted() {
  OverlayController::OnStarted();
  wildOverlayDataForwarder->DataReceived.Add(this, &UVXVSWildOverlayController::OverlayDataReceived);
}

void UVXVSWildOverlayController::PlaceOverlayOnReel(int reelIndex) {
  PlaceWilds(reelIndex, size_t(vsReelSceneController->CurrentSpinIndex()));
}

void UVXVSWildOverlayController::PlaceWilds(int reelIndex, size_t spin) {
  if (wildOverlayData.empty()) return;
  const auto reels = reelContainer.As<ReelContainer>();
  // A copy, so that the loop keeps its list even if a new reply replaces wildOverlayData
  // meanwhile.
  for (const SymbolLocation& wild : std::vector(wildOverlayData.at(spin))) {
    if (wild.reel != reelIndex) continue;
    reels->reels.at(reelIndex)->SpawnSymbol(wild.row, "WW");
    PerformAdditionalOverlayPresentation(reelIndex);
    progressiveOverlayController->ReplaceProgressiveOverlays(reelIndex, wild.row);
  }
}

void UVXVSWildOverlayController::OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) {
  progressiveOverlayController->AddOverlaysToReels(true);
  const int nextSpin = vsReelSceneController->CurrentSpinIndex();
  // The scene's index already points at the next spin: 2 means that the wilds of spin 1 belong on
  // the reels. At 0 nothing has been spun, so none are put down.
  if (nextSpin < 1) return;
  const size_t lastSpin = size_t(nextSpin - 1);
  for (int reel = 0; reel < reelContainer->ReelCount(); ++reel) {
    PlaceWilds(reel, lastSpin < wildOverlayData.size() ? lastSpin : 0);
  }
}

}  // namespace Games::UmbrvXlo
