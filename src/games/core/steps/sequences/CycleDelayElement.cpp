#include "CycleDelayElement.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<CycleDelayElement> registeredCycleDelayElement;

void CycleDelayElement::Describe(Fields& fields) {
  fields(NAMED(elementToCycle, cycleDelayTime, delayBeforeInitialPlay));
}

void CycleDelayElement::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  StopRoutines();
  if (delayBeforeInitialPlay) {
    Replay();
  } else if (elementToCycle && Owner().ActiveInScene()) {
    elementToCycle->PerformDelayAction({this, &CycleDelayElement::ElementFinished});
  }
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, true);
}

void CycleDelayElement::Replay() {
  StopRoutines();
  if (elementToCycle) StartRoutine(PlayAfterPause());
}

Routine CycleDelayElement::PlayAfterPause() {
  co_await Seconds(cycleDelayTime);
  elementToCycle->PerformDelayAction({this, &CycleDelayElement::ElementFinished});
}

void CycleDelayElement::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  elementToCycle->InterruptReset(callDelayFinished);
  StopRoutines();  // told that it finished, it would go on
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

}  // namespace Games::Shared
