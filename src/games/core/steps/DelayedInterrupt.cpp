#include "DelayedInterrupt.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DelayedInterrupt> registeredDelayedInterrupt;

void DelayedInterrupt::Describe(Fields& fields) { fields(NAMED(targetObjects, callDelayFinishedOnPerform)); }

void DelayedInterrupt::Perform() {
  TellEach(targetObjects, "InterruptReset",
           [this](IDelayElement& step) { step.InterruptReset(callDelayFinishedOnPerform); });
  Finish();
}

}  // namespace Games::Shared
