#include "DelayedSendPresentationCompleteRequest.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/flow/GameController.h"

namespace Games::Shared {

static const Registered<DelayedSendPresentationCompleteRequest> registeredDelayedSendPresentationCompleteRequest;

void DelayedSendPresentationCompleteRequest::Describe(Fields& fields) {
  fields(NAMED(waitForServerResponse, allDataForwardedCondition));
}

void DelayedSendPresentationCompleteRequest::Perform() {
  const bool waits = waitForServerResponse && allDataForwardedCondition;
  if (allDataForwardedCondition) allDataForwardedCondition->ResetCondition();
  if (waits) {
    allDataForwardedCondition->ConditionChangedEvent.AddUnique(
        this, &DelayedSendPresentationCompleteRequest::OnConditionChanged);
  }
  GameLoadUtility::RunAfterGameReceivesControl({this, &DelayedSendPresentationCompleteRequest::MakeServerRequest});
  if (!waits) Finish();
}

void DelayedSendPresentationCompleteRequest::MakeServerRequest() {
  GameController::Instance()->RequestManager().SendPresentationCompleteRequest();
}

void DelayedSendPresentationCompleteRequest::OnConditionChanged(bool passes) {
  if (passes) Finish();
}

void DelayedSendPresentationCompleteRequest::Rest() {
  if (allDataForwardedCondition) {
    allDataForwardedCondition->ConditionChangedEvent.Remove(
        this, &DelayedSendPresentationCompleteRequest::OnConditionChanged);
  }
}

}  // namespace Games::Shared
