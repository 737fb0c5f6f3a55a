#include "TotalWinSummary.h"

#include "games/core/WriteInto.h"

namespace Games::Shared {

static const Registered<TotalWinSummary> registeredTotalWinSummary{
    "Games.PemberQuin.DelayedPemberQuinSummary", "Games.Kavarest_5R.FreeGames.Control.KvrSummaryScreenController",
    "Games.Kavarest_5R.KvrSummaryScreenController"};

void TotalWinSummary::Describe(Fields& fields) {
  fields(NAMED(totalWinDataName, noWinSummaryObject, defaultSummaryObject, sharedFlow, summaryAmountTextAreas));
}

void TotalWinSummary::UpdateData(const ForwarderData& data) {
  if (const auto amount = data.FetchData<std::int64_t>(totalWinDataName)) summaryAmount = *amount;
}

void TotalWinSummary::Perform() {
  if (std::exchange(playingSummary, true)) return;
  const bool hasWon = summaryAmount > 0;
  if (defaultSummaryObject) defaultSummaryObject->SetActive(hasWon);
  if (noWinSummaryObject) noWinSummaryObject->SetActive(!hasWon);
  if (hasWon) WriteInto(summaryAmountTextAreas, FormatNumber(summaryAmount, "n0"));
  sharedFlow->PerformDelayAction({this, &TotalWinSummary::SharedFlowFinished});
}

void TotalWinSummary::SharedFlowFinished(IDelayElement&) {
  playingSummary = false;
  Finish();
}

void TotalWinSummary::Rest() {
  if (std::exchange(playingSummary, false)) sharedFlow->InterruptReset(false);
}

}  // namespace Games::Shared
