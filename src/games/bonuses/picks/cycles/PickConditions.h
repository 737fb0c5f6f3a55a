#pragma once

#include "PickListeners.h"
#include "games/bonuses/picks/buttons/IPickButton.h"
#include "games/bonuses/picks/flows/PickBonusDataForwarder.h"
#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/SetableCondition.h"

// What the flows of a pick bonus branch on. Those that listen have to be among the listeners of its data sender.
namespace Games::Shared {

// How a button stands right now.
class PickButtonCondition : public Component, public virtual IConditional {
 public:
  enum class ButtonStatus { Available, Picked, Enabled, Disabled };

  void Describe(Fields& fields) override { fields(NAMED(pickButton, buttonStatus)); }

  bool Passes() const override { return pickButton && FlowConditionPasses(*pickButton, buttonStatus); }

  Ref<IPickButton> pickButton;
  ButtonStatus buttonStatus = ButtonStatus::Available;

 protected:
  static bool FlowConditionPasses(const IPickButton& button, ButtonStatus statusCheck);
};

class PicksMadeCondition : public ConditionalBase, public virtual IPickedIndicesListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(comparisonAmount, comparison)); }

  void UpdatedPickedIndices(const std::vector<int>& pickedIndices) override { UpdatePasses(int(pickedIndices.size())); }

  int comparisonAmount = 0;
  ComparisonTypes comparison = ComparisonTypes::Equal;

 protected:
  virtual void UpdatePasses(int picksMade);
};

// How many picks are left in the cycle, or by the word of a forwarder.
class PicksRemainingCondition : public ConditionalBase, public virtual IPicksRemainingListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(comparisonAmount, comparison, pickBonusDataForwarder)); }

  void UpdatePicksRemaining(int picksRemaining) override { UpdatePasses(picksRemaining); }

  int comparisonAmount = 0;
  ComparisonTypes comparison = ComparisonTypes::Equal;
  Ref<IPickBonusDataForwarder> pickBonusDataForwarder;

 protected:
  void OnStarted() override;
  virtual void UpdatePasses(int currentPicksRemaining);

 private:
  void PickBonusDataReceived(const IPickBonusData& data) { UpdatePasses(data.PicksRemaining); }
};

// What all picks have won so far.
class CurrentWinAmountCondition : public ConditionalBase, public virtual ITotalPickWinDataListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(numberToCheck, comparisonToUse)); }

  void UpdateTotalPickWin(std::int64_t win) override;

  std::int64_t numberToCheck = 0;
  ComparisonTypes comparisonToUse = ComparisonTypes::Equal;
};

// Whether the cycle ended with this button.
class LastPickedPickCondition : public ConditionalBase,
                                public virtual IPicksPerCycleListener,
                                public virtual IPickedIndicesListener,
                                public virtual IAllPickDataUpdatedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickButton)); }

  void UpdatePicksPerCycle(int picksPerCycle) override { totalPickCount = picksPerCycle; }
  void UpdatedPickedIndices(const std::vector<int>& pickedIndices) override { picked = pickedIndices; }
  void AllPickdataUpdated() override;

  Ref<IPickButton> pickButton;

 private:
  std::vector<int> picked;
  int totalPickCount = 0;
};

// Whether the player comes back just before the summary.
class PickSummaryPowerHitCondition : public ConditionalBase, public virtual IPickPowerHitStateListener {
 public:
  void UpdatePowerHitState(bool playSummary) override { SetPasses(playSummary); }
};

// The number of the cycle, from 1.
class RoundNumberCondition : public SetableCondition, public virtual ICurrentPickCycleIndexDataListener {
 public:
  void Describe(Fields& fields) override;

  void UpdataCurrentCycleIndex(int cycle) override;

  int roundNumberToCheck = 1;
  ComparisonTypes comparisonToUse = ComparisonTypes::Equal;
};

// How many cycles follow this one.
class RoundsRemainingCondition : public ConditionalBase, public virtual IRoundsRemainingListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(roundsRemainingToCheck, comparisonToUse)); }

  void UpdateRoundsRemaining(int roundsRemaining) override;

  int roundsRemainingToCheck = 1;
  ComparisonTypes comparisonToUse = ComparisonTypes::Equal;
};

}  // namespace Games::Shared
