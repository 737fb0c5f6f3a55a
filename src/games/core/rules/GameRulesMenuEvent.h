#pragma once

#include "GameRulesController.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Starts steps when the rules are opened and when they have closed. Where it is switched off at that moment, the
// closing steps wait until it is switched on again.
class GameRulesMenuEvent : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<GameRulesController> gameRulesController;
  std::vector<DelayObject> gameRulesOpenedDelays;
  std::vector<DelayObject> gameRulesClosedDelays;

 protected:
  void OnStarted() override;
  void OnEnabled() override;

 private:
  void GameRulesOpened();
  void GameRulesClosed();

  bool performOnNextEnable = false;
};

}  // namespace Games::Shared
