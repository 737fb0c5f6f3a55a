#pragma once

#include "base/INetworkData.h"

namespace Games::Shared {

using Integration::INetworkData;

// Hears where a game opens and what was saved there: the player may have closed the app in the middle of a feature.
// Either of the two data may be empty.
class IPowerhitListener {
 public:
  virtual ~IPowerhitListener() = default;

  // The game stands, but cannot act yet.
  virtual void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                                    const INetworkData& persistentData) = 0;
  virtual void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                             const INetworkData& persistentData) = 0;
};

}  // namespace Games::Shared
