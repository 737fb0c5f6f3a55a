/*
 * Keeps and tells the reel stops. The data handed in must itself be the list of numbers; anything
 * else is ignored, and the last stops remain.
 */
#include "ReelStopsDataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<ReelStopsDataForwarder> registeredReelStopsDataForwarder;

void ReelStopsDataForwarder::ForwardData(const INetworkData& networkData) {
  if (!Is(networkData, DataType::IntArray)) return;
  reelStops = networkData.GetIntArrayData();
  DataReceived(reelStops);
}

}  // namespace Games::Shared
