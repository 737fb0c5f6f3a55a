/*
 * Sets the win meter for a player entering the free games, and feeds the amount to the summary
 * screen. The meter step hears of the last spin's wins through an event, but reads the two awards
 * from its forwarders only when Rest runs. From these it works out a start and an end value for
 * the cabinet. The summary takes its total from forwarded data.
 */
#include "UVXFreeGamesSteps.h"

namespace Games::UmbrvXlo {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<UvxDelayedSetFgIntroWinMeter> registeredUvxDelayedSetFgIntroWinMeter;
static const Registered<UVXFreeGamesSummaryScreenDelay> registeredUVXFreeGamesSummaryScreenDelay;

// The win meter

void UvxDelayedSetFgIntroWinMeter::Describe(Fields& fields) {
  fields(NAMED(previousLocation, fgWinsForwarder, vsAwardForwarder, totalBonusAwardForwarder, vsAwardName,
               totalBonusAwardName));
}

void UvxDelayedSetFgIntroWinMeter::OnStarted() {
  if (fgWinsForwarder) fgWinsForwarder->ForwardWins.Add(this, &UvxDelayedSetFgIntroWinMeter::OnWinsDataReceived);
}

void UvxDelayedSetFgIntroWinMeter::OnWinsDataReceived(const WinList& wins) {
  // Starts from zero each time, so a list replaces the one before it and an empty list leaves 0.
  lastFreeGamesSpinWin = 0;
  for (const auto& win : wins) lastFreeGamesSpinWin += static_cast<double>(win->AwardValue);
}

double UvxDelayedSetFgIntroWinMeter::ValueOf(const Ref<GenericDataForwarderBase>& forwarder, const std::string& name) {
  // A missing forwarder, a missing text and a text that does not begin with a number all count as
  // 0.
  return forwarder ? std::atof(TextOf(forwarder->LastData()[name]).value_or("").c_str()) : 0;
}

void UvxDelayedSetFgIntroWinMeter::SetupWinMeterValues() {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->ClearWinMeter();
  cabinet->SetIncrementScore(true);
  if (previousLocation == PreviousLocation::FreeGames_VS ||
      previousLocation == PreviousLocation::FreeGames_VS_LastSpin) {
    // With a total of 500, a versus award of 200 and a last spin of 50, the meter starts at 250
    // and ends at 500.
    SetupRollupValues(TotalBonusWin() - VsAward() - lastFreeGamesSpinWin, TotalBonusWin());
  }
  cabinet->StopWinRollupAnimation();
}

void UvxDelayedSetFgIntroWinMeter::SetupRollupValues(double startValue, double endValue) {
  const auto cabinet = ICabinetManager::Instance();
  // The count up to the start value is slammed at once, before the end value is set. With nothing
  // won earlier there is no such count.
  if (startValue > 0) {
    spindata.TotalWinnings = spindata.SpinWinnings = startValue;
    spindata.FreePlay = true;
    cabinet->SetSpinResult(spindata);
    cabinet->PlayWinRollupAnimation();
    cabinet->SlamRollup();
  }
  if (endValue > 0) {
    spindata.TotalWinnings = endValue;
    // Only the difference counts as the spin's win: from 250 to 500 it is 250, while the total is
    // 500.
    spindata.SpinWinnings = endValue - startValue;
    cabinet->SetSpinResult(spindata);
  }
}

// The summary

void UVXFreeGamesSummaryScreenDelay::Describe(Fields& fields) {
  fields(NAMED(totalWinDataName, objectsToDisable));
  fields("totalWinFlow", creditWinnerMono);
  fields("bonusCompleteFlow", bonusCompleteMono);
  fields("summaryAmountTextAreas", multipleTotalWinTexts);
}

// Nothing in this class shows the objects again. Empty entries are skipped.
void UVXFreeGamesSummaryScreenDelay::HideObjects() const {
  for (const auto& object : objectsToDisable) {
    if (object) object->SetActive(false);
  }
}

void UVXFreeGamesSummaryScreenDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  HideObjects();
  SummaryScreenControllerBase::PerformDelayAction(delayFinished);
}

void UVXFreeGamesSummaryScreenDelay::InterruptReset(bool callDelayFinished) {
  // A reset that does report the finish leaves the objects as they are.
  if (!callDelayFinished) HideObjects();
  SummaryScreenControllerBase::InterruptReset(callDelayFinished);
}

void UVXFreeGamesSummaryScreenDelay::UpdateData(const ForwarderData& data) {
  // Data without this text keeps the earlier amount. A text that is no number gives 0.
  if (const auto total = TextOf(data[totalWinDataName])) summaryAmount = std::atoll(total->c_str());
}

}  // namespace Games::UmbrvXlo
