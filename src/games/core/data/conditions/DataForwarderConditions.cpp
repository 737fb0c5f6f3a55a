/*
 * Judges forwarded values; the existence check here looks for any of several children below the
 * node.
 */
#include "DataForwarderConditions.h"

namespace Games::Shared {

static const Registered<IntDataForwarderCondition> registeredIntDataForwarderCondition;
static const Registered<LongDataForwarderCondition> registeredLongDataForwarderCondition;
static const Registered<DataExistsConditional> registeredDataExistsConditional;

void DataExistsConditional::ForwardData(const INetworkData& networkData) {
  const bool exists = std::any_of(dataPaths.begin(), dataPaths.end(), [&](const std::string& name) {
    return bool(DataForwarderUtility::Find(networkData, name));
  });
  // With checkExists false and no child found, false == false passes; one child found makes it
  // fail.
  SetPasses(exists == checkExists);
}

}  // namespace Games::Shared
