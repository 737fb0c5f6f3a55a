#pragma once

#include "FishingRecord.h"
#include "games/bonuses/picks/cycles/PickDataHolder.h"
#include "games/core/data/ReplyValueForwarders.h"

// The player chooses a lake.
namespace Games::MarrelOzzo {

// What a pick leads to the server says, unless it is known already.
class FishingBonusPickDataHolder : public PickDataHolder {
 public:
  void RequestPickData() override;
};

class FishingBonusLocationPickDataHolder : public FishingBonusPickDataHolder {
 protected:
  Items GeneratePowerHitData(bool startSummary) const override;
};

// What a lake pays for one of the ways that have won it.
class InitiationsMeterForwarder final : public MeterDataForwarder {
 protected:
  std::int64_t ExtractValue(const INetworkData& networkData) const override;
};

}  // namespace Games::MarrelOzzo
