#include "SetBetIndexOnPowerhit.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

static const Registered<SetBetIndexOnPowerhit> registeredSetBetIndexOnPowerhit;

void SetBetIndexOnPowerhit::OnCreated() {
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &SetBetIndexOnPowerhit::BetInfoHandler);
}

void SetBetIndexOnPowerhit::OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) {
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  if (currentBetStop) cabinet->SetBetIndex(*currentBetStop, true, false);
}

}  // namespace Games::Shared
