#include "PassFailConditionalDelayElement.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<PassFailConditionalDelayElement> registeredPassFailConditionalDelayElement;

void PassFailConditionalDelayElement::Describe(Fields& fields) {
  fields(NAMED(checkConditionInterrupt, condition, passFlow, failFlow));
}

void PassFailConditionalDelayElement::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  passedOnPerform = condition.Passes();
  Branch(*passedOnPerform)->PerformDelayAction({this, &PassFailConditionalDelayElement::BranchFinished});
}

void PassFailConditionalDelayElement::BranchFinished(IDelayElement&) {
  passedOnPerform.reset();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, true);
}

void PassFailConditionalDelayElement::InterruptReset(bool callDelayFinished) {
  if (!passedOnPerform && checkConditionInterrupt) passedOnPerform = condition.Passes();
  if (const auto passed = std::exchange(passedOnPerform, std::nullopt)) Branch(*passed)->InterruptReset(false);
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

}  // namespace Games::Shared
