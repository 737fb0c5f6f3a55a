#include "DelayedInterrupt.h"

#include "FlowUtility.h"

namespace Games::Shared {

static const Registered<DelayedInterrupt> registeredDelayedInterrupt;

void DelayedInterrupt::Describe(Fields& fields) { fields(NAMED(targetObjects, callDelayFinishedOnPerform)); }

void DelayedInterrupt::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  for (const DelayObject& step : targetObjects) {
    if (!step) continue;
    Guard(dynamic_cast<const Object&>(*step), "InterruptReset",
          [&] { step->InterruptReset(callDelayFinishedOnPerform); });
  }
  InterruptReset(true);
}

void DelayedInterrupt::InterruptReset(bool callDelayFinished) {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

}  // namespace Games::Shared
