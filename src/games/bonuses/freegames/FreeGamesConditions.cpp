#include "FreeGamesConditions.h"

namespace Games::Shared {

static const Registered<FreeGamesRemainingConditional> registeredFreeGamesRemainingConditional;
static const Registered<FreeGamesUsedConditional> registeredFreeGamesUsedConditional;
static const Registered<FreeGamesWinAmountCondition> registeredFreeGamesWinAmountCondition;
static const Registered<FreeGamesRetriggerAmountConditional> registeredFreeGamesRetriggerAmountConditional;
static const Registered<FreeGamesRetriggeredCondition> registeredFreeGamesRetriggeredCondition;
static const Registered<FreeGamesWinThresholdCondition> registeredFreeGamesWinThresholdCondition;

void FreeGamesConditionBase::OnCreated() {
  if (forwarder) forwarder->DataReceived.Add(this, &FreeGamesConditionBase::ParametersReceived);
}

void FreeGamesRemainingConditional::Describe(Fields& fields) {
  fields("freeGamesForwarder, comparisonType, compareValue", forwarder, comparison, compareValue);
}

void FreeGamesUsedConditional::Describe(Fields& fields) {
  fields("freeGamesForwarder, comparisonType, compareValue", forwarder, comparison, compareValue);
}

void FreeGamesWinAmountCondition::Describe(Fields& fields) {
  fields("freeGamesForwarder, comparisonType, amountToCheck", forwarder, comparison, compareValue);
}

void FreeGamesRetriggerAmountConditional::Describe(Fields& fields) {
  fields("freeGamesParametersForwarder, comparison, amountToCompareTo", forwarder, comparison, compareValue);
}

void FreeGamesRetriggeredCondition::Describe(Fields& fields) {
  fields("freeGamesParametersForwarder, comparison, retriggerAmount", forwarder, comparison, compareValue);
  fields(NAMED(dataForwarder, freeGamesRetriggeredPathName));
}

void FreeGamesRetriggeredCondition::OnCreated() {
  FreeGamesRetriggerAmountConditional::OnCreated();
  if (dataForwarder) dataForwarder->onDataReceived.Add(this, &FreeGamesRetriggeredCondition::GenericDataReceived);
}

void FreeGamesRetriggeredCondition::GenericDataReceived(const ForwarderData& data) {
  CompareWith(data.FetchData<int>(freeGamesRetriggeredPathName).value_or(-1));
}

// The win against the bet

void FreeGamesWinThresholdCondition::Describe(Fields& fields) {
  fields(NAMED(freeGamesForwarder, betForwarder, threshold, bonusBetPremium, bonusBetActiveCondition));
}

void FreeGamesWinThresholdCondition::OnCreated() {
  WinAgainstBetCondition::OnCreated();
  if (freeGamesForwarder) {
    freeGamesForwarder->DataReceived.Add(this, &FreeGamesWinThresholdCondition::OnWinDataReceived);
  }
}

}  // namespace Games::Shared
