/*
 * Ties one kind of pick value to the classes that parse, sum, show and test it, all through the
 * shared pick templates.
 */
#pragma once

#include "games/bonuses/picks/cycles/PickDisplays.h"
#include "games/titles/MidvoLarro/MarkedPickCondition.h"

// What a dart hits.
namespace Games::MidvoLarro {

struct BPPickValueData {
  std::int64_t Award = 0;  // coins
  bool Collect = false;    // the player goes home with what he has
};

class BPPickValueDataHolder : public Shared::PickValueDataHolderBase<BPPickValueData> {
 public:
  void ParseCycleData(int cycle, const Shared::INetworkData& cycleData) override;
  std::int64_t CalculateCycleWin(int cycle) const override;
};

class BPPickValueDisplay : public Shared::PickValueDisplayBase<BPPickValueData> {
 protected:
  std::string GetTextForPick(int pickIndex, const BPPickValueData& pickInfo) const override;
};

// Passes when the watched pick has Collect set. With pickIndex below 0 that is the pick of the
// button above, or pick 0 if there is no such button.
class CollectCondition : public MarkedPickCondition<BPPickValueData> {
 protected:
  bool IsMarked(const BPPickValueData& value) const override { return value.Collect; }
};

}  // namespace Games::MidvoLarro
