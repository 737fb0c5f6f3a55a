#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Runs one step when a condition passes and another when it fails.
class PassFailConditionalDelayElement : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  ConditionObject condition;
  DelayObject passFlow;
  DelayObject failFlow;
  bool checkConditionInterrupt = false;  // an interrupt while neither runs resets the one that would run now

 private:
  const DelayObject& Branch(bool passes) const { return passes ? passFlow : failFlow; }
  void BranchFinished(IDelayElement& step);

  std::optional<bool> passedOnPerform;  // while a branch runs
  DelayCallback delayComplete;
};

}  // namespace Games::Shared
