#include "ParameterizedIndexDelay.h"

namespace Games::Shared {

static const Registered<ParameterizedIndexDelay> registeredParameterizedIndexDelay;

void ParameterizedIndexDelay::Describe(Fields& fields) { fields(NAMED(delays, index)); }

void ParameterizedIndexDelay::Perform() {
  if (performingDelay || index < 0 || index >= int(delays.size())) return Finish();
  performingDelay = delays[index];
  DelayObject(*performingDelay)->PerformDelayAction({this, &ParameterizedIndexDelay::StepFinished});
}

void ParameterizedIndexDelay::StepFinished(IDelayElement&) {
  performingDelay.reset();
  Finish();
}

void ParameterizedIndexDelay::Rest() {
  if (const auto step = std::exchange(performingDelay, std::nullopt)) (*step)->InterruptReset(false);
}

}  // namespace Games::Shared
