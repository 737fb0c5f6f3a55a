#pragma once

#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Plays a step again and again with a pause between, as long as its object is active. Nobody waits for it.
class CycleDelayElement : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override { InterruptReset(true); }

  DelayObject elementToCycle;
  float cycleDelayTime = 5;
  bool delayBeforeInitialPlay = false;

 private:
  Routine PlayAfterPause();
  void Replay();
  void ElementFinished(IDelayElement&) { Replay(); }

  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
