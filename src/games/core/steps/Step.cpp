#include "Step.h"

#include "FlowUtility.h"

namespace Games::Shared {

void Step::PerformDelayAction(const DelayCallback& delayFinished) {
  waiting.Add(delayFinished);
  Perform();
}

void Step::InterruptReset(bool callDelayFinished) {
  Rest();
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

}  // namespace Games::Shared
