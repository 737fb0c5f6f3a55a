#pragma once

#include "games/core/conditions/SetableCondition.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Sets a condition and is done.
class DelayedSetCondition : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<SetableCondition> condition;
  bool newValue = false;
  bool setInInterrupt = false;  // whatever interrupts or resets the flow sets it too

 private:
  void Set();

  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
