#pragma once

#include "casino/model/DataUpdateModel.h"
#include "casino/model/features/ICrashOutModel.h"

namespace Vorq::Casino {

class CrashOutModel : public DataUpdateModel, public virtual ICrashOutModel {
 public:
  void UpdateData(const INetworkData& message) override;

  bool HasEnoughBet() const override { return coinBalance >= totalWager; }
  Casino::FreeSpinType FreeSpinType() const override { return freeSpinType; }
  bool AllowAdWatch() const override;

  Casino::CrashOutType CrashOutType() const override { return crashOutType; }
  std::vector<ProductData> ProductList() const override { return productList; }
  bool ShowQuickReloadToast() const override { return showQuickReloadToast; }
  void RemoveQuickReload() override { showQuickReloadToast = false; }

 private:
  void TakeMachineInfo(const INetworkData& data);
  bool TakeLowestBet(const INetworkData& betStops);  // false when there is none
  void AddPremium();
  void TakeOffer(const INetworkData& products);

  Casino::FreeSpinType freeSpinType = Casino::FreeSpinType::None;
  std::int64_t coinBalance = 0;
  std::int64_t totalWager = 0;  // of the lowest bet
  Casino::CrashOutType crashOutType = Casino::CrashOutType::Default;
  std::vector<ProductData> productList;
  bool showQuickReloadToast = true;
  // A bet that takes part in the casino's jackpot costs more.
  std::string currentGameId;
  bool casinoProgressiveActive = false;
  float progressiveBetMultiplier = 1;
  std::map<std::string, int> progressiveQualifyingBetLookup;  // the lowest such bet of each game
};

}  // namespace Vorq::Casino
