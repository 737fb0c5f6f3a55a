#pragma once

#include "games/core/steps/DelayObject.h"
#include "games/core/steps/IParameterizedDelayElement.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Plays the step whose number it is told: the third gift for the third pick.
class ParameterizedIndexDelay : public Step, public virtual IParameterizedDelayElement<int> {
 public:
  void Describe(Fields& fields) override;

  void SetParameter(int value) override { index = value; }

  std::vector<DelayObject> delays;
  int index = -1;

 protected:
  // Asked again while a step runs, it ends that one and is done.
  void Perform() override;
  void Rest() override;

 private:
  void StepFinished(IDelayElement& step);

  std::optional<DelayObject> performingDelay;
};

}  // namespace Games::Shared
