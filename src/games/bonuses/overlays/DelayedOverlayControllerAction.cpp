/*
 * Turns the chosen action into one call on the overlay controller, adding or removing, instantly
 * or not, and finishes within the same Perform.
 */
#include "DelayedOverlayControllerAction.h"

namespace Games::Shared {

static const Registered<DelayedOverlayControllerAction> registeredDelayedOverlayControllerAction;

void DelayedOverlayControllerAction::Perform() {
  const bool instant =
      action == Actions::InstantRemoveOverlaysFromReels || action == Actions::InstantAddOverlaysToReels;
  if (action == Actions::AddOverlaysToReels || action == Actions::InstantAddOverlaysToReels) {
    overlayController->AddOverlaysToReels(instant);
  } else {
    overlayController->RemoveOverlaysFromReels(instant);
  }
  Finish();
}

}  // namespace Games::Shared
