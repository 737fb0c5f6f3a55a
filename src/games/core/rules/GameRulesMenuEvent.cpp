#include "GameRulesMenuEvent.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<GameRulesMenuEvent> registeredGameRulesMenuEvent;

void GameRulesMenuEvent::Describe(Fields& fields) {
  fields(NAMED(gameRulesController, gameRulesOpenedDelays, gameRulesClosedDelays));
}

static void PerformEach(const std::vector<DelayObject>& steps) {
  TellEach(steps, "PerformDelayAction", [](IDelayElement& step) { step.PerformDelayAction({}); });
}

void GameRulesMenuEvent::OnStarted() {
  if (!gameRulesController) return;
  gameRulesController->Opened.Add(this, &GameRulesMenuEvent::GameRulesOpened);
  gameRulesController->Closed.Add(this, &GameRulesMenuEvent::GameRulesClosed);
}

void GameRulesMenuEvent::OnEnabled() {
  if (std::exchange(performOnNextEnable, false)) PerformEach(gameRulesClosedDelays);
}

void GameRulesMenuEvent::GameRulesOpened() { PerformEach(gameRulesOpenedDelays); }

void GameRulesMenuEvent::GameRulesClosed() {
  performOnNextEnable = !Owner().ActiveInScene();
  if (!performOnNextEnable) PerformEach(gameRulesClosedDelays);
}

}  // namespace Games::Shared
