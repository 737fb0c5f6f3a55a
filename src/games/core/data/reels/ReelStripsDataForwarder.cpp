#include "ReelStripsDataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<ReelStripsDataForwarder> registeredReelStripsDataForwarder;

void ReelStripsDataForwarder::ForwardData(const INetworkData& networkData) {
  const INetworkData strips = Find(networkData, "Strips");
  const INetworkData rows = Find(networkData, "Rows");
  if (!strips || !rows) return;
  reelInfo = {ReadSymbolNames(strips), rows.GetIntData()};
  InvokeDataReceived();
}

}  // namespace Games::Shared
