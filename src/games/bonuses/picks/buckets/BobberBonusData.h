#pragma once

#include "BucketBonusData.h"

namespace Games::Shared {

struct BobberBonusPickCycleData final : GimboRellaPickCycleData {
  // The trophy comes last.
  void DeterminePresentationOrder(int seed) override;
  // Whether it is in one of those that the player has picked.
  bool HasTrophy() const;

  std::vector<bool> Trophies;  // like the pick values
};

// Things with coins in them, and in one of them, maybe, a trophy. It is worth nothing itself, but leads to a bonus of
// its own.
class BobberBonusPickDataHolder final : public BucketBonusPickDataHolder {
 public:
  void ParseCycleData(int cycle, const INetworkData& cycleData) override;

 protected:
  Counted<IPickCycleData> CreateNewCycleData() const override { return MakeCounted<BobberBonusPickCycleData>(); }
};

}  // namespace Games::Shared
