#pragma once

#include "base/INetworkData.h"
#include "integration/games/IGameController.h"

namespace Games::Shared {

using Integration::GameControlReason;
using Integration::INetworkData;

// A bonus that plays inside a scene instead of one of its own: a pick, a wheel, respins.
class IFeature : public virtual Integration::IGameControl {
 public:
  virtual std::string FeatureName() const = 0;
  virtual void TransitionToFeature() = 0;
  // After the app was closed in the middle of it: sets the feature up as it stood, and goes on with it once the game
  // has control.
  virtual void LoadOnPowerHit(const INetworkData& powerhitData) = 0;
  virtual void RunOnPowerHit(const INetworkData& powerhitData) = 0;

  Event<const std::string&> onFeatureComplete;  // its name
};

// A feature that the spin button plays.
class IPlayableFeature : public virtual IFeature {
 public:
  virtual bool PerformPlay() = 0;
  virtual bool Slam() = 0;
};

}  // namespace Games::Shared
