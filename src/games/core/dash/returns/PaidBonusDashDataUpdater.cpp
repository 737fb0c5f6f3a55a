#include "PaidBonusDashDataUpdater.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"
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
  DashDataUpdater::OnPowerHitGameLoaded(featureName, powerhitData, persistentData);
  if (!CanUpdate()) return;
  const bool isPaid = featureName == paidLocation;  // all scenes hear where the game opens
  const double toCome = isPaid ? paid : 0;
  if (!isBesideAnother && CustomTotal("CurrentWinMeterValue") > 0) currentSpin.TotalWinnings -= toCome;
  currentSpin.SpinWinnings = currentSpin.TotalWinnings;
  SetInstanceValues(false);
  Integration::CabinetInterface::ICabinetManager::Instance()->SlamRollup();  // WIN is there at once
  if (!isPaid) return;
  currentSpin.TotalWinnings += toCome;
  currentSpin.SpinWinnings = toCome;
  SetInstanceValues(false);
  // What is held back and handed over again counts up with the next win.
  const auto casino = Integration::ICasinoManager::Instance();
  casino->WithholdCoinsFromPlayerBalance(static_cast<std::int64_t>(paid));
  casino->WithholdCoinsFromPlayerBalance(0);
}

}  // namespace Games::Shared
