#pragma once

#include "FreeGamesParametersForwarder.h"
#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/conditions/WinThresholdConditions.h"

// What the flows of free games branch on. Each answer is that of the last reply; before the first one it is no.
namespace Games::Shared {

// Compares one of the server's numbers with one that the scene names.
class FreeGamesConditionBase : public ConditionalBase {
 public:
  Ref<FreeGamesParametersForwarder> forwarder;
  ComparisonTypes comparison = ComparisonTypes::Equal;
  std::int64_t compareValue = 0;

 protected:
  void OnCreated() override;
  virtual std::int64_t Measured(const IFreeGamesParameters& parameters) const = 0;
  void CompareWith(std::int64_t measured) {
    SetPasses(ComparisonTypeUtils::Compare(comparison, measured, compareValue));
  }

 private:
  void ParametersReceived(const IFreeGamesParameters& parameters) { CompareWith(Measured(parameters)); }
};

class FreeGamesRemainingConditional : public FreeGamesConditionBase {
 public:
  void Describe(Fields& fields) override;

 protected:
  std::int64_t Measured(const IFreeGamesParameters& parameters) const override { return parameters.FreeGamesRemaining; }
};

class FreeGamesUsedConditional : public FreeGamesConditionBase {
 public:
  void Describe(Fields& fields) override;

 protected:
  std::int64_t Measured(const IFreeGamesParameters& parameters) const override { return parameters.FreeGamesUsed; }
};

class FreeGamesWinAmountCondition : public FreeGamesConditionBase {
 public:
  void Describe(Fields& fields) override;

 protected:
  std::int64_t Measured(const IFreeGamesParameters& parameters) const override { return parameters.TotalBonusWin; }
};

// How many games this spin has added.
class FreeGamesRetriggerAmountConditional : public FreeGamesConditionBase {
 public:
  void Describe(Fields& fields) override;

 protected:
  std::int64_t Measured(const IFreeGamesParameters& parameters) const override {
    return parameters.AdditionalFreeGamesAwarded;
  }
};

// Whether it has added any. Some games tell that elsewhere in their replies; the latest word counts.
class FreeGamesRetriggeredCondition : public FreeGamesRetriggerAmountConditional {
 public:
  FreeGamesRetriggeredCondition() { comparison = ComparisonTypes::GreaterThan; }
  void Describe(Fields& fields) override;

  Ref<GenericDataForwarderBase> dataForwarder;
  std::string freeGamesRetriggeredPathName = "FreeGamesRetriggered";

 protected:
  void OnCreated() override;

 private:
  void GenericDataReceived(const ForwarderData& data);
};

// Whether the free games have won so many times the bet.
class FreeGamesWinThresholdCondition : public WinAgainstBetCondition {
 public:
  void Describe(Fields& fields) override;

  Ref<FreeGamesParametersForwarder> freeGamesForwarder;

 protected:
  void OnCreated() override;
  virtual void OnWinDataReceived(const IFreeGamesParameters& parameters) { Set(winAmount, parameters.TotalBonusWin); }
};

}  // namespace Games::Shared
