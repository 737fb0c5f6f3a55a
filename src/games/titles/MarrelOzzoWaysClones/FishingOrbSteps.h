#pragma once

#include "games/bonuses/overlays/progressive/FishingProgressiveOverlayController.h"
#include "games/bonuses/respins/BaseGameOrbSteps.h"

// Orbs make room for the badges of a jackpot, too.
namespace Games::MarrelOzzoWaysClones {

using namespace Shared;

// Those beneath the badges that have won, whatever else has.
class FishingDelayedFadeGrandaVeloRespinsOrbs : public DelayedFadeGrandaVeloRespinsOrbs {
 public:
  void Describe(Fields& fields) override;

  Ref<FishingProgressiveOverlayController> overlayController;

 protected:
  std::vector<SymbolLocation> GetUniqueLocationsFromWins() const override;
};

// All are as they were.
class FishingDelayedResetGrandaVeloRespinOrbs : public DelayedFadeGrandaVeloRespinsOrbs {
 protected:
  float FadeBehaviors() override;
};

// Those over a win, and those beneath the badges if they have won.
class FishingDelayedShrinkOverlayOrbsForWinCycle : public DelayedShrinkOverlayOrbsForWinCycle {
 public:
  void Describe(Fields& fields) override;

  Ref<FishingProgressiveOverlayController> overlayController;

 protected:
  std::vector<SymbolLocation> GetListOfWinsSymbolLocations() override;
};

}  // namespace Games::MarrelOzzoWaysClones
