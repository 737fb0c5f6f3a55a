/*
 * Sorts incoming arrays by type: strings are kept as names, integers as 64-bit values. The field
 * is filled before its event fires, so listeners may read either; other types are ignored.
 */
#include "BonusPickScreenDataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<BonusPickScreenDataForwarder> registeredBonusPickScreenDataForwarder;

void BonusPickScreenDataForwarder::ForwardData(const INetworkData& networkData) {
  if (Is(networkData, DataType::StringArray)) {
    PickNames = networkData.GetStringArrayData();
    OnPickNamesReceived(PickNames);
  } else if (Is(networkData, DataType::IntArray)) {
    PickValues = networkData.GetLongArrayData();
    OnPickValuesReceived(PickValues);
  }
}

}  // namespace Games::Shared
