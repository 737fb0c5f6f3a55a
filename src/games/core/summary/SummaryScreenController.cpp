#include "SummaryScreenController.h"

#include "games/core/WriteInto.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<GenericSummaryScreenController> registeredGenericSummaryScreenController;

void SummaryScreenControllerBase::Describe(Fields& fields) {
  fields(NAMED(creditWinnerMono, bonusCompleteMono, totalWinText, multipleTotalWinTexts));
}

void SummaryScreenControllerBase::PerformDelayAction(const DelayCallback& delayFinished) {
  waiting.Add(delayFinished);
  const std::int64_t total = GetWinAmount();
  const std::string text = Written(total);
  if (totalWinText) totalWinText->text = text;
  WriteInto(multipleTotalWinTexts, text);
  IDelayElement& presentation = total != 0 ? *creditWinnerMono : *bonusCompleteMono;
  currentDelayElement = &presentation;
  presentation.PerformDelayAction({this, &SummaryScreenControllerBase::OnCurrentDelayFinished});
}

void SummaryScreenControllerBase::OnCurrentDelayFinished(IDelayElement&) { InterruptReset(true); }

void SummaryScreenControllerBase::InterruptReset(bool callDelayFinished) {
  if (const auto running = std::exchange(currentDelayElement, {})) running->InterruptReset(callDelayFinished);
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

void GenericSummaryScreenController::Describe(Fields& fields) {
  SummaryScreenControllerBase::Describe(fields);
  fields(NAMED(winForwarder, dataName));
}

void GenericSummaryScreenController::OnStarted() {
  if (winForwarder) winForwarder->onDataReceived.Add(this, &GenericSummaryScreenController::UpdateData);
}

// The total stays until there is a new one.
void GenericSummaryScreenController::UpdateData(const ForwarderData& data) {
  winAmount = data.FetchData<std::int64_t>(dataName).value_or(winAmount);
}

}  // namespace Games::Shared
