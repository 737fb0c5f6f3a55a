#pragma once

#include "IDelayElement.h"

namespace Games::Shared {

// A step of a scene. It remembers who waits for it; a subclass says what it does:
//
//   void DelayedInterrupt::Perform() {
//     TellEach(targetObjects, "InterruptReset", [](IDelayElement& step) { step.InterruptReset(false); });
//     Finish();
//   }
class Step : public Component, public virtual IDelayElement {
 public:
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  // Whether it goes on, and somebody wants to know when it ends.
  bool IsAwaited() const { return bool(waiting); }

 protected:
  // Begins the step. It calls Finish when it is done, maybe at once.
  virtual void Perform() = 0;
  // Ends what still goes on. Comes when the step finishes, and whenever somebody interrupts it.
  virtual void Rest() {}
  void Finish() { InterruptReset(true); }
  // What fails on the way has finished the step, too, and so has what takes time on an object that is switched off:
  // nobody waits for it for ever. Comes last, because the step may have begun anew by then. What only goes on beside
  // the step starts with Component::StartRoutine.
  RoutineHandle StartRoutine(Routine routine);

 private:
  Routine UntilOver(Routine routine);

  DelayCallback waiting;
};

}  // namespace Games::Shared
