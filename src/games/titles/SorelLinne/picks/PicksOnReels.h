#pragma once

#include "games/bonuses/picks/symbols/SymbolLocations.h"
#include "games/core/conditions/ConditionalBase.h"

// Baskets that land in the free games can be picked where they lie.
namespace Games::SorelLinne {

using namespace Shared;

// Whether a basket is in this cell.
class SymbolPositionConditional : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(ListOfSymbolsToSearch, reelIndex, symbolRow)); }

  Ref<SymbolLocationsController> ListOfSymbolsToSearch;
  int reelIndex = 0, symbolRow = 0;

 protected:
  void OnStarted() override;

 private:
  void SymbolLocationsUpdated(const SymbolLocationsController::Locations& locations);
};

}  // namespace Games::SorelLinne
