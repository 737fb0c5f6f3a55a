/*
 * Saves the coin count and the tracker panel's data as one list. SaveCoinCount only remembers the
 * count; it and the panel's two events lead to AppendSaveDataToSpin, which decides whether to hand
 * the count to the base class. A panel that is not there at the start is awaited through
 * StaticObjectManager.
 */
#include "UVXCoinPotController.h"

#include "games/core/flow/StaticObjectManager.h"

namespace Games::UmbrvXlo {

static const Registered<UVXCoinPotController> registeredUVXCoinPotController;

void UVXCoinPotController::Describe(Fields& fields) {
  CoinPotController::Describe(fields);
  fields(NAMED(trackerPanel));
}

void UVXCoinPotController::OnStarted() {
  CoinPotController::OnStarted();
  if (!trackerPanel) trackerPanel = StaticObjectManager::GetObject<UVXvsTrackerPanel>();
  if (trackerPanel) {
    HearTrackerPanel();
  } else {
    StaticObjectManager::OnObjectAdded.Add(this, &UVXCoinPotController::OnStaticObjectAdded);
  }
}

void UVXCoinPotController::OnStaticObjectAdded(const std::string&, SceneObject& object) {
  trackerPanel = object.Get<UVXvsTrackerPanel>();
  // An object without a panel leaves the pointer null, and the wait goes on.
  if (!trackerPanel) return;
  // Taken off at the first find, or the next object without a panel would reset the pointer to
  // null.
  StaticObjectManager::OnObjectAdded.Remove(this, &UVXCoinPotController::OnStaticObjectAdded);
  HearTrackerPanel();
}

void UVXCoinPotController::HearTrackerPanel() {
  trackerPanel->OnInitialized.Add(this, &UVXCoinPotController::AppendSaveDataToSpin);
  trackerPanel->OnDataUpdated.Add(this, &UVXCoinPotController::AppendSaveDataToSpin);
}

void UVXCoinPotController::SaveCoinCount(int numCoins, bool) {
  powerhitCoinCount = numCoins;
  AppendSaveDataToSpin();
}

void UVXCoinPotController::AppendSaveDataToSpin() {
  const bool bothAreKnown = powerhitCoinCount >= 0 && (!trackerPanel || trackerPanel->Initialized());
  // The base class must be named here: a plain call would come back to the override above and
  // never end.
  if (bothAreKnown) CoinPotController::SaveCoinCount(powerhitCoinCount, false);
}

std::vector<INetworkData> UVXCoinPotController::PersistentItems(int numCoins) const {
  auto items = CoinPotController::PersistentItems(numCoins);
  // The panel's data goes behind the base class's own items.
  if (trackerPanel) items.push_back(trackerPanel->PowerhitData());
  return items;
}

}  // namespace Games::UmbrvXlo
