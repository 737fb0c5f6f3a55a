/*
 * Gives idle and message components the manager's rules and reels, and starts the jackpot messages
 * anew. A restart sets the reset condition and snaps the message cycle; opened rules or a
 * completed iteration clear that condition again.
 */
#include "LegacyGrommundJackpotMessages.h"

namespace Games::Shared {

static const Registered<LegacyGrommundJackpotIdleController> registeredLegacyGrommundJackpotIdleController;
static const Registered<LegacyGrommundJackpotIdleManager> registeredLegacyGrommundJackpotIdleManager;
static const Registered<LegacyGrommundJackpotMessageCycleController> registeredLegacyGrommundJackpotMessageCycle;
static const Registered<LegacyGrommundJackpotMessageCycleManager> registeredLegacyGrommundJackpotMessageCycleManager;
static const Registered<LegacyGrommundJackpotRestartableDelayController> registeredLegacyGrommundJackpotRestartable;

void LegacyGrommundJackpotRestartableDelayController::Describe(Fields& fields) {
  RestartableDelayController::Describe(fields);
  fields(NAMED(messageCycleManager, grommundJackpotResetCondition, gameRulesController, canCycleCondition));
}

void LegacyGrommundJackpotRestartableDelayController::OnCreated() {
  using Self = LegacyGrommundJackpotRestartableDelayController;
  if (gameRulesController) gameRulesController->Opened.Add(this, &Self::ClearJackpotResetCondition);
  if (messageCycleManager) messageCycleManager->IterationComplete.Add(this, &Self::ClearJackpotResetCondition);
  // The handler is added before the wait begins, so it is there whenever the look comes.
  firstLook->Now.Add(this, &Self::RestartDelayController);
  firstLook->Await();
  RestartableDelayController::OnCreated();
}

void LegacyGrommundJackpotRestartableDelayController::ClearJackpotResetCondition() {
  if (grommundJackpotResetCondition) grommundJackpotResetCondition->SetPasses(false);
}

void LegacyGrommundJackpotRestartableDelayController::RestartDelayController() {
  // A refused restart is not kept for later: the next first look or change of condition has to ask
  // again.
  if (!canCycleCondition.Passes()) return;
  // Set before the snap, so that whatever the snap causes to be evaluated finds the condition
  // passing.
  if (grommundJackpotResetCondition) grommundJackpotResetCondition->SetPasses(true);
  if (messageCycleManager) messageCycleManager->SnapMessageCycleForReset();
}

}  // namespace Games::Shared
