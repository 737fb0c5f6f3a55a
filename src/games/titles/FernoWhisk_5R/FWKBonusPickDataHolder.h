#pragma once

#include "FWKWheelBonusParametersForwarder.h"
#include "FWKWheelPointerController.h"
#include "games/bonuses/picks/cycles/PickDataHolder.h"

namespace Games::FernoWhisk_5R {

// Everything that the player picks here: which bonus he wants, how many gems he may have, the gems, and the boxes of
// the wheel. Gems, boxes and the wheel are parts of one bonus, so that what was saved of them is kept together.
class FWKBonusPickDataHolder : public PickDataHolder {
 public:
  enum class BonusPickType { BonusChoice, FreeGamesChoice, WheelBonusChoice, GemPick, WheelSubBonus };

  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& resultData) override;
  void RequestPickData() override;
  void RequestPowerhitData(const INetworkData& powerhitData) override;
  void ResetData() override;

  // The boxes of the spin that the player sees.
  void ParseSavedCycleData(bool isPowerHit);

  // What is saved of gems, boxes and wheel, by the names of their objects.
  static void SetPowerHitData(const INetworkData& gameData);
  static void AddPowerhitData(const std::string& name, Items nodes);
  static Items GenerateCombinedPowerHitData();
  static void SendRazazeWheelPowerHitRequest(int wheelSpin, bool subBonusPlayed);
  // The bonus is over, or another player may come.
  static void ForgetPowerhitData() { powerhitNetworkData.clear(); }

  bool makePickRequest = true;  // else every pick counts at once
  Ref<FWKWheelBonusParametersForwarder> roundsWheelParametersForwarder;
  Ref<FWKWheelPointerController> wheelPointerController;
  BonusPickType bonusPickType = BonusPickType::BonusChoice;
  bool sendPowerHitData = true;

 protected:
  void OnDestroyed() override { ForgetPowerhitData(); }

  void SavePowerHitData(bool startSummary) override;
  Items GeneratePowerHitData(bool startSummary) const override;
  void ParseCyclePickData(int cycle, const INetworkData& data) override;
  void SendPickRequest() override;

 private:
  bool IsPartOfTheWheel() const {
    return bonusPickType == BonusPickType::GemPick || bonusPickType == BonusPickType::WheelSubBonus;
  }
  void GivePicksToPointer();

  std::vector<INetworkData> savedData;  // of the wheel, spin by spin

  static inline std::vector<std::pair<std::string, Items>> powerhitNetworkData;
};

// What lies behind them is a plain list.
class FWKLongPickValueDataHolder : public LongPickValueDataHolder {
 public:
  void ParseCycleData(int cycle, const INetworkData& cycleData) override;
};

}  // namespace Games::FernoWhisk_5R
