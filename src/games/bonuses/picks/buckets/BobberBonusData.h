#pragma once

#include "BucketBonusData.h"

namespace Games::Shared {

// What hangs on a bobber comes up like what is in a bucket.
using BobberBonusPickValueData = BucketBonusPickValueData;
using PresentingBobberPick = PresentingPick;

struct BobberBonusPickCycleData final : GimboRellaPickCycleData {
  std::int64_t Win() const override;
  // The trophy comes last.
  void DeterminePresentationOrder(int seed) override;
  // Whether it is in one of those that the player has picked.
  bool HasTrophy() const { return TrophyPlace().has_value(); }
  // What the trophy has led to, and brought there.
  void SetSubBonusWin(std::int64_t win);

  std::int64_t SubBonusWin = 0;

 private:
  std::optional<int> TrophyPlace() const;
  void CountTotals();
};

// Things with coins in them, and in one of them, maybe, a trophy. It is worth nothing itself, but leads to a bonus of
// its own.
class BobberBonusPickDataHolder : public BucketBonusPickDataHolder {
 public:
  void ParseCycleData(int cycle, const INetworkData& cycleData) override;

 protected:
  Counted<IPickCycleData> CreateNewCycleData() const override { return MakeCounted<BobberBonusPickCycleData>(); }
};

}  // namespace Games::Shared
