#pragma once

#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

// What happens in a game while the win meter of the dash counts, and after it.
namespace Games::Shared {

// How a count must have ended. Interrupted means that the player has cut it short.
enum class RollupFinishedConditions { All, Interrupted, NotInterrupted };

// Waits for the end of the count and then lets another step follow, if it has ended so.
class RollupCompleteDelayElement : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(rollupFinishedCondition, rollupCompleteDelay)); }

  RollupFinishedConditions rollupFinishedCondition = RollupFinishedConditions::All;
  DelayObject rollupCompleteDelay;

 protected:
  void OnCreated() override;
  void Perform() override;

  virtual void ExecuteDelay();
  virtual void OnDelayComplete(IDelayElement&) { Finish(); }
  virtual void Casino_RollupStarted(float /*duration*/) { rollupComplete = false; }
  virtual void Casino_RollupComplete(bool rollupInterrupted);

 private:
  bool rollupComplete = false;
  bool conditionPasses = false;
  bool waitingOnRollupToPerform = false;
};

// Runs steps at the beginning and the end of every count.
class RollupDelayController : public Component {
 public:
  enum class RollupStartedConditions { All, WithRollupOnly };  // only when there is a win to count

  void Describe(Fields& fields) override;

  RollupStartedConditions rollupStartedCondition = RollupStartedConditions::All;
  DelayObject rollupStartedDelay;
  RollupFinishedConditions rollupFinishedCondition = RollupFinishedConditions::All;
  DelayObject rollupFinishedDelay;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void RollupStartedHandler(float duration);
  void RollupCompleteHandler(bool rollupInterrupted);
};

// Lets meters of the game count together with that of the dash. Where they go, they have been told before.
class WinMeterRollupCopier : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(rollupMeters)); }

  std::vector<Ref<RollupMeterBase>> rollupMeters;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

 private:
  void RollupStartedHandler(float duration) { currentRollupDuration = duration; }
  Routine Wait(float seconds);

  float currentRollupDuration = 0;
};

}  // namespace Games::Shared
