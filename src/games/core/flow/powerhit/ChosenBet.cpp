#include "ChosenBet.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

void ChosenBet::OnCreated() {
  const auto cabinet = ICabinetManager::Instance();
  if (cabinet) cabinet->BetIndexChangedEvent.Add(this, &ChosenBet::BetIndexChanged);
}

void ChosenBet::BetIndexChanged(int betStop, bool) {
  if (std::exchange(lastTold, betStop) != betStop) Changed(betStop);
}

// Some hear of a new bet before others do. The dash itself always knows.
int ChosenBet::Stop() const { return ICabinetManager::Instance()->GetCurrentDashConfiguration().BetIndex; }

}  // namespace Games::Shared
