/*
 * Puts away the wins that are shown, delays a game after certain wins, or runs the win cycle until
 * one win has been shown. WinDelay judges each forwarded list at once and keeps only the answer,
 * so the wins have to arrive before its delay is asked for. DelayedWinCycleIteration listens to
 * the cycle it starts and finishes with the first event that comes from it.
 */
#include "WinCycleControlSteps.h"

namespace Games::Shared {

using Integration::CabinetInterface::DashButtonType;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<DelayedInterruptWinCycle> registeredDelayedInterruptWinCycle;
static const Registered<WinDelay> registeredWinDelay;
static const Registered<TopAwardDelay> registeredTopAwardDelay{"Games._WrenfoldVIP.TopAwardDelay"};
static const Registered<DelayedWinCycleIteration> registeredDelayedWinCycleIteration;

void DelayedInterruptWinCycle::Describe(Fields& fields) {
  fields(NAMED(paylineContainer, winCycleController, symbolAnimationController, clearWins));
}

void DelayedInterruptWinCycle::Perform() {
  if (paylineContainer) paylineContainer->HideAllPaylines(true);
  // StopWinCycle of WinCycleController leaves lights and symbols as they are, which is why both
  // are put away separately here.
  if (winCycleController) winCycleController->StopWinCycle();
  if (winCycleController && clearWins) winCycleController->ClearWins();
  if (symbolAnimationController) symbolAnimationController->StopAnimations(false);
  Finish();
}

void WinDelay::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, wins, numRequiredSymbols));
  fields("delayElementObject", delayElement);
  fields("doNotUse_winName", doNotUse_win.winName);
  fields("doNotUse_winType", doNotUse_win.winType);
}

void WinDelay::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &WinDelay::ProcessWins);
}

bool WinDelay::WinMatch(const IWinData& win) const {
  const bool hasSymbols =
      numRequiredSymbols == -1 || numRequiredSymbols == static_cast<int>(win.SymbolLocations.size());
  // A win of 4 symbols doesn't match when numRequiredSymbols is 3, whatever its name. The single
  // win and those of the list count alike.
  return hasSymbols && (doNotUse_win.Matches(win) ||
                        std::any_of(wins.begin(), wins.end(), [&](const Win& each) { return each.Matches(win); }));
}

void WinDelay::ProcessWins(const WinList& winList) {
  // Set anew with each list, so one without a match, or an empty one, takes back what the list
  // before has triggered.
  winTriggered = std::any_of(winList.begin(), winList.end(), [this](const auto& win) { return WinMatch(*win); });
}

void WinDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  if (winTriggered) {
    delayElement->PerformDelayAction(delayFinished);
  } else {
    // Without such a win the caller goes on within this very call.
    delayFinished(*this);
  }
}

void TopAwardDelay::Describe(Fields& fields) {
  WinDelay::Describe(fields);
  fields(NAMED(winMultiplier));
}

void DelayedWinCycleIteration::Perform() {
  if (waitForPopup) {
    ICabinetManager::Instance()->EnablingControlEvent.AddUnique(this,
                                                                &DelayedWinCycleIteration::OnEnablingControlEvent);
  } else {
    OnEnablingControlEvent(DashButtonType::Custom);
  }
}

void DelayedWinCycleIteration::OnEnablingControlEvent(DashButtonType) {
  // Also gives up the cabinet's event, so that a second one doesn't begin the cycle again.
  UnregisterAll();
  if (!winCycleController) return Finish();
  // WinCycleController refuses to start while its first pass runs, so that is ended before.
  winCycleController->StopWinCycle();
  winCycleController->SingleIterationComplete.Add(this, &DelayedWinCycleIteration::OnSingleWinCycleIterationComplete);
  // Comes at once when there is nothing to show.
  winCycleController->WinCycleFinished.Add(this, &DelayedWinCycleIteration::OnSingleWinCycleIterationComplete);
  if (!winCycleController->StartWinCycle()) OnSingleWinCycleIterationComplete();
}

void DelayedWinCycleIteration::OnSingleWinCycleIterationComplete() {
  winCycleController->StopWinCycle();
  Finish();
}

void DelayedWinCycleIteration::UnregisterAll() {
  ICabinetManager::Instance()->EnablingControlEvent.Remove(this, &DelayedWinCycleIteration::OnEnablingControlEvent);
  if (!winCycleController) return;
  const auto complete = &DelayedWinCycleIteration::OnSingleWinCycleIterationComplete;
  winCycleController->SingleIterationComplete.Remove(this, complete);
  winCycleController->WinCycleFinished.Remove(this, complete);
}

}  // namespace Games::Shared
