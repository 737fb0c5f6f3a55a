#pragma once

#include "games/bonuses/picks/cycles/PickDisplays.h"
#include "games/titles/MidvoLarro/MarkedPickCondition.h"

// What lies in the holes under the rainbow.
namespace Games::MidvoLarro {

struct CACPickValueData {
  std::int64_t PickValue = 0;  // coins
  bool RainbowPick = false;    // the rainbow ends there, and begins again
};

class CACPickValueDataHolder : public Shared::PickValueDataHolderBase<CACPickValueData> {
 public:
  void ParseCycleData(int cycle, const Shared::INetworkData& cycleData) override;
  std::int64_t CalculateCycleWin(int cycle) const override;
};

class CACPickValueDisplay : public Shared::PickValueDisplayBase<CACPickValueData> {
 protected:
  std::string GetTextForPick(int pickIndex, const CACPickValueData& pickInfo) const override;
};

class RainbowPickCondition : public MarkedPickCondition<CACPickValueData> {
 protected:
  bool IsMarked(const CACPickValueData& value) const override { return value.RainbowPick; }
};

}  // namespace Games::MidvoLarro
