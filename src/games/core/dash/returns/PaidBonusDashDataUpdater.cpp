#include "PaidBonusDashDataUpdater.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

static const Registered<PaidBonusDashDataUpdater> registeredPaidBonusDashDataUpdater;

void PaidBonusDashDataUpdater::ForwardData(const INetworkData& resultData) {
  DashDataUpdater::ForwardData(resultData);
  if (GameLoadUtility::GameLoaded()) return;
  paidLocation = DataForwarderUtility::TextAt(resultData, "Location\\Game");
  paid = GetSpinWinnings(resultData);
}

void PaidBonusDashDataUpdater::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                                                    const INetworkData& persistentData) {
  const bool isHere = CanUpdate() && featureName == paidLocation;  // all scenes hear where the game opens
  if (isHere || !isBesideAnother) DashDataUpdater::OnPowerHitGameLoaded(featureName, powerhitData, persistentData);
  if (!isHere) return;
  currentSpin.SpinWinnings = paid;
  SetInstanceValues(false);
  // What is held back and handed over again counts up with the next win.
  const auto casino = Integration::ICasinoManager::Instance();
  casino->WithholdCoinsFromPlayerBalance(static_cast<std::int64_t>(paid));
  casino->WithholdCoinsFromPlayerBalance(0);
}

}  // namespace Games::Shared
