#pragma once

#include "IPowerhitListener.h"
#include "PowerHitFlows.h"

namespace Games::Shared {

// Plays steps when a game opens at one of certain places: once when it stands and once when it has control.
class PowerhitDelayElement : public Component, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  PowerHitFlows powerHit;
  std::vector<std::string> applicableFeatureNames;  // none: everywhere

 private:
  bool AppliesTo(const std::string& featureName) const;
};

}  // namespace Games::Shared
