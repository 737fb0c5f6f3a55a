#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/sequences/DelayController.h"

namespace Games::Shared {

// A sequence that starts over whenever a condition changes, until it is interrupted. Its callers are told once, at the
// end of the last run.
class RestartableDelayController : public DelayController {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  ConditionObject restartCondition;

 protected:
  virtual void ConditionChanged(bool);
};

// The one of older scenes starts over whenever its condition begins to pass, as long as it runs.
class LegacyRestartableDelayController : public DelayController {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;

  ConditionObject condition;

 private:
  Routine RestartWhenConditionPasses();
};

}  // namespace Games::Shared
