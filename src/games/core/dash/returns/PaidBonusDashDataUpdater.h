#pragma once

#include "games/core/dash/DashDataUpdater.h"

namespace Games::Shared {

// For a bonus that is paid whole with its own reply. Whoever closes the app in it, and comes back, finds WIN as it was,
// and sees once more what his picks bring. Until that is counted, neither WIN nor the balance has it.
class PaidBonusDashDataUpdater : public DashDataUpdater {
 public:
  void Describe(Fields& fields) override {
    DashDataUpdater::Describe(fields);
    fields(NAMED(isBesideAnother));
  }
  void ForwardData(const INetworkData& resultData) override;
  void AllDataForwarded(const std::string& command) override {
    if (!isBesideAnother) DashDataUpdater::AllDataForwarded(command);
  }
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;

  bool isBesideAnother = false;  // which tells the dash of each spin; this one speaks only as the game opens

 protected:
  void GeneralSetup() override {
    if (!isBesideAnother) DashDataUpdater::GeneralSetup();
  }

 private:
  double wonInAll = 0;  // by the bet that the game finds open
};

}  // namespace Games::Shared
