/*
 * Raises Now when the casino's popup queue has finished and when a bet index other than 0 arrives,
 * each once after Await has subscribed to both.
 */
#include "FirstLook.h"

#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

void FirstLook::Await() {
  ICasinoManager::Instance()->PopupQueueFinishedEvent.Add(this, &FirstLook::PopupsHandler);
  ICabinetManager::Instance()->BetIndexChangedEvent.Add(this, &FirstLook::BetHandler);
}

void FirstLook::PopupsHandler() {
  ICasinoManager::Instance()->PopupQueueFinishedEvent.Remove(this, &FirstLook::PopupsHandler);
  Now();
}

void FirstLook::BetHandler(int betIndex, bool) {
  // Index 0 leaves the handler in place, to wait for a later change.
  if (betIndex == 0) return;
  ICabinetManager::Instance()->BetIndexChangedEvent.Remove(this, &FirstLook::BetHandler);
  Now();
}

}  // namespace Games::Shared
