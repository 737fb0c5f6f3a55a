#pragma once

#include "games/bonuses/picks/symbols/SymbolPicks.h"
#include "games/core/conditions/ConditionalBase.h"

// Baskets that land in the free games can be picked where they lie.
namespace Games::SorelLinne {

using namespace Shared;

// Knows where the baskets of the last reply are, reel by reel, from the top.
class SymbolLocationsController : public Component {
 public:
  using Locations = std::vector<SymbolLocation>;

  void Describe(Fields& fields) override { fields(NAMED(symbolID, symbolWindowForwarder)); }

  const Locations& SymbolLocations() const { return symbolLocations; }

  Event<const Locations&> SymbolLocationsUpdated;  // after each reply, also when there are none

  std::string symbolID = "BN";
  Ref<SymbolWindowForwarder> symbolWindowForwarder;

 protected:
  void OnStarted() override;

 private:
  void OnSymbolWindowReceived(const SymbolNames& symbolWindow, bool windowChanged);

  Locations symbolLocations;
};

// Whether one of them is in this cell.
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

// Lays a button on each of them. Those that are left over are hidden, and count as picked.
class DelayedMovePickButtons : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bonusSymbolLocations, reelContainer, pickButtonContainer)); }

  Ref<SymbolLocationsController> bonusSymbolLocations;
  Ref<ReelContainerBase> reelContainer;
  Ref<PickButtonContainer> pickButtonContainer;

 protected:
  void Perform() override;
  virtual void SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation);
};

}  // namespace Games::SorelLinne
