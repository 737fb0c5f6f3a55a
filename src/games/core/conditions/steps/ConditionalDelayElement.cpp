#include "ConditionalDelayElement.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<ConditionalDelayElement> registeredConditionalDelayElement;

void ConditionalDelayElement::Describe(Fields& fields) {
  fields("conditionMono", condition);
  fields("delayElementMono", delayElement);
  fields(NAMED(checkConditionInInterrupt));
}

void ConditionalDelayElement::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  if (condition.Passes()) {
    delayElement->PerformDelayAction({this, &ConditionalDelayElement::StepFinished});
  } else {
    InterruptReset(true);
  }
}

void ConditionalDelayElement::StepFinished(IDelayElement&) {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, true);
}

void ConditionalDelayElement::InterruptReset(bool callDelayFinished) {
  if (!checkConditionInInterrupt || condition.Passes()) delayElement->InterruptReset(callDelayFinished);
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

}  // namespace Games::Shared
