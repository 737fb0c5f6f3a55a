#pragma once

#include "games/core/steps/sequences/LegacyDynamicDelayController.h"

namespace Games::Shared {

// A sequence of older scenes. At each start it leaves out the steps that have a failing condition beside them.
class ConditionalDelayController : public Component, public virtual IDelayElement {
 public:
  struct Delay {
    DelayObject delayElement;
    bool waitForActiveDelays = false;
    void Describe(Fields& fields) { fields(NAMED(delayElement, waitForActiveDelays)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(delays)); }

  // Asked again while it runs, it starts over; the earlier caller is told that it finished.
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override { dynamicDelayController->InterruptReset(callDelayFinished); }

  std::vector<Delay> delays;

 protected:
  virtual void SetupDelays();

 private:
  const Owned<DynamicDelayControllerBase> dynamicDelayController = Make<LegacyDynamicDelayController>();
};

}  // namespace Games::Shared
