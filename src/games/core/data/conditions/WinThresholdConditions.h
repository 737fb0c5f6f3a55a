#pragma once

#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IBetInfoForwarder.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IToldOnlyWhenNamed.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/data/wins/IManualUpdateWinsListener.h"
#include "games/core/data/wins/ThresholdType.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/ICleanup.h"

// Conditions on how large a win is against its bet.
namespace Games::Shared {

// Whether a win is so many times its bet.
class WinAgainstBetCondition : public Component, public virtual IConditional {
 public:
  bool Passes() const override;

  ComparisonTypes comparison = ComparisonTypes::GreaterThanEqualTo;
  Ref<IBetInfoForwarder> betForwarder;
  int threshold = 0;           // in bets
  float bonusBetPremium = -1;  // with a bonus bet it takes that much more, as a share; below 0 it doesn't
  ConditionObject bonusBetActiveCondition;

 protected:
  void OnCreated() override;
  virtual void OnBetInfoReceived(const IBetInfo& betInfo) { Set(betAmount, betInfo.TotalWager); }
  virtual void InvokeConditionChangedEvent() { ConditionChangedEvent(Passes()); }
  // Changes an amount, and tells when that changes the answer.
  void Set(std::int64_t& amount, std::int64_t value);

  std::int64_t betAmount = 0, winAmount = 0;
};

// Most shall know the win until the next one, whatever the server says meanwhile.
class WinThresholdCondition : public WinAgainstBetCondition,
                              public virtual IPreDataForwardedListener,
                              public virtual IToldOnlyWhenNamed,
                              public virtual IManualUpdateWinsListener {
 public:
  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override { winAmount = 0; }
  void UpdateWinsList(const WinList& newWins) override { OnWinDataReceived(newWins); }

  Shared::ThresholdType thresholdType = ThresholdType::TotalWin;
  Ref<WinsForwarder> winsForwarder;
  Ref<IDataReceived<std::int64_t>> winReceivedObject;  // tells the win as a number

 protected:
  void OnCreated() override;
  virtual void OnWinDataReceived(const WinList& wins);
  void OnBetInfoReceived(const IBetInfo& betInfo) override;

 private:
  void OnWinReceived(std::int64_t win) { Set(winAmount, win); }
};

// The same for a win that a generic forwarder picks out of the reply.
class GenericWinThresholdCondition : public ConditionalBase, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void Cleanup() override;

  ComparisonTypes comparisonType = ComparisonTypes::Equal;
  float thresholdValue = 0;  // in bets
  Ref<GenericDataForwarderBase> genericWinForwarder;
  std::string dataName;
  Ref<IBetInfoForwarder> betForwarder;
  float bonusBetPremium = -1;  // what the player bets with the bonus, as a multiple of the bet
  ConditionObject bonusBetActiveCondition;

 protected:
  void OnCreated() override;

 private:
  void TotalWinValueReceived(const ForwarderData& data);
  void BetInfoReceived(const IBetInfo& betInfo);
  void CheckPasses();

  std::int64_t totalWinValue = 0;
  std::int64_t betValue = 0;
};

// The same in whole bets, and only more will do.
class BonusWinThresholdCondition : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override;

  bool Passes() const override;

  int winThreshold = 0;
  Ref<IBetInfoForwarder> betInfoForwarder;
  Ref<GenericDataForwarderBase> winData;
  std::string winDataName;

 protected:
  void OnStarted() override;

 private:
  void BetInfoReceived(const IBetInfo& info) { totalWager = info.TotalWager; }

  std::int64_t totalWager = 0;
};

}  // namespace Games::Shared
