/*
 * Sets display mode, dash, casino, auto-play and win count in a single step. Perform starts all
 * parts in a fixed order; two of them can take time, the display animation and the rollup. Each of
 * these sets a flag when it is done, and FinishWhenDone ends the step when both are set, whichever
 * comes last. Rest stops what is still running. The smaller step here changes the display mode
 * alone.
 */
#include "DelayedSetCabinetState.h"

#include "DashSwitch.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::DisplayModeChangeBehavior;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<DelayedChangeDisplayMode> registeredDelayedChangeDisplayMode;
static const Registered<DelayedSetCabinetState> registeredDelayedSetCabinetState;

// The display mode

void DisplayModeChange::Describe(Fields& fields) {
  fields(NAMED(alwaysShowFauxBackground, waitForAnimation, displayChangeBehavior, displayModes));
}

DisplayModeChange::DisplayModeFlag DisplayModeChange::DisplayMode() const {
  int flags = 0;
  // Default is 0 and gives no bit: 1 >> 1 is 0. HideTopHud (1) gives 1 and HideLeftHud (3) gives
  // 4, so both together make 5. The order of Name therefore has to match the bits of the cabinet's
  // flags.
  for (const Name name : displayModes) flags |= (1 << static_cast<int>(name)) >> 1;
  return static_cast<DisplayModeFlag>(flags);
}

float DisplayModeChange::Apply() const {
  static constexpr float duration = 0.667f;
  const auto panel = ICabinetManager::Instance()->GamePanelManager();
  if (!panel) return 0;
  panel->ChangeDisplayMode(DisplayMode(), displayChangeBehavior);
  panel->SetFauxBackgroundVisible(alwaysShowFauxBackground);
  // Zero tells the callers not to wait, as it does above when there is no panel.
  return displayChangeBehavior == DisplayModeChangeBehavior::Animate && waitForAnimation ? duration : 0;
}

void DelayedChangeDisplayMode::Perform() {
  const float seconds = change.Apply();
  if (seconds == 0) return Finish();
  // A wait left from an earlier Perform would finish this run too early.
  StopRoutines();
  StartRoutine(Wait(seconds));
}

Routine DelayedChangeDisplayMode::Wait(float seconds) {
  co_await Seconds(seconds);
  Finish();
}

// Everything

void DelayedSetCabinetState::Describe(Fields& fields) {
  displayModeChange.Describe(fields);
  fields(NAMED(displayMode, dashState, allowSpinStart, casinoHud, coinMeterRollup, executeCoinMeterRollupInInterrupt,
               popups, markCasinoSpinComplete, autoPlay, progressivePanel, rollupState, waitForRollup,
               muteRollupAudio));
  fields("dataForwarder", winToCount.dataForwarder);
  fields("winDataName", winToCount.winDataName);
}

void DelayedSetCabinetState::Perform() {
  // Cleared before any part starts, since both parts may report back before they return. With
  // rollupComplete still false, a display change without a wait can't finish the step before
  // CountWin has run.
  displayModeChangeComplete = rollupComplete = false;
  ChangeDisplayMode();
  if (dashState != SetState::NoAction) SwitchDash(dashState == SetState::Enabled, allowSpinStart);
  SetCasino();
  CountWin();
  if (!executeCoinMeterRollupInInterrupt) SetCoinMeterRollup();
}

void DelayedSetCabinetState::FinishWhenDone() {
  if (!displayModeChangeComplete || !rollupComplete) return;
  // Cleared before Finish, so that a late report from one part alone can't finish the step again.
  displayModeChangeComplete = rollupComplete = false;
  Finish();
}

void DelayedSetCabinetState::ChangeDisplayMode() {
  const float seconds = displayMode == SetState::Enabled ? displayModeChange.Apply() : 0;
  // On an inactive owner no routine is started; the mode has been applied by then and counts as
  // done.
  if (seconds == 0 || !Owner().ActiveInScene()) return DisplayModeChanged();
  StopRoutines();
  StartRoutine(WaitForDisplayMode(seconds));
}

Routine DelayedSetCabinetState::WaitForDisplayMode(float seconds) {
  co_await Seconds(seconds);
  DisplayModeChanged();
}

void DelayedSetCabinetState::DisplayModeChanged() {
  displayModeChangeComplete = true;
  FinishWhenDone();
}

void DelayedSetCabinetState::SetCasino() const {
  const auto casino = ICasinoManager::Instance();
  if (casinoHud != SetState::NoAction) casino->EnableCasinoHud(casinoHud == SetState::Enabled, false);
  if (popups != SetState::NoAction) casino->AllowPopups(popups == SetState::Enabled, markCasinoSpinComplete);
  if (autoPlay != SetState::NoAction) {
    ICabinetManager::Instance()->SetGameControlledAutoPlay(autoPlay == SetState::Enabled, true);
  }
  // Disabled has no effect here and leaves the panel as it is, like NoAction.
  if (progressivePanel == SetState::Enabled) {
    casino->ShowProgressivePanel(Integration::ProgressivePanelType::GameSpecific);
  }
}

void DelayedSetCabinetState::SetCoinMeterRollup() const {
  if (coinMeterRollup == SetState::NoAction) return;
  ICasinoManager::Instance()->EnableCoinMeterRollup(coinMeterRollup == SetState::Enabled);
}

// The win

void DelayedSetCabinetState::CountWin() {
  const auto cabinet = ICabinetManager::Instance();
  if (rollupState == SetState::Disabled) cabinet->SlamRollup();
  // Disabled comes through here too: after the slam there is nothing left to wait for.
  if (rollupState != SetState::Enabled) return OnRollupComplete(false);
  cabinet->MuteRollupSounds(muteRollupAudio);
  if (waitForRollup) {
    // Added before the count starts, so that its end can't be missed, and uniquely, so that a
    // repeated Perform doesn't add a second handler.
    cabinet->WinRollupCompleteEvent.AddUnique(this, &DelayedSetCabinetState::RollupCompleteHandler);
  }
  SetRollupAmount();
  if (cabinet->PlayWinRollupAnimation() > 0) rollingUp = true;
  if (!waitForRollup) OnRollupComplete(false);
}

void DelayedSetCabinetState::OnRollupComplete(bool) {
  ForgetRollup();
  rollingUp = false;
  rollupComplete = true;
  FinishWhenDone();
}

void DelayedSetCabinetState::ForgetRollup() {
  ICabinetManager::Instance()->WinRollupCompleteEvent.Remove(this, &DelayedSetCabinetState::RollupCompleteHandler);
}

void DelayedSetCabinetState::Rest() {
  StopRoutines();
  if (executeCoinMeterRollupInInterrupt) SetCoinMeterRollup();
  ForgetRollup();
  // The handler is gone by now, so the end of the slammed count can't come back into
  // OnRollupComplete. The exchange keeps a second Rest from slamming again.
  if (std::exchange(rollingUp, false) && waitForRollup) ICabinetManager::Instance()->SlamRollup();
}

void DelayedSetCabinetState::OnDisabled() {
  if (waitForRollup) ForgetRollup();
}

}  // namespace Games::Shared
