/*
 * Reads the spin sent with the next location and raises its wins together with the name of the
 * machine state.
 */
#include "IncludedWinsFowarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<IncludedWinsFowarder> registeredIncludedWinsFowarder;

void IncludedWinsFowarder::ForwardData(const INetworkData& resultData) {
  const INetworkData next = Find(resultData, "NextLocation", DataType::Object);
  if (!next) return;
  // Has to be set first, since the base class raises ForwardWins, which hands this name on, before
  // it returns.
  includedMachineStateName = TextAt(next, "IncludeMachineState");
  if (const INetworkData state = Find(next, "MachineState", DataType::Object)) WinsForwarder::ForwardData(state);
}

}  // namespace Games::Shared
