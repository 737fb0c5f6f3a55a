#include "WinThresholds.h"

namespace Integration::CabinetInterface {

static const RegisteredData<WinThresholds> registeredWinThresholds;

std::optional<WinThreshold> WinThresholds::GetWinThreshold(double bet, double totalWin) const {
  std::optional<WinThreshold> highest;
  for (const WinThreshold& each : winThresholds) {
    const bool isExceeded = totalWin > bet * each.multiplier;
    if (isExceeded && (!highest || each.multiplier > highest->multiplier)) highest = each;
  }
  return highest;
}

}  // namespace Integration::CabinetInterface
