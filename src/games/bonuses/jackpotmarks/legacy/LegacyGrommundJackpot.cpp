/*
 * Ties jackpot marks that stand in a game's own scene to that game. The manager is mostly a holder
 * of settings, from which the availability takes its game name when it is enabled. The conditions
 * are polled: some ask the availability or the data at that moment, while two latch an event and
 * give it up to the first question. The delay controller asks its condition at the start of a run
 * and hands the work to one of two steps.
 */
#include "LegacyGrommundJackpot.h"

#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;

static const Registered<LegacyGrommundJackpotManager> registeredLegacyGrommundJackpotManager;
static const Registered<LegacyGrommundJackpotAvailability> registeredLegacyGrommundJackpotAvailability;
static const Registered<LegacyGrommundJackpotEligibilityCondition> registeredLegacyGrommundJackpotEligibilityCondition;
static const Registered<LegacyGrommundJackpotWinCondition> registeredLegacyGrommundJackpotWinCondition;
static const Registered<LegacyGrommundJackpotIdleRestartCondition> registeredLegacyGrommundJackpotIdleRestartCondition;
static const Registered<LegacyGrommundJackpotPopupClosedCondition> registeredLegacyGrommundJackpotPopupClosedCondition;
static const Registered<LegacyGrommundJackpotEligibleDelayController>
    registeredLegacyGrommundJackpotEligibleDelayController;

void LegacyGrommundJackpotManager::Describe(Fields& fields) {
  fields(NAMED(gameName, reelContainer, gameRulesController, lastEligibleIndexOverride, symbolPriorityList,
               groupedSymbolPriorityList, randomizeSymbolPriorityList, reelStopPositions));
}

std::vector<std::vector<std::string>> LegacyGrommundJackpotManager::GroupedSymbolPriorityList() const {
  std::vector<std::vector<std::string>> groups;
  for (const StringList& group : groupedSymbolPriorityList) groups.push_back(group.innerList);
  return groups;
}

void LegacyGrommundJackpotAvailability::Describe(Fields& fields) {
  JackpotAvailability::Describe(fields);
  fields(NAMED(legacyGrommundJackpotManager));
}

void LegacyGrommundJackpotAvailability::OnEnabled() {
  // Set before the base enables, so that the base finds the manager's name in place. Without a
  // manager the name set here stays.
  if (legacyGrommundJackpotManager) gameNameProgressive = legacyGrommundJackpotManager->gameName;
  JackpotAvailability::OnEnabled();
}

void LegacyGrommundJackpotIdleRestartCondition::OnCreated() {
  // Without an availability nothing sets the latch, so the condition does not pass.
  if (!availability) return;
  availability->AvailabilityUpdatedEvent.Add(this, &LegacyGrommundJackpotIdleRestartCondition::AvailabilityHandler);
}

void LegacyGrommundJackpotPopupClosedCondition::OnCreated() {
  ICasinoManager::Instance()->PopupQueueFinishedEvent.Add(this,
                                                          &LegacyGrommundJackpotPopupClosedCondition::PopupsHandler);
}

void LegacyGrommundJackpotPopupClosedCondition::PopupsHandler() {
  // Leaves the event at its first call, so later popup queues don't set the latch again once
  // Passes has cleared it.
  ICasinoManager::Instance()->PopupQueueFinishedEvent.Remove(this,
                                                             &LegacyGrommundJackpotPopupClosedCondition::PopupsHandler);
  popupsClosed = true;
}

void LegacyGrommundJackpotEligibleDelayController::Describe(Fields& fields) {
  fields(NAMED(condition, eligibleDelay, ineligibleDelay, playOnlyIfConditionChanged));
}

void LegacyGrommundJackpotEligibleDelayController::PerformDelayAction(const DelayCallback& delayFinished) {
  const bool passes = condition && condition->Passes();
  // Chosen before the early finish below, because InterruptReset goes to this step even when the
  // run skips it.
  activeDelayElement = passes ? eligibleDelay : ineligibleDelay;
  // The state to compare with is first read in OnCreated. If it was false then, a first run that
  // passes plays eligibleDelay, and a second one that passes finishes at once.
  if (playOnlyIfConditionChanged && passes == currentStateOfCondition) return ExecuteDelayFinished(delayFinished);
  currentStateOfCondition = passes;
  activeDelayElement->PerformDelayAction(delayFinished);
}

}  // namespace Games::Shared
