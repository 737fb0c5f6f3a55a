#include "DelayedInterrupt.h"

#include "FlowUtility.h"
#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DelayedInterrupt> registeredDelayedInterrupt;

void DelayedInterrupt::Describe(Fields& fields) { fields(NAMED(targetObjects, callDelayFinishedOnPerform)); }

void DelayedInterrupt::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  TellEach(targetObjects, "InterruptReset",
           [this](IDelayElement& step) { step.InterruptReset(callDelayFinishedOnPerform); });
  InterruptReset(true);
}

void DelayedInterrupt::InterruptReset(bool callDelayFinished) {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

}  // namespace Games::Shared
