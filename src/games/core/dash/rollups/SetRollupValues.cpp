/*
 * Hands the cabinet a total and a win for the meter to count next, then finishes without waiting
 * for the count. The base step has its subclass fill spinData, sends it on and withholds the coins
 * that are not being counted yet. The subclasses store wins and totals in event handlers from
 * OnStarted on, so Perform works with the last ones heard, or with zero and an empty list if none
 * came before it.
 */
#include "SetRollupValues.h"

#include "games/core/data/generic/NumberOf.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

static const Registered<DelayedSetRollupValues> registeredDelayedSetRollupValues;
static const Registered<DelayedSetLongRollupValues> registeredDelayedSetLongRollupValues;

void DelayedSetRollupValuesBase::Describe(Fields& fields) {
  fields(NAMED(rollFromSpinToTotal, useCoinWithholding, freePlay, useExternalPropertySets));
}

void DelayedSetRollupValuesBase::Perform() {
  // Amounts set from outside skip the subclass altogether, so its lookup can't overwrite them.
  if (useExternalPropertySets || SetCustomRollupAmount()) {
    const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
    spinData.FreePlay = freePlay;
    cabinet->SetIncrementScore(rollFromSpinToTotal);
    cabinet->SetSpinResult(spinData);
    if (useCoinWithholding) {
      // With a total of 500 and a win of 200, 300 coins are withheld. Rolling on to the total
      // withholds 0. The cast below drops any fraction.
      const double withheld = rollFromSpinToTotal ? 0 : CoinsOtherThanWin();
      Integration::ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(static_cast<std::int64_t>(withheld));
    }
  }
  Finish();
}

// By name

void DelayedSetRollupValues::Describe(Fields& fields) {
  DelayedSetRollupValuesBase::Describe(fields);
  fields(NAMED(customValuesForwarder, spinWinningsName, totalWinningsName, winsForwarder, winName, totalWinForwarder));
}

void DelayedSetRollupValues::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DelayedSetRollupValues::ForwardWinsHandler);
  if (totalWinForwarder) totalWinForwarder->DataReceived.Add(this, &DelayedSetRollupValues::TotalWinHandler);
}

bool DelayedSetRollupValues::SetCustomRollupAmount() {
  // Cleared first, so a run that finds no win withholds nothing left over from an earlier one.
  coinsOtherThanWin = 0;
  if (customValuesForwarder) return TakeNamedValues();
  return winsForwarder && TakeWin();
}

void DelayedSetRollupValues::Split(double win) {
  // TotalWinnings must be set by now. For a total of 500 and a win of 200, SpinWinnings becomes
  // 300 when the meter rolls on to the total and 200 otherwise.
  coinsOtherThanWin = spinData.TotalWinnings - win;
  spinData.SpinWinnings = rollFromSpinToTotal ? coinsOtherThanWin : win;
}

bool DelayedSetRollupValues::TakeNamedValues() {
  const auto value = [this](const std::string& name) { return NumberOf(customValuesForwarder->LastData()[name]); };
  bool found = false;
  if (!totalWinningsName.empty()) {
    const auto total = value(totalWinningsName);
    found = total.has_value();
    spinData.TotalWinnings = total.value_or(0);
  } else if (totalWinForwarder) {
    found = true;
    spinData.TotalWinnings = static_cast<double>(currentTotalWin);
  }
  if (spinWinningsName.empty()) return found;
  const auto win = value(spinWinningsName);
  // A missing win splits as 0, which leaves the whole total as the rest. Either value alone is
  // enough to tell the meter.
  Split(win.value_or(0));
  return found || win;
}

bool DelayedSetRollupValues::TakeWin() {
  if (totalWinForwarder) spinData.TotalWinnings = static_cast<double>(currentTotalWin);
  // The first match ends the search, so the order of the list decides between several wins that
  // share a part of their names.
  const auto win = std::find_if(currentWinData.begin(), currentWinData.end(),
                                [this](const auto& each) { return each->WinName.find(winName) != std::string::npos; });
  if (win == currentWinData.end()) return bool(totalWinForwarder);
  Split(static_cast<double>((*win)->AwardValue));
  return true;
}

// As numbers

void DelayedSetLongRollupValues::Describe(Fields& fields) {
  DelayedSetRollupValuesBase::Describe(fields);
  fields(NAMED(totalWinForwarder, spinWinForwarder));
}

void DelayedSetLongRollupValues::OnStarted() {
  if (totalWinForwarder) totalWinForwarder->DataReceived.Add(this, &DelayedSetLongRollupValues::TotalWinHandler);
  if (spinWinForwarder) spinWinForwarder->DataReceived.Add(this, &DelayedSetLongRollupValues::SpinWinHandler);
}

bool DelayedSetLongRollupValues::SetCustomRollupAmount() {
  spinData.TotalWinnings = static_cast<double>(totalWin);
  spinData.SpinWinnings = static_cast<double>(spinWin);
  return true;
}

}  // namespace Games::Shared
