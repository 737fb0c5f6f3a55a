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
  // The jackpot at that bet.
  int IdentifierAt(BetLevelType bet) const;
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

// The sign of a jackpot, seen only where the player can win that with some bet. Not every server has it.
class JackpotSign : public Component, public virtual IProgressiveAvailability {
 public:
  void Describe(Fields& fields) override { fields(NAMED(jackpot, sign)); }

  void SetAvailability(bool isAvailable) override { sign->SetActive(isAvailable); }

  Ref<JackpotAvailability> jackpot;
  Ref<SceneObject> sign;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  int atHighestBet = 0;
};

// A page of the rules about a jackpot. There is none where the server does not have that.
class JackpotPage : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(jackpot)); }

  Ref<JackpotAvailability> jackpot;

 protected:
  void OnCreated() override;
};

}  // namespace Games::Shared
