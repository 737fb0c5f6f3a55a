/*
 * Registers win thresholds with the cabinet and works out how long a win's rollup lasts.
 * Registration can happen on enable, on start or as a step; cleanup and destruction take the
 * thresholds back whichever way they were added.
 */
#include "WinThresholdsHelper.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<WinThresholdsHelper> registeredWinThresholdsHelper;
static const Registered<ThresholdValues> registeredThresholdValues;

void WinThresholdsHelper::AddWinThresholds() {
  for (const auto& each : winThresholds) ICabinetManager::Instance()->AddWinThresholds(each);
}

void WinThresholdsHelper::RemoveWinThresholds() {
  for (const auto& each : winThresholds) ICabinetManager::Instance()->RemoveWinThresholds(each);
}

void WinThresholdsHelper::OnEnabled() {
  if (addOnEnable) AddWinThresholds();
}

void WinThresholdsHelper::OnStarted() {
  if (addOnStart) AddWinThresholds();
}

void WinThresholdsHelper::OnDisabled() {
  // Thresholds added on start or by the step stay when the object is disabled, unless addOnEnable
  // is set too.
  if (addOnEnable) RemoveWinThresholds();
}

void WinThresholdsHelper::Perform() {
  AddWinThresholds();
  Finish();
}

void ThresholdValues::OnCreated() {
  if (betInfoForwarder) {
    betInfoForwarder->ForwardBetInfo.Add(this, &ThresholdValues::BetInfoForwarder_ForwardBetInfo);
  }
  // FindRollupDuration relies on ascending order. Of two equal multipliers, the one listed later
  // counts.
  std::stable_sort(thresholdValues.begin(), thresholdValues.end(),
                   [](const auto& a, const auto& b) { return a.multiplier < b.multiplier; });
}

void ThresholdValues::BetInfoForwarder_ForwardBetInfo(const IBetInfo& betInfo) {
  totalWager = betInfo.TotalWager;
  creditsBetPerLine = betInfo.CreditsPerLine;
}

float ThresholdValues::FindRollupDuration(std::int64_t awardAmount) const {
  const auto bet = static_cast<float>(thresholdType == ThresholdType::TotalWin ? totalWager : creditsBetPerLine);
  float duration = 0;
  for (const ThresholdInspectorValues& each : thresholdValues) {
    // Later hits overwrite earlier ones. With a bet of 50 and multipliers 1 and 5, a win of 250
    // reaches both and gets the duration of 5; a win of 40 gets 0.
    if (each.multiplier * bet <= static_cast<float>(awardAmount)) duration = each.rollupDuration;
  }
  return duration;
}

}  // namespace Games::Shared
