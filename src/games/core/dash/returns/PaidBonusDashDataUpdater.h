#pragma once

#include "games/core/dash/DashDataUpdater.h"

namespace Games::Shared {

// For a bonus that is paid whole with its own reply. Whoever closes the app in it, and comes back, sees once more what
// his picks bring. Until that is counted, neither WIN nor the balance has it.
class PaidBonusDashDataUpdater : public DashDataUpdater {
 public:
  void ForwardData(const INetworkData& resultData) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;

 private:
  std::string paidLocation;  // by the last reply before the game opened
  double paid = 0;
};

}  // namespace Games::Shared
