#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Waits until a condition tells that it passes.
class DelayedWaitForCondition : public Step {
 public:
  void Describe(Fields& fields) override;

  ConditionObject conditional;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void ConditionChanged(bool passes);
};

}  // namespace Games::Shared
