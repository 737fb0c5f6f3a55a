#pragma once

#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionalBase.h"

// Conditions on the dash, and on who holds it.
namespace Games::Shared {

// Passes while the game may act.
class GameHasControlCondition : public Component, public virtual IConditional {
 public:
  bool Passes() const override;

 protected:
  void OnStarted() override;

 private:
  void TakingControl(const std::string& game, bool initialLoad) { ConditionChangedEvent(Passes()); }
  void ReleasingControl(const std::string& game) { ConditionChangedEvent(Passes()); }
};

// Asked by polling: it never tells that it changes.
class CabinetAutoPlayCondition : public Component, public virtual IConditional {
 public:
  bool Passes() const override;
};

// Passes while the player may spin, and nothing else is to be done first: no feature asks him for a pick, and nothing
// that the last spin has brought is still to come.
class PlayersTurnCondition final : public Component, public virtual IConditional {
 public:
  bool Passes() const override;

 protected:
  void Update() override;

 private:
  bool lastTold = false;
};

// Passes while the casino is about to show something over the game, such as the celebration of a great win. Asked by
// polling as well.
class PopupQueuedCondition final : public Component, public virtual IConditional {
 public:
  bool Passes() const override;
};

// Passes while the player bets the maximum. Tells of every other bet, too.
class CabinetMaxBetCondition : public Component, public virtual IConditional {
 public:
  bool Passes() const override { return passes; }

 protected:
  void OnCreated() override;

 private:
  void BetIndexChanged(int betIndex, bool maxBet);

  bool passes = false;
};

class CurrentBetStopCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(betStop, betStopComparision)); }

  int betStop = 0;
  ComparisonTypes betStopComparision = ComparisonTypes::Equal;

 protected:
  void OnStarted() override;

 private:
  void BetIndexChanged(int betIndex, bool maxBet);
};

}  // namespace Games::Shared
