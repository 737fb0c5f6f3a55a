#pragma once

#include "UVXConstants.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// The wilds that jump from one section to the other after a spin.
struct IJumpingWildDataParameters {
  using Pairs = std::vector<std::pair<int, int>>;

  // Those that land in a section: from which location of the other one, and where.
  const Pairs& JumpingWildLocations(UVXConstants::ReelSection landing) const {
    return landing == UVXConstants::ReelSection::ZOZIDU ? zoziduJumpingWildLocations : duvodJumpingWildLocations;
  }
  // What they multiply there: location and multiplier.
  const Pairs& MultiplierInformation(UVXConstants::ReelSection landing) const {
    return landing == UVXConstants::ReelSection::ZOZIDU ? zoziduMultiplierInformation : duvodMultiplierInformation;
  }

  // 1 where nothing is said; the last word counts.
  int MultiplierAt(UVXConstants::ReelSection landing, int location) const {
    int multiplier = 1;
    for (const auto& [place, times] : MultiplierInformation(landing))
      multiplier = place == location ? times : multiplier;
    return multiplier;
  }

  Pairs zoziduJumpingWildLocations, zoziduMultiplierInformation;
  Pairs duvodJumpingWildLocations, duvodMultiplierInformation;
};

// Reads them from the part of a reply that has both sections:
//
//   "ZoziduGame": { "JumpingWilds": [ [3, 9] ], "Multipliers": [ [9, 2] ] }, "DuvodGame": {}
class UVXJumpingWildsDataForwarder : public Component,
                                     public virtual IDataForwarder,
                                     public virtual IDataReceived<IJumpingWildDataParameters> {
 public:
  void ForwardData(const INetworkData& networkData) override;

 protected:
  // Nothing when the reply has no such part.
  virtual std::optional<IJumpingWildDataParameters> ExtractData(const INetworkData& data) const;
};

}  // namespace Games::UmbrvXlo
