#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Runs a step only while a condition passes.
class ConditionalDelayElement : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  ConditionObject condition;
  DelayObject delayElement;
  bool checkConditionInInterrupt = false;  // an interrupt leaves the step alone while the condition fails

 private:
  void StepFinished(IDelayElement& step);

  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
