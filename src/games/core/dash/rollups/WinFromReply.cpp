/*
 * Passes a win to the cabinet as both total and spin winnings, keeping the configured free play
 * flag.
 */
#include "WinFromReply.h"

#include "games/core/data/generic/NumberOf.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

void SetWinToCount(double coins) {
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  const bool isFree = cabinet->GetCurrentDashConfiguration().FreePlay;
  cabinet->SetSpinResult({.TotalWinnings = coins, .SpinWinnings = coins, .FreePlay = isFree});
}

void WinFromReply::HandOver() {
  if (!dataForwarder) return;
  // After a win of 250, a reply without the value hands over 250 again.
  win = NumberOf(dataForwarder->LastData()[winDataName]).value_or(win);
  SetWinToCount(win);
}

}  // namespace Games::Shared
