#pragma once

#include "games/bonuses/picks/cycles/PickDisplays.h"
#include "games/core/data/ShortCoins.h"

// What lies in the baskets: free games, or how many times they pay.
namespace Games::SorelLinne {

using namespace Shared;

struct FreeGamesPickValueData {
  std::int64_t PickValue = 0;
};

// There may be more baskets than things to put into them, and the other way round.
class FreeGamesPickValueDataHolder : public PickValueDataHolderBase<FreeGamesPickValueData> {
 public:
  FreeGamesPickValueDataHolder() { dealsAsFarAsItGoes = true; }

  void ParseCycleData(int cycle, const INetworkData& cycleData) override;
  std::int64_t CalculateCycleWin(int cycle) const override;
};

class FreeGamesRetriggerPickValueDisplay : public PickValueDisplayBase<FreeGamesPickValueData> {
 protected:
  std::string GetTextForPick(int, const FreeGamesPickValueData& pickInfo) const override {
    return ShortCoins(pickInfo.PickValue, true);
  }
};

// With a word behind it: "8 GAMES".
class FreeGamesPickValueDisplay : public FreeGamesRetriggerPickValueDisplay {
 public:
  void Describe(Fields& fields) override;

  std::string postfixString;

 protected:
  std::string GetTextForPick(int pickIndex, const FreeGamesPickValueData& pickInfo) const override;
};

// What the player has picked first. The others don't count.
class PickMeterValueDisplay : public Component, public virtual IPickValueDataListener<FreeGamesPickValueData> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(textAreas, postfixString)); }

  void UpdatePickValueData(const Picks& pickData) override;

  std::vector<Ref<Label>> textAreas;
  std::string postfixString;
};

}  // namespace Games::SorelLinne
