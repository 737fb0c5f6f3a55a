#pragma once

#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

// Switches the dash on or off for a game. While a popup is open the dash is left to it. With auto-play on, an enabled
// dash spins again, unless spins are not allowed yet.
inline void SwitchDash(bool enable, bool allowSpinStart = true) {
  if (Integration::ICasinoManager::Instance()->PopupActive()) return;
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  if (enable) {
    cabinet->EnableDash(allowSpinStart);
  } else {
    cabinet->DisableDash();
  }
}

}  // namespace Games::Shared
