#include "ParameterizedIndexDelay.h"

#include "FlowUtility.h"

namespace Games::Shared {

static const Registered<ParameterizedIndexDelay> registeredParameterizedIndexDelay;

void ParameterizedIndexDelay::Describe(Fields& fields) { fields(NAMED(delays, index)); }

void ParameterizedIndexDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  if (performingDelay || index < 0 || index >= int(delays.size())) return InterruptReset(true);
  performingDelay = delays[index];
  DelayObject(*performingDelay)->PerformDelayAction({this, &ParameterizedIndexDelay::StepFinished});
}

void ParameterizedIndexDelay::StepFinished(IDelayElement&) {
  performingDelay.reset();
  InterruptReset(true);
}

void ParameterizedIndexDelay::InterruptReset(bool callDelayFinished) {
  if (const auto step = std::exchange(performingDelay, std::nullopt)) (*step)->InterruptReset(false);
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

}  // namespace Games::Shared
