#pragma once

#include "Step.h"

namespace Games::Shared {

// A step that takes its time. Who asks for it while it goes on waits along with the others.
//
// Time passes only on an object that is seen. Asked on a hidden one, the step is over at once, so that flows get past
// what a scene leaves out. Hidden midway, it stops in silence: what a scene still had to show ends with the scene, and
// nothing goes on behind the next one. Asked again, it begins anew, and answers all. Whoever hides a part that a flow
// may be waiting for ends its step first, with InterruptReset(true).
class TimedStep : public Step {
 public:
  bool IsDelaying() const { return bool(wait); }

 protected:
  // The step is over when this ends.
  virtual Routine DelayForTime() = 0;

  void Perform() override { Begin(DelayForTime()); }
  void Rest() override { StopRoutines(); }
  void Begin(Routine routine) {
    if (wait) return;
    if (const RoutineHandle started = StartRoutine(Finishing(std::move(routine)))) wait = started;
  }

 private:
  Routine Finishing(Routine routine) {
    co_await std::move(routine);
    Finish();
  }

  RoutineHandle wait;
};

}  // namespace Games::Shared
