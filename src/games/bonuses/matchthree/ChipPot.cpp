/*
 * Connects the coin pot to the reels and cameras that Match3BaseGameReferences holds. If the
 * references exist at the start they are used at once; otherwise the controller listens for added
 * objects until one carries them. From then on it registers the reels known so far and those that
 * are merged in later.
 */
#include "ChipPot.h"

#include "Chip.h"
#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<Match3CoinPotController> registeredMatch3CoinPotController;

void Match3CoinPotController::OnStarted() {
  SidePanelCoinPotControllerBase::OnStarted();
  if (const auto references = Match3BaseGameReferences::Shared()) {
    ObjectAddedHandler("", references->Owner());
  } else {
    StaticObjectManager::OnObjectAdded.Add(this, &Match3CoinPotController::ObjectAddedHandler);
  }
}

void Match3CoinPotController::ObjectAddedHandler(const std::string&, SceneObject& object) {
  staticReferences = object.Get<Match3BaseGameReferences>();
  // Other objects are passed over, and the controller goes on listening.
  if (!staticReferences) return;
  StaticObjectManager::OnObjectAdded.Remove(this, &Match3CoinPotController::ObjectAddedHandler);
  staticReferences->ReferencesMerged.Add(this, &Match3CoinPotController::ReferencesMergedHandler);
  RegisterReelContainers(ReelContainers());
}

std::vector<Ref<IReelContainer>> Match3CoinPotController::ReelContainers() const {
  return staticReferences ? staticReferences->reelContainers : std::vector<Ref<IReelContainer>>();
}

Ref<Camera> Match3CoinPotController::ActiveCamera() const {
  return staticReferences ? FirstActive(staticReferences->cameras) : nullptr;
}

Ref<Overlay> Match3CoinPotController::TryGetOverlay(const OverlaySymbol& overlaySymbol) const {
  const auto chip = overlaySymbol.OverlayObject().As<Match3OverlayChip>();
  // Overlays of another kind give null, so that the pot leaves them alone.
  return chip ? overlaySymbol.OverlayObject() : nullptr;
}

}  // namespace Games::Shared
