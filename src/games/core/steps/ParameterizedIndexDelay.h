#pragma once

#include "DelayObject.h"
#include "IParameterizedDelayElement.h"

namespace Games::Shared {

// Plays the step whose number it is told: the third gift for the third pick.
class ParameterizedIndexDelay : public Component, public virtual IParameterizedDelayElement<int> {
 public:
  void Describe(Fields& fields) override;

  void SetParameter(int value) override { index = value; }
  // Asked again while a step runs, it ends that one and is done.
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  std::vector<DelayObject> delays;
  int index = -1;

 private:
  void StepFinished(IDelayElement& step);

  std::optional<DelayObject> performingDelay;
  DelayCallback delayComplete;
};

}  // namespace Games::Shared
