/*
 * Passes when one of the reported symbol locations matches both the configured reel and row. Each
 * update decides anew, so an empty list makes it fail; without a location source it never
 * subscribes.
 */
#include "PicksOnReels.h"

namespace Games::SorelLinne {

static const Registered<SymbolPositionConditional> registeredSymbolPositionConditional;

void SymbolPositionConditional::OnStarted() {
  if (!ListOfSymbolsToSearch) return;
  ListOfSymbolsToSearch->SymbolLocationsUpdated.Add(this, &SymbolPositionConditional::SymbolLocationsUpdated);
}

void SymbolPositionConditional::SymbolLocationsUpdated(const SymbolLocationsController::Locations& locations) {
  SetPasses(std::any_of(locations.begin(), locations.end(), [this](const SymbolLocation& location) {
    return location.reel == reelIndex && location.row == symbolRow;
  }));
}

}  // namespace Games::SorelLinne
