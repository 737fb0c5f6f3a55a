#pragma once

#include "DelayObject.h"
#include "Step.h"

namespace Games::Shared {

// Interrupts other steps and is done.
class DelayedInterrupt : public Step {
 public:
  void Describe(Fields& fields) override;

  std::vector<DelayObject> targetObjects;
  bool callDelayFinishedOnPerform = false;  // whoever waits for them is told that they finished

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
