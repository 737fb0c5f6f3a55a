/*
 * Turns the cabinet's win rollup events and the wedge type in network data into conditions. The
 * forwarder hands one wedge type to its whole list, and each condition compares it with its own.
 */
#include "ZenKoraConditions.h"

#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::ZnKra_5R {

static const Registered<CabinetRollupCompleteCondition> registeredCabinetRollupCompleteCondition;
static const Registered<WedgeTypeCondition> registeredWedgeTypeCondition;
static const Registered<WedgeTypeForwarder> registeredWedgeTypeForwarder;

void CabinetRollupCompleteCondition::OnStarted() {
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  cabinet->WinRollupStartedEvent.Add(this, &CabinetRollupCompleteCondition::OnCabinetRollupStarted);
  cabinet->WinRollupCompleteEvent.Add(this, &CabinetRollupCompleteCondition::OnCabinetRollupComplete);
}

void WedgeTypeForwarder::ForwardData(const INetworkData& node) {
  const int wedgeType = static_cast<int>(DataForwarderUtility::LongAt(node, "WedgeType", -1));
  // Data without a wedge type leaves the conditions as they were. A type of 2 makes those that
  // check for 2 pass and the others fail.
  if (wedgeType == -1) return;
  for (const Ref<WedgeTypeCondition>& condition : wedgeTypeConditions) {
    if (condition) condition->UpdateWedgeType(wedgeType);
  }
}

}  // namespace Games::ZnKra_5R
