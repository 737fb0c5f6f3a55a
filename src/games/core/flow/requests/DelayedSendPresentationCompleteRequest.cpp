#include "DelayedSendPresentationCompleteRequest.h"

#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/INetworkManager.h"

namespace Games::Shared {

using namespace Integration;

static const Registered<DelayedSendPresentationCompleteRequest> registeredDelayedSendPresentationCompleteRequest;

static Event<const INetworkData&>& Refusals() {
  return INetworkManager::Instance()->SelectProxy(ServerProxy::RGS)->ServerErrorEvent;
}

void DelayedSendPresentationCompleteRequest::Describe(Fields& fields) {
  fields(NAMED(waitForServerResponse, allDataForwardedCondition));
}

void DelayedSendPresentationCompleteRequest::Perform() {
  const bool waits = waitForServerResponse && allDataForwardedCondition;
  if (allDataForwardedCondition) allDataForwardedCondition->ResetCondition();
  if (waits) {
    allDataForwardedCondition->ConditionChangedEvent.AddUnique(
        this, &DelayedSendPresentationCompleteRequest::OnConditionChanged);
    Refusals().AddUnique(this, &DelayedSendPresentationCompleteRequest::OnServerError);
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

void DelayedSendPresentationCompleteRequest::OnServerError(const INetworkData& error) {
  if (DataForwarderUtility::TextAt(error, "command") == ServerCommands::PresentationComplete) Finish();
}

void DelayedSendPresentationCompleteRequest::Rest() {
  Refusals().Remove(this, &DelayedSendPresentationCompleteRequest::OnServerError);
  if (allDataForwardedCondition) {
    allDataForwardedCondition->ConditionChangedEvent.Remove(
        this, &DelayedSendPresentationCompleteRequest::OnConditionChanged);
  }
}

}  // namespace Games::Shared
