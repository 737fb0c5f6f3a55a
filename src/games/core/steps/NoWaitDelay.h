#pragma once

#include "DelayObject.h"
#include "IParameterizedDelayElement.h"
#include "Step.h"

namespace Games::Shared {

// Starts a step and lets the flow go on meanwhile.
class NoWaitDelay : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(delay)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override { delay->InterruptReset(callDelayFinished); }

  DelayObject delay;
};

// Tells another step a number before that starts.
class DelayedSetFloatParameter : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<IParameterizedDelayElement<float>> parameterizedDelay;
  float value = 0;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

}  // namespace Games::Shared
