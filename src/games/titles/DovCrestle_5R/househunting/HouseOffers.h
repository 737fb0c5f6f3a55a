#pragma once

#include "games/bonuses/picks/buttons/IPickButton.h"
#include "games/bonuses/picks/cycles/PickDataHolder.h"
#include "games/core/data/BetInfoForwarder.h"

// What is offered for the houses on the reels: one of them in each round.
namespace Games::DovCrestle_5R {

using namespace Shared;

struct HouseHuntingBonusPickValueData {
  std::int64_t PickValue = 0;  // also a rejected offer is paid
  bool OfferRejected = false;
};

class HouseHuntingBonusPickValueDataHolder : public PickValueDataHolderBase<HouseHuntingBonusPickValueData> {
 public:
  HouseHuntingBonusPickValueDataHolder() { dealsAsFarAsItGoes = true; }

  void Describe(Fields& fields) override { fields(NAMED(betInfoForwarder)); }

  void ParseCycleData(int cycle, const INetworkData& cycleData) override;
  // There may be more houses than offers, or fewer. One that has split gets none.
  bool RequestDataForPicks(int cycle, const std::vector<int>& pickedIndices,
                           const std::optional<std::vector<int>>& nonPickedIndices) override;
  std::int64_t CalculateCycleWin(int cycle) const override;
  // The houses that have split before that round.
  std::vector<int> RejectedBefore(int cycle) const;

  Ref<BetInfoForwarder> betInfoForwarder;

 protected:
  void OnCreated() override;

 private:
  void OnBetInfoReceived(const IBetInfo& betInfo) { totalWager = betInfo.TotalWager; }

  std::int64_t totalWager = 0;
};

// A house that has split stays out of play in all later rounds.
class HouseHuntingBonusPickDataHolder : public PickDataHolder {
 public:
  void Describe(Fields& fields) override;

  void RequestPowerhitData(const INetworkData& powerhitData) override;
  bool StartNextCycle() override;
  void SetAvailablePicks(int cycle);

  Ref<IPickButtonContainer> pickButtonContainer;

 protected:
  Counted<IPickCycleData> GetCycleData(int cycle) override;
  void ParseCyclePickData(int cycle, const INetworkData& data) override;
  bool ParsePowerhitData(const INetworkData& gameData) override;
};

}  // namespace Games::DovCrestle_5R
