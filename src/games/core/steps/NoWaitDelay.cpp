#include "NoWaitDelay.h"

namespace Games::Shared {

static const Registered<NoWaitDelay> registeredNoWaitDelay;
static const Registered<DelayedSetFloatParameter> registeredDelayedSetFloatParameter;

void NoWaitDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  delay->PerformDelayAction({});
  delayFinished(*this);
}

void DelayedSetFloatParameter::Describe(Fields& fields) {
  fields("_parameterizedDelay", parameterizedDelay);
  fields(NAMED(value));
}

void DelayedSetFloatParameter::Rest() {
  if (parameterizedDelay) parameterizedDelay->SetParameter(value);
}

}  // namespace Games::Shared
