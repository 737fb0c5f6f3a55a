#pragma once

#include "games/core/conditions/SetableCondition.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Sets a condition and is done.
class DelayedSetCondition : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<SetableCondition> condition;
  bool newValue = false;
  bool setInInterrupt = false;  // whatever interrupts or resets the flow sets it too

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void Set();
};

}  // namespace Games::Shared
