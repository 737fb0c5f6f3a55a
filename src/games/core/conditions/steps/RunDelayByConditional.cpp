#include "RunDelayByConditional.h"

namespace Games::Shared {

static const Registered<RunDelayByConditional> registeredRunDelayByConditional;

void RunDelayByConditional::Describe(Fields& fields) { fields(NAMED(condition, passDelay, failDelay)); }

void RunDelayByConditional::OnStarted() {
  if (condition) condition->ConditionChangedEvent.Add(this, &RunDelayByConditional::ConditionChanged);
}

void RunDelayByConditional::ConditionChanged(bool passes) { (passes ? passDelay : failDelay)->PerformDelayAction({}); }

}  // namespace Games::Shared
