/*
 * Works out what the dash shows as won after a spin and after a bonus. WonFeature names the
 * feature behind the latest reply, first from the current wins and then from bonus totals received
 * since the last spin, which toldOf keeps track of. AllDataForwarded uses it to send the handy
 * man's total at the spin, and ReturnFromFeature to add the bonus total to the other wins.
 */
#include "BartoLindleDashDataUpdater.h"

#include "base/commands/play/Machines.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::BartoLindle {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<BartoLindleDashDataUpdater> registeredBartoLindleDashDataUpdater;

void BartoLindleDashDataUpdater::Describe(Fields& fields) {
  BonusCompleteDashDataUpdater::Describe(fields);
  fields(NAMED(bartoLindleTriggerWinName, handyManTriggerWinName));
}

void BartoLindleDashDataUpdater::OnCreated() {
  BonusCompleteDashDataUpdater::OnCreated();
  for (const std::string& trigger : {bartoLindleTriggerWinName, handyManTriggerWinName}) {
    const auto* const total = CustomData(trigger);
    if (!total || !total->customData) continue;
    // The name is captured by copy, because the list in the loop head is gone by the time the data
    // arrives.
    total->customData->onDataReceived.Add({this, [this, trigger](const ForwarderData&) { toldOf.insert(trigger); }});
  }
}

// The totals of a bonus stay until the next one.
void BartoLindleDashDataUpdater::PreDataForwarded(const std::string& command) {
  if (Integration::IsSpin(command)) toldOf.clear();
}

bool BartoLindleDashDataUpdater::IsTrigger(const std::string& win) const {
  return win == bartoLindleTriggerWinName || win == handyManTriggerWinName;
}

// The last reply has the win that leads there only when it was the spin's. Later ones tell what the bonus has won.
std::string BartoLindleDashDataUpdater::WonFeature() const {
  std::string feature;
  bool isFound = false;
  for (const auto& win : currentWinsData) {
    // A trigger win beats the other bonus wins in whatever order they come: after a trigger, a
    // later OverlayWin is passed over. Within the same kind the last one counts.
    if (IsTrigger(win->WinName)) {
      feature = win->WinName;
      isFound = true;
    } else if (!isFound && (win->WinName == "OverlayWin" || std::ranges::count(bonusWinNames, win->WinName) > 0)) {
      feature = win->WinName;
    }
  }
  if (!feature.empty()) return feature;
  for (const std::string& trigger : {bartoLindleTriggerWinName, handyManTriggerWinName}) {
    // A total may be left from an earlier bonus, so it counts only if it was received since the
    // last spin and is above 0. If both qualify, the first in the list is taken.
    if (toldOf.contains(trigger) && CustomTotal(trigger) > 0) return trigger;
  }
  return "";
}

void BartoLindleDashDataUpdater::AllDataForwarded(const std::string& command) {
  if (!Integration::IsSpin(command)) return;  // WIN may count
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetIncrementScore(false);
  cabinet->SetFadeOutWinOnNewSpin(fadeOutWinOnNewSpin);
  if (!CanUpdate() || WonFeature() != handyManTriggerWinName) {
    return DashDataUpdater::AllDataForwarded(command);
  }
  // Fractions are dropped: 1250.75 is sent as 1250 in both fields.
  currentSpin.TotalWinnings = currentSpin.SpinWinnings = std::floor(GetBonusTotalWin(handyManTriggerWinName));
  cabinet->SetSpinResult(currentSpin);
  cabinet->AllDataReceived();
}

void BartoLindleDashDataUpdater::ReturnFromFeature() {
  GeneralSetup();
  if (!CanUpdate()) return;
  const std::string feature = WonFeature();
  const bool isHandyMan = feature == handyManTriggerWinName;
  double sum = currentWinsData.empty() ? CustomTotal("BaseGameWin") : 0;
  for (const auto& win : currentWinsData) sum += static_cast<double>(win->AwardValue);
  const double total = sum + std::floor(GetBonusTotalWin(feature));
  // With wins of 200 and a bonus total of 1000.5, the handy man gives 200 and 1200, another
  // feature 1200 twice.
  SetReturnedWin(isHandyMan ? sum : total, total);
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetIncrementScore(isHandyMan);
  cabinet->SetFadeOutWinOnNewSpin(true);
  if (onResumeBaseGameDelay && !isHandyMan) CheckPerformReturnedWinCycle();
}

}  // namespace Games::BartoLindle
