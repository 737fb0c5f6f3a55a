#pragma once

#include "casino/model/DataUpdateModel.h"
#include "casino/model/FeatureModels.h"

namespace Vorq::Casino {

class CrashOutModel : public DataUpdateModel, public virtual ICrashOutModel {
 public:
  void UpdateData(const INetworkData& message) override;

  bool HasEnoughBet() const override { return coinBalance >= totalWager; }
  Casino::FreeSpinType FreeSpinType() const override { return freeSpinType; }

 private:
  void TakeMachineInfo(const INetworkData& data);
  void TakeLowestBet(const INetworkData& betStops);
  void AddPremium();

  Casino::FreeSpinType freeSpinType = Casino::FreeSpinType::None;
  std::int64_t coinBalance = 0;
  std::int64_t totalWager = 0;  // of the lowest bet
  // A bet that takes part in the casino's jackpot costs more.
  std::string currentGameId;
  bool casinoProgressiveActive = false;
  float progressiveBetMultiplier = 1;
  std::map<std::string, int> progressiveQualifyingBetLookup;  // the lowest such bet of each game
};

}  // namespace Vorq::Casino
