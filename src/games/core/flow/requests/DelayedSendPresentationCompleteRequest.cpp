#include "DelayedSendPresentationCompleteRequest.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<DelayedSendPresentationCompleteRequest> registeredDelayedSendPresentationCompleteRequest;

void DelayedSendPresentationCompleteRequest::Describe(Fields& fields) {
  fields(NAMED(waitForServerResponse, allDataForwardedCondition));
}

void DelayedSendPresentationCompleteRequest::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  const bool waits = waitForServerResponse && allDataForwardedCondition;
  if (allDataForwardedCondition) allDataForwardedCondition->ResetCondition();
  if (waits) {
    allDataForwardedCondition->ConditionChangedEvent.AddUnique(
        this, &DelayedSendPresentationCompleteRequest::OnConditionChanged);
  }
  GameLoadUtility::RunAfterGameReceivesControl({this, &DelayedSendPresentationCompleteRequest::MakeServerRequest});
  if (!waits) InterruptReset(true);
}

void DelayedSendPresentationCompleteRequest::MakeServerRequest() {
  GameController::Instance()->RequestManager().SendPresentationCompleteRequest();
}

void DelayedSendPresentationCompleteRequest::OnConditionChanged(bool passes) {
  if (passes) InterruptReset(true);
}

void DelayedSendPresentationCompleteRequest::InterruptReset(bool callDelayFinished) {
  if (allDataForwardedCondition) {
    allDataForwardedCondition->ConditionChangedEvent.Remove(
        this, &DelayedSendPresentationCompleteRequest::OnConditionChanged);
  }
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

}  // namespace Games::Shared
