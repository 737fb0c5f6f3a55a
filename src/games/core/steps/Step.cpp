#include "Step.h"

#include "FlowUtility.h"

namespace Games::Shared {

// A step that fails is over: whoever waits for it goes on, such as the spin it belongs to.
void Step::PerformDelayAction(const DelayCallback& delayFinished) {
  waiting.Add(delayFinished);
  if (!Guard(*this, "Perform", [this] { Perform(); })) Finish();
}

void Step::InterruptReset(bool callDelayFinished) {
  Guard(*this, "Rest", [this] { Rest(); });
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

}  // namespace Games::Shared
