#pragma once

#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Plays the next of its steps at each start: the first pick is greeted otherwise than the second.
class ExhaustiveDelayController : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  enum class ExceedBehavior { RepeatLast, Restart, SkipPlay };  // when all have been played

  void Describe(Fields& fields) override { fields(NAMED(allowSimultaneous, exceedBahavior, delays)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  // Begins with the first step again.
  void Cleanup() override;

  bool allowSimultaneous = false;  // a step plays on when the next one starts
  ExceedBehavior exceedBahavior = ExceedBehavior::RepeatLast;
  std::vector<DelayObject> delays;

 private:
  struct ActiveDelay {
    int number;
    DelayObject delay;
    DelayCallback delayFinished;
  };

  void DelayFinished(int number);

  std::vector<ActiveDelay> activeDelays;
  int nextDelayIndex = 0;  // -1: none any more
  int lastNumber = 0;
};

}  // namespace Games::Shared
