/*
 * Reads strips and visible rows from the description of the reels, keeps them together and tells
 * them. Both must be there, or the last ones stay and nobody is told.
 */
#include "ReelStripsDataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<ReelStripsDataForwarder> registeredReelStripsDataForwarder;

void ReelStripsDataForwarder::ForwardData(const INetworkData& networkData) {
  const INetworkData strips = Find(networkData, "Strips");
  const INetworkData rows = Find(networkData, "Rows");
  if (!strips || !rows) return;
  // Reels may differ in their height: then the highest counts.
  const std::vector<int> heights =
      Is(rows, DataType::IntArray) ? rows.GetIntArrayData() : std::vector{rows.GetIntData()};
  // Rows of 3 give 3, and rows of [3, 4, 5] give 5. Both fields are replaced together before
  // listeners hear of it.
  reelInfo = {ReadSymbolNames(strips), std::ranges::max(heights)};
  InvokeDataReceived();
}

}  // namespace Games::Shared
