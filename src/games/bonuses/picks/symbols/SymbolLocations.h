#pragma once

#include "SymbolPicks.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Knows where a bonus symbol shows since the last reply, reel by reel, from the top.
class SymbolLocationsController : public Component {
 public:
  using Locations = std::vector<SymbolLocation>;

  explicit SymbolLocationsController(std::string symbol = "BN") : symbolID(std::move(symbol)) {}

  void Describe(Fields& fields) override { fields(NAMED(symbolID, symbolWindowForwarder)); }

  const Locations& SymbolLocations() const { return symbolLocations; }

  Event<const Locations&> SymbolLocationsUpdated;  // after each reply, also when there are none

  std::string symbolID;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;

 protected:
  void OnStarted() override;

 private:
  void OnSymbolWindowReceived(const SymbolNames& symbolWindow, bool windowChanged);

  Locations symbolLocations;
};

// Lays a button on each of those symbols. Buttons that are left over are hidden, and count as picked.
class DelayedMovePickButtons : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bonusSymbolLocations, reelContainer, pickButtonContainer)); }

  Ref<SymbolLocationsController> bonusSymbolLocations;
  Ref<ReelContainerBase> reelContainer;
  Ref<IPickButtonContainer> pickButtonContainer;

 protected:
  void Perform() override;
  virtual void SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation);
};

}  // namespace Games::Shared
