#pragma once

#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/scenes/IntermediarySceneHelper.h"

// The wheel can be won in the base game and in free games. It is called by both: "Base.WheelBonus",
// "FreeGames.WheelBonus".
namespace Games::ZnKra_5R {

using namespace Shared;

// A game that was closed when a free game had won the wheel opens there.
class ZenKoraFeatureNameDataForwarder : public FeatureNameDataForwarder {
 protected:
  void DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                 std::string& nextLocation) override;
};

// Also knows the wheel where the server calls it by its own name only.
class ZenKoraModuleFeatureNameDataForwarder : public ZenKoraFeatureNameDataForwarder {
 public:
  void Describe(Fields& fields) override;

  std::string moduleName;  // the part of the game that has won it

 protected:
  void DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                 std::string& nextLocation) override;
};

// Passes the player on to the free games or the wheel. As a step it does so at once.
class ZenKoraIntermediarySceneHelper : public IntermediarySceneHelper, public virtual IDelayElement {
 public:
  void UpdateData(const ForwarderData& data) override;
  bool IntermediaryLocation() const override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool) override {}

 protected:
  void TransitionToNextFeature() override;
};

}  // namespace Games::ZnKra_5R
