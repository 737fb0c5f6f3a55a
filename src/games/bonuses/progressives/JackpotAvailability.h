#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "integration/progressives/IProgressiveManager.h"

namespace Games::Shared {

using namespace Integration::ProgressiveInterface;

// Whether a jackpot can be won with its bet.
class JackpotAvailability : public ConditionalBase, public virtual IProgressiveAvailability {
 public:
  void Describe(Fields& fields) override;

  bool Available() const { return available; }
  void SetAvailability(bool isAvailable) override;
  Event<bool> AvailabilityUpdatedEvent;

  std::string gameNameProgressive;  // the loaded game's, when there is none
  std::string progressiveName;
  ProgressiveTriggerType triggerType = ProgressiveTriggerType::GameTriggered;
  BetLevelType betLevel = BetLevelType::CurrentBet;
  int betStop = 0;  // where the bet level is Fixed

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ListenToFirstBet();
  void FirstBetChangeHandler(int betIndex, bool isMaxBet);
  void Announce();

  int progressiveIdentifier = 0;
  bool available = false;
};

}  // namespace Games::Shared
