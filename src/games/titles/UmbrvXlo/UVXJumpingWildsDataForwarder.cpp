/*
 * Reads the jumping wilds and their multipliers for both sections out of a reply and hands them to
 * the DataReceived listeners. ExtractData fills the four lists through ReadPairs, and ForwardData
 * raises the event unless the data is no object.
 */
#include "UVXJumpingWildsDataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::UmbrvXlo {

using namespace DataForwarderUtility;

static const Registered<UVXJumpingWildsDataForwarder> registeredUVXJumpingWildsDataForwarder;

void UVXJumpingWildsDataForwarder::ForwardData(const INetworkData& networkData) {
  if (const auto parameters = ExtractData(networkData)) DataReceived(*parameters);
}

static IJumpingWildDataParameters::Pairs ReadPairs(const INetworkData& section, const char* name) {
  IJumpingWildDataParameters::Pairs pairs;
  const INetworkData list = Find(section, name, DataType::Array);
  // A missing list is read as an empty one, so a section without wilds gives no pairs.
  for (const INetworkData& each : list ? list.ChildData() : std::vector<INetworkData>()) {
    // Entries that are too short are left out and further numbers are ignored: [[3, 9], [4], [5,
    // 6, 7]] gives (3, 9) and (5, 6).
    if (Is(each, DataType::IntArray) && each.ChildCount() >= 2) {
      pairs.emplace_back(each[0].GetIntData(), each[1].GetIntData());
    }
  }
  return pairs;
}

std::optional<IJumpingWildDataParameters> UVXJumpingWildsDataForwarder::ExtractData(const INetworkData& data) const {
  if (!Is(data, DataType::Object)) return {};
  const INetworkData zozidu = data["ZoziduGame"], duvod = data["DuvodGame"];
  IJumpingWildDataParameters parameters;
  parameters.zoziduJumpingWildLocations = ReadPairs(zozidu, "JumpingWilds");
  parameters.zoziduMultiplierInformation = ReadPairs(zozidu, "Multipliers");
  parameters.duvodJumpingWildLocations = ReadPairs(duvod, "JumpingWilds");
  parameters.duvodMultiplierInformation = ReadPairs(duvod, "Multipliers");
  return parameters;
}

}  // namespace Games::UmbrvXlo
