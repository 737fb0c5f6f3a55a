#pragma once

#include "DelayObject.h"

namespace Games::Shared {

// Interrupts other steps and is done.
class DelayedInterrupt : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  std::vector<DelayObject> targetObjects;
  bool callDelayFinishedOnPerform = false;  // whoever waits for them is told that they finished

 private:
  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
