/*
 * Starts, awaits and ends the cabinet's win rollup from within the flow. The basic step sets the
 * sound, subscribes if it has to wait, lets SetRollupAmount prepare the win and starts the
 * animation; the end event then finishes it. One variant does not repeat a rollup that has been
 * played, another counts the sum of chosen wins. The remaining steps act on the meter directly and
 * finish at once.
 */
#include "RollupSteps.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<DelayedRollup> registeredDelayedRollup;
static const Registered<DelayedRollupWithChecks> registeredDelayedRollupWithChecks;
static const Registered<DelayedRollupWins> registeredDelayedRollupWins;
static const Registered<DelayedClearWinMeter> registeredDelayedClearWinMeter;
static const Registered<DelayedEnableRollup> registeredDelayedEnableRollup;

void DelayedRollup::Describe(Fields& fields) {
  fields(NAMED(waitForRollup, muteRollupAudio, slamRollupOnInterrupt));
  fields("dataForwarder", winToCount.dataForwarder);
  fields("winDataName", winToCount.winDataName);
}

void DelayedRollup::AwaitRollup() {
  // A second Perform must not register the handler twice, or one end would finish the step twice.
  ICabinetManager::Instance()->WinRollupCompleteEvent.AddUnique(this, &DelayedRollup::RollupCompleteHandler);
}

void DelayedRollup::ForgetRollup() {
  ICabinetManager::Instance()->WinRollupCompleteEvent.Remove(this, &DelayedRollup::RollupCompleteHandler);
}

void DelayedRollup::Perform() {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->MuteRollupSounds(muteRollupAudio);
  // Comes before the animation is started, because a rollup without length may end within that
  // call. Subscribed later, the step would miss the end and wait on.
  if (waitForRollup) AwaitRollup();
  SetRollupAmount();
  const bool isCounting = cabinet->PlayWinRollupAnimation() > 0;  // else it is over, and so may be the step
  if (!waitForRollup) return Finish();
  // Set only for a rollup that takes time. One that has ended at once must not leave the flag
  // behind, or Rest could slam a later rollup.
  if (isCounting) rollingUp = true;
}

void DelayedRollup::OnRollupComplete(bool) {
  rollingUp = false;
  Finish();
}

void DelayedRollup::Rest() {
  // Unsubscribed before the slam, so the end it brings does not call Finish from here. The flag is
  // cleared even when slamRollupOnInterrupt is off.
  ForgetRollup();
  if (std::exchange(rollingUp, false) && slamRollupOnInterrupt) ICabinetManager::Instance()->SlamRollup();
}

void DelayedRollup::OnDisabled() { ForgetRollup(); }

// Once

void DelayedRollupWithChecks::OnStarted() {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->StartSpinEvent.Add(this, &DelayedRollupWithChecks::StartSpinHandler);
  cabinet->WinRollupStartedEvent.Add(this, &DelayedRollupWithChecks::RollupStartedHandler);
  cabinet->WinRollupCompleteEvent.Add(this, &DelayedRollupWithChecks::RollupCompletedHandler);
}

void DelayedRollupWithChecks::OnDisabled() {
  DelayedRollup::OnDisabled();
  ClearRollupComplete();
}

void DelayedRollupWithChecks::Perform() {
  if (winAnimCompletedForPlay) return Finish();
  const auto cabinet = ICabinetManager::Instance();
  if (waitForRollup) AwaitRollup();
  // A rollup that is already running is joined and not started again; its end finishes this step
  // as well.
  if (!cabinet->WinAnimationPlaying()) cabinet->PlayWinRollupAnimation();
  if (!waitForRollup) Finish();
}

// Some of the wins

void DelayedRollupWins::Describe(Fields& fields) {
  DelayedRollup::Describe(fields);
  fields(NAMED(winsForwarder));
  fields("_winsListModifier", winsListModifier);
}

void DelayedRollupWins::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DelayedRollupWins::ForwardWinsHandler);
}

void DelayedRollupWins::SetRollupAmount() {
  std::int64_t sum = 0;
  // Without a modifier all wins count. The sum stays a whole number until the end: 150 and 350
  // give 500, and an empty list gives 0.
  const WinList wins = winsListModifier ? winsListModifier->AdjustWinsList(currentWins) : currentWins;
  for (const auto& win : wins) sum += win->AwardValue;
  SetWinToCount(static_cast<double>(sum));
}

// The meter itself

void DelayedClearWinMeter::Perform() {
  const auto cabinet = ICabinetManager::Instance();
  fade ? cabinet->FadeOutWinMeter() : cabinet->ClearWinMeter();
  cabinet->StopWinRollupAnimation();
  Finish();
}

void DelayedEnableRollup::Perform() {
  // With enableRollup set, this can give back a rollup that a dash updater has switched off for a
  // bonus.
  ICabinetManager::Instance()->SetRollupEnabled(enableRollup);
  Finish();
}

}  // namespace Games::Shared
