#include "ConditionalDelayElement.h"

#include "Answer.h"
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
  if (Answer(*this, condition)) {
    delayElement->PerformDelayAction({this, &ConditionalDelayElement::StepFinished});
  } else {
    InterruptReset(true);
  }
}

void ConditionalDelayElement::StepFinished(IDelayElement&) {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, true);
}

void ConditionalDelayElement::InterruptReset(bool callDelayFinished) {
  if (!checkConditionInInterrupt || Answer(*this, condition)) delayElement->InterruptReset(callDelayFinished);
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

}  // namespace Games::Shared
