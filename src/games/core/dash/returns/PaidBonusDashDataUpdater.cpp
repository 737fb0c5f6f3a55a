#include "PaidBonusDashDataUpdater.h"

#include "games/core/GameLoadUtility.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/cabinet/WonSoFar.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

static const Registered<PaidBonusDashDataUpdater> registeredPaidBonusDashDataUpdater;

void PaidBonusDashDataUpdater::ForwardData(const INetworkData& resultData) {
  DashDataUpdater::ForwardData(resultData);
  if (GameLoadUtility::GameLoaded()) return;
  wonInAll = static_cast<double>(Integration::CabinetInterface::WonSoFar(resultData).inAll);
}

void PaidBonusDashDataUpdater::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                                                    const INetworkData& persistentData) {
  DashDataUpdater::OnPowerHitGameLoaded(featureName, powerhitData, persistentData);
  if (!CanUpdate()) return;
  const double toCome = PaidIn(featureName);  // all scenes hear where the game opens
  if (CustomTotal("CurrentWinMeterValue") > 0 ? !isBesideAnother : incrementWinMeter) {
    currentSpin.TotalWinnings -= toCome;
  }
  // Free games may have led to this bonus. They tell by themselves what they have won before it. And as long as it has
  // won nothing, its own total may count the spin that has led to it twice.
  if (toCome > 0) {
    currentSpin.TotalWinnings = std::max(currentSpin.TotalWinnings, wonInAll - toCome);
  } else if (wonInAll > 0) {
    currentSpin.TotalWinnings = std::min(currentSpin.TotalWinnings, wonInAll);
  }
  currentSpin.SpinWinnings = currentSpin.TotalWinnings;
  SetInstanceValues(false);
  // WIN is there at once. Where no total tells it, the dash has found it out by itself.
  const bool isKnown = wonBefore > 0 || currentSpin.TotalWinnings > 0;
  if (isKnown) Integration::CabinetInterface::ICabinetManager::Instance()->SlamRollup();
  if (toCome == 0) return;
  currentSpin.TotalWinnings += toCome;
  currentSpin.SpinWinnings = toCome;
  SetInstanceValues(false);
  // What is held back and handed over again counts up with the next win.
  const auto casino = Integration::ICasinoManager::Instance();
  casino->WithholdCoinsFromPlayerBalance(static_cast<std::int64_t>(toCome));
  casino->WithholdCoinsFromPlayerBalance(0);
}

}  // namespace Games::Shared
