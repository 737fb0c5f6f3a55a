#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Waits until a condition tells that it passes.
class DelayedWaitForCondition : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  ConditionObject conditional;

 private:
  void ConditionChanged(bool passes);

  DelayCallback delayComplete;
};

}  // namespace Games::Shared
