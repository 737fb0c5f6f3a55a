#include "SlammableDelayController.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<SlammableDelayController> registeredSlammableDelayController;
static const Registered<ReelSlammableDelayController> registeredReelSlammableDelayController;

void SlammableDelayController::Describe(Fields& fields) {
  DelayController::Describe(fields);
  fields("onSlamDelayMono", onSlamDelay);
  fields(NAMED(waitForOnSlamDelay));
}

void SlammableDelayController::PerformDelayAction(const DelayCallback& delayFinished) {
  if (!SequenceRunning()) ++run;
  DelayFinished.Add(delayFinished);
  DelayController::PerformDelayAction({this, &SlammableDelayController::DelaySequenceFinished});
}

void SlammableDelayController::Slam() {
  if (!SequenceRunning()) return;
  if (waitForOnSlamDelay) {
    onSlamDelay->PerformDelayAction({this, [this, slammed = run](IDelayElement& step) {
                                       if (run == slammed) DelaySequenceFinished(step);
                                     }});
  } else {
    onSlamDelay->PerformDelayAction({});
    InterruptReset(true);
  }
}

void SlammableDelayController::InterruptReset(bool callDelayFinished) {
  DelayController::InterruptReset(false);
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

void ReelSlammableDelayController::Describe(Fields& fields) {
  SlammableDelayController::Describe(fields);
  fields("reelContainerMono", reelContainer);
}

void ReelSlammableDelayController::OnCreated() {
  SlammableDelayController::OnCreated();
  if (!reelContainer) return;
  reelContainer->AllReelsStopped.Add(this, &ReelSlammableDelayController::ReelContainer_AllReelsStopped);
}

}  // namespace Games::Shared
