#pragma once

#include "LegacyGrommundJackpot.h"
#include "games/bonuses/jackpotmarks/FirstLook.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/conditions/steps/RestartableDelayController.h"
#include "games/core/idle/IdleController.h"
#include "games/core/idle/IdleManager.h"
#include "games/core/messages/MessageCycleController.h"
#include "games/core/messages/MessageCycleManager.h"

// What the jackpots on the reels have to say while nobody plays. Like their marks, these take the game's reels and
// rules from the manager of the jackpots.
namespace Games::Shared {

template <class Base>
class OfLegacyGrommundJackpot : public Base {
 public:
  void Describe(Fields& fields) override {
    Base::Describe(fields);
    fields(NAMED(legacyGrommundJackpotManager));
  }

  Ref<LegacyGrommundJackpotManager> legacyGrommundJackpotManager;

 protected:
  void OnCreated() override {
    if (const auto game = legacyGrommundJackpotManager) {
      if (!this->gameRulesController) this->gameRulesController = game->gameRulesController;
      if constexpr (requires { this->reelContainer; }) {
        if (!this->reelContainer) this->reelContainer = game->reelContainer;
      }
    }
    Base::OnCreated();
  }
};

class LegacyGrommundJackpotIdleController : public OfLegacyGrommundJackpot<IdleController> {};
class LegacyGrommundJackpotIdleManager : public OfLegacyGrommundJackpot<IdleManager> {};
class LegacyGrommundJackpotMessageCycleController : public OfLegacyGrommundJackpot<MessageCycleController> {};
class LegacyGrommundJackpotMessageCycleManager : public OfLegacyGrommundJackpot<MessageCycleManager> {};

// Has the messages begin anew when the player looks at the game for the first time, and whenever the condition changes.
class LegacyGrommundJackpotRestartableDelayController : public RestartableDelayController {
 public:
  void Describe(Fields& fields) override;

  void RestartDelayController();
  void ClearJackpotResetCondition();

  Ref<MessageCycleManager> messageCycleManager;
  Ref<SetableCondition> grommundJackpotResetCondition;  // passes until they have had their turn
  Ref<GameRulesController> gameRulesController;
  ConditionObject canCycleCondition;

 protected:
  void OnCreated() override;
  void ConditionChanged(bool) override { RestartDelayController(); }

 private:
  const Owned<FirstLook> firstLook = Make<FirstLook>();
};

}  // namespace Games::Shared
